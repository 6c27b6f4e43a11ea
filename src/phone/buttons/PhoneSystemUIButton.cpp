#include "phone/buttons/PhoneSystemUIButton.h"

#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "online/games/AppManager.h"
#include "phone/PhoneSystemManager.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

constexpr float kPunchScale = 0.1f;
constexpr float kPunchSeconds = 0.25f;

void PhoneSystemUIButton::OnCreate() { _analyticsEventPipe = std::make_unique<Services::AnalyticsEventPipe>(); }

void PhoneSystemUIButton::OnPointerClick(const PointerEvent&) {
    PunchScale(GetTransform(), {kPunchScale, kPunchScale, kPunchScale}, kPunchSeconds);
    PlayEverywhere(tapAudioClip);
}

bool PhoneSystemUIButton::IsPhoneBusy() {
    const auto* manager = FindManager<PhoneSystemManager>();
    return manager && manager->GetCurrentlyStartedTask();
}

bool PhoneSystemUIButton::CanStartTask() {
    const auto* rooms = FindManager<RoomManager>();
    return !IsPhoneBusy() && rooms && !rooms->IsLoadingRoom();
}

PhoneUI* PhoneSystemUIButton::GetPhone() {
    const auto* manager = FindManager<PhoneSystemManager>();
    return manager ? manager->GetPhoneUI() : nullptr;
}

// Looks ---------------------------------------------------------------------------------------------------------------

void PhoneSystemUIButton::SetIconSprite(Sprite* sprite) {
    if (icon) icon->sprite = sprite;
}

void PhoneSystemUIButton::Enable() {
    isEnabled = true;
    ShowIconEnabledState();
}
void PhoneSystemUIButton::Disable() {
    isEnabled = false;
    ShowIconDisabledState();
}

void PhoneSystemUIButton::SetOpacity(float opacity) {
    if (icon)
        icon->color.a = opacity;
    else
        Debug::LogWarning("Icon not set on ", &GetGameObject());
}
void PhoneSystemUIButton::SetLocked(bool isLocked) {
    if (lockedIcon)
        lockedIcon->SetEnabled(isLocked);
    else
        Debug::LogWarning("Locked icon not set on ", &GetGameObject());
}

void PhoneSystemUIButton::EnableNotificationIcon() {
    if (!notificationImage || notificationImage->IsEnabled()) return;
    notificationImage->SetEnabled(true);
    if (GetGameObject().IsActiveInHierarchy()) PlayEverywhere(notificationAudioClip);
}
void PhoneSystemUIButton::DisableNotificationIcon() {
    if (notificationImage) notificationImage->SetEnabled(false);
}

void PhoneSystemUIButton::SetIconsBasedOnInstallStatus(int32_t gameId) {
    const auto* apps = FindManager<AppManager>();
    if (gameId == 0 || (apps && apps->IsAppPublished(gameId) && apps->IsAppInstalled(gameId))) {
        HideLockedIcon();
        ShowIconEnabledState();
    } else {
        GetGameObject().SetActive(false);
    }
}

}  // namespace Framework::Custom
