#include "gifts/skins/SkinsNotificationsHandler.h"

#include "engine/animation/Animator.h"
#include "engine/core/Copy.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "gifts/DailyGiftManager.h"
#include "gifts/DailyGiftSkin.h"
#include "gifts/skins/Skin.h"
#include "gifts/skins/SkinsManagerData.h"

namespace Framework::Custom {

bool SkinsNotificationsHandler::HasNewSkin() const { return Device::Get().GetPreferences().Has(NEW_SKINS_LIST); }
std::string SkinsNotificationsHandler::GetNewSkins() const {
    return Device::Get().GetPreferences().GetText(NEW_SKINS_LIST);
}

void SkinsNotificationsHandler::SaveNewSkins(const std::vector<std::string>& names) {
    if (names.empty()) return ResetNewSkins();
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "" : ",") + name;
    Device::Get().GetPreferences().SetText(NEW_SKINS_LIST, list);
    for (const std::string& name : names)
        if (std::ranges::find(_lastReceivedSkinTags, name) == _lastReceivedSkinTags.end())
            _lastReceivedSkinTags.push_back(name);
}
void SkinsNotificationsHandler::ResetNewSkins() { Device::Get().GetPreferences().Delete(NEW_SKINS_LIST); }

bool SkinsNotificationsHandler::IsShowingSkinIcons() const {
    return ToLower(Device::Get().GetPreferences().GetText(KEY_SKIN_MENUBUTTON)) == "true";
}
void SkinsNotificationsHandler::SaveSkinButtonState(bool isShowing) {
    Device::Get().GetPreferences().SetText(KEY_SKIN_MENUBUTTON, isShowing ? "True" : "False");
}

// The button ----------------------------------------------------------------------------------------------------------

Button* SkinsNotificationsHandler::CreateButton(const SkinsManagerData& data, const ManagerRunner& runner) {
    Transform* parent = runner.GetRightUpperButtonsParent();
    if (!parent) return nullptr;
    if (!data.menuButton) {
        Debug::LogError("Null Button prefab given for <b>SkinManagerData</b>!");
        return nullptr;
    }
    _data = &data;
    _button = &Copy(*data.menuButton, *parent);
    _button->GetGameObject().SetName(data.menuButton->GetName());
    _button->OnClick.Add(_button.Get(), [sound = data.buttonSound] { PlayEverywhere(sound); });
    const Transform* badge = _button->GetTransform().GetChild(0);
    _newSkinNotification = badge ? badge->GetComponent<Image>() : nullptr;
    if (_newSkinNotification) _newSkinNotification->sprite = data.notificationSprite;
    SetupMenuButtonState(false);
    DeactivateSkinsButton();
    return _button.Get();
}

void SkinsNotificationsHandler::SetButtonActive(bool active) {
    if (_button) _button->GetGameObject().SetActive(active);
    ShowBadge(active && HasNewSkin());
}

void SkinsNotificationsHandler::ShowBadge(bool isShown) {
    if (_newSkinNotification) _newSkinNotification->GetGameObject().SetActive(isShown);
}

void SkinsNotificationsHandler::SetupMenuButtonState(bool isShowing) {
    auto* picture = _button ? _button->GetComponent<Image>() : nullptr;
    if (!picture) return;
    picture->sprite = isShowing ? _data->skinsAreVisibleSprite : _data->skinsAreHiddenSprite;
    picture->SetNativeSize();
    ShowBadge(HasNewSkin());
}

void SkinsNotificationsHandler::ActivateAndAnimateNewSkinNotification() {
    auto* animator = _newSkinNotification ? _newSkinNotification->GetComponent<Animator>() : nullptr;
    if (!animator) return;
    ActivateSkinsButton();
    if (HasNewSkin()) animator->Play(ANIMATION_NAME);
}

void SkinsNotificationsHandler::DeactivateNewSkinNotification() {
    ShowBadge(false);
    ResetNewSkins();
}

// The brushes ---------------------------------------------------------------------------------------------------------

namespace {

/// The looks among the gifts that have been collected, as far as they lie in this room.
std::vector<SkinTag*> GetGiftSkins(const DailyGiftManager& gifts) {
    std::vector<SkinTag*> looks;
    for (int32_t day = 0; gifts.data && day <= std::min(gifts.giftIndex, gifts.MAX_GIFTS_INDEX); ++day) {
        const GameObject* gift = gifts.data->GetDailyGift(day).reference.GetGameObject();
        if (const auto* look = gift ? gift->GetComponent<DailyGiftSkin>() : nullptr)
            looks.push_back(look->skinTag.Get());
    }
    return looks;
}

/// Its children are the plain brush, and the one with a star.
void ShowStar(const Transform& brush, bool hasNew) {
    if (brush.GetChildCount() < 2) hasNew = false;
    for (int i = 0; i < std::min(brush.GetChildCount(), 2); ++i)
        brush.GetChild(i)->GetGameObject().SetActive(hasNew == (i == 1));
}

}  // namespace

bool SkinsNotificationsHandler::SetActiveSkinButtons(Scene room, const DailyGiftManager& gifts, bool active) {
    const std::vector<SkinTag*> giftSkins = GetGiftSkins(gifts);
    bool atLeastOneActive = false;
    for (Skin* thing : FindComponentsIterator<Skin>(room)) {
        for (SkinTag* look : giftSkins) thing->AddSkin(look);
        if (!thing->SetActive(active) || !thing->skinReceivedIcon) continue;
        ShowStar(thing->skinReceivedIcon->GetTransform(),
                 std::ranges::any_of(_lastReceivedSkinTags, [&](const auto& name) { return thing->HasTag(name); }));
        atLeastOneActive = true;
    }
    return atLeastOneActive;
}

}  // namespace Framework::Custom
