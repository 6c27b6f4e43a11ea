#include "online/FeatureDataProvider.h"

#include "engine/content/Resources.h"
#include "engine/device/Device.h"

namespace Services {

FeatureDataProvider* FeatureDataProvider::GetInstance() {
    return Resources::Get().Load<FeatureDataProvider>("FeatureDataProvider");
}

std::string FeatureDataProvider::GetOwnIdentifier() { return Device::Get().GetPackage().identifier; }

IFileClient& FeatureDataProvider::GetClient() {
    const FeatureDataProvider* provider = GetInstance();
    if (!provider) throw std::runtime_error("There is no asset named FeatureDataProvider");
    return *(Debug::isDebugBuild() ? provider->developmentFileClient : provider->releaseFileClient);
}

}  // namespace Services
