#pragma once

#include "engine/ui/Image.h"
#include "phone/screens/PhoneScreen.h"

namespace Framework::Custom {

/// Where the child chooses the app that a vehicle goes to. Above the apps stands what is being sent.
class InstalledGamesScreen final : public PhoneScreen {
public:
    Ref<Image> topBanner;

    void Init(PhoneUI* phone, PhoneSystemManager* manager) override;
    void Show(const std::string& taskId) override;
};

}  // namespace Framework::Custom
