#pragma once

#include "engine/content/Resources.h"
#include "engine/core/Task.h"

namespace Framework::Custom {

/// The settings of one network. An error where they are missing.
template <class Config>
Task<Config*> LoadAdsConfig() {
    const ResourceRequest<Config> request = Resources::Get().LoadLater<Config>(Config::ResourcesConfigName);
    while (!request.IsDone()) co_await NextFrame{};
    if (!request.GetAsset())
        throw std::runtime_error("Failed to load " + TypeOf<Config>().name + " make sure its in resources with name " +
                                 Config::ResourcesConfigName + " !");
    co_return request.GetAsset();
}

}  // namespace Framework::Custom
