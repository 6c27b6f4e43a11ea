#pragma once

#include "engine/core/DataAsset.h"
#include "engine/graphics/Sprite.h"
#include "framework/Namespaces.h"

namespace Framework::Core::App {

/// What content knows of an app of the series, this one or a sibling.
struct RECORD AppInfoData {
    /// Of the text with the app's name.
    std::string nameLocalizationKey;
    std::vector<Ref<Sprite>> SampleImages;
    Ref<Sprite> Icon;
    int32_t GameId = 0;

    /// Empty for an app that nobody knows.
    std::string GetBundleId() const;
};

class AppInfo : public DataAsset {
public:
    std::vector<AppInfoData> appInfo;
};

}  // namespace Framework::Core::App
