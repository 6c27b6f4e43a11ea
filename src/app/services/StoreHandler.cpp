#include "app/services/StoreHandler.h"

#include "engine/device/Device.h"

namespace Services {

void StoreHandler::OpenStore(const std::string& appId) { Device::Get().OpenStorePage(appId); }

}  // namespace Services
