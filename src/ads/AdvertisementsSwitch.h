#pragma once

#include "ads/networks/AdSdks.h"
#include "app/ads/FreemiumAds.h"
#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Switches the advertisements on, each time the game starts, where the start of the program has brought networks.
class AdvertisementsSwitch : public Behaviour {
public:
    Ref<GameObject> advertisements;

    void OnCreate() override {
        if (!advertisements || !AdSdks::AreThere()) return;
        FreemiumAds::Initialize();
        advertisements->SetActive(true);
    }
};

}  // namespace Framework::Custom
