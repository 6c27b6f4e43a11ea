#pragma once

#include "online/games/AppIconLoader.h"
#include "phone/buttons/PhoneSystemUIButton.h"

namespace Framework::Custom {

/// Sends the vehicle that waits in the street to one of the sibling apps, or leads to that app's page in the store.
class AppSelectUIButton final : public PhoneSystemUIButton {
public:
    int32_t gameId = 0;

    /// The vehicle leaves, and the phone is put away.
    void SetupPhoneUI();

    void SetIconsBasedOnInstallStatus(int32_t appId) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnStart() override;

private:
    std::unique_ptr<App::AppIconLoader> _appIconLoader;
};

}  // namespace Framework::Custom
