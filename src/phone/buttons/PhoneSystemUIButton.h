#pragma once

#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "online/analytics/AnalyticsEventPipe.h"

namespace Framework::Custom {

class PhoneSystemManager;
class PhoneUI;

/// Base of the buttons on the phone's screens: a tap punches and sounds. The icon is pale while the button is off, and
/// may have a lock or the dot of what is new.
class PhoneSystemUIButton : public Behaviour, public IPointerClickHandler {
public:
    Ref<AudioClip> tapAudioClip, notificationAudioClip;
    Ref<Image> icon, lockedIcon, notificationImage;

    void SetIconSprite(Sprite* sprite);

    virtual void Enable();
    virtual void Disable();
    bool IsOn() const { return isEnabled; }
    void ShowIconEnabledState() { SetOpacity(1); }
    void ShowIconDisabledState() { SetOpacity(0.5f); }
    void ShowLockedIcon() { SetLocked(true); }
    void HideLockedIcon() { SetLocked(false); }
    void EnableNotificationIcon();
    void DisableNotificationIcon();
    /// What belongs to an app that is not there is not seen.
    virtual void SetIconsBasedOnInstallStatus(int32_t gameId);

    void OnPointerClick(const PointerEvent& event) override;
    void OnCreate() override;

protected:
    static bool IsPhoneBusy();
    /// A second tap may come before the phone is away, or while the first one takes the child to the street.
    static bool CanStartTask();
    static PhoneUI* GetPhone();

    bool isEnabled = true;
    std::unique_ptr<Services::AnalyticsEventPipe> _analyticsEventPipe;

private:
    void SetOpacity(float opacity);
    void SetLocked(bool isLocked);
};

}  // namespace Framework::Custom
