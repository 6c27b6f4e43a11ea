#pragma once

#include "app/services/BaseManager.h"

namespace Services {

/// Opens pages of the app store.
class StoreHandler : public BaseManager<StoreHandler> {
public:
    void OpenStore(const std::string& appId);
};

}  // namespace Services
