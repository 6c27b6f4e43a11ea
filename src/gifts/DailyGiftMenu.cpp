#include "gifts/DailyGiftMenu.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"
#include "engine/ui/WidgetTweens.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManagerData.h"
#include "gifts/DailyGiftManager.h"
#include "menus/MenuCollectLater.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

// A day ---------------------------------------------------------------------------------------------------------------

DailyGiftMenu::Icon::Icon(Transform& day)
    : text(day.GetComponentInChildren<Text>(Include::Inactive)),
      opening(day.GetComponentInChildren<Animator>(Include::Inactive)) {
    for (Image* image : day.GetGameObject().GetComponentsInChildren<Image>(Include::Inactive)) images.push_back(image);
    if (text) localization = text->GetComponent<UI::LocalizedText>();
}

Image* DailyGiftMenu::Icon::GetImage(int index) const {
    return index < static_cast<int>(images.size()) ? images[index].Get() : nullptr;
}

void DailyGiftMenu::Icon::SetSprite(Sprite* sprite, int index, float scale) const {
    Image* image = GetImage(index);
    if (!image) return;
    image->sprite = sprite;
    image->SetNativeSize();
    image->GetTransform().SetLocalScale({scale, scale});
}

void DailyGiftMenu::Icon::SetKey(const std::string& key) const {
    if (localization) localization->SetKey(key);
}

// Set-up --------------------------------------------------------------------------------------------------------------

void DailyGiftMenu::OnStart() {
    _dailyGiftManager = FindManager<DailyGiftManager>();
    _soundManager = FindManager<SoundManager>();
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomBeforeSave.Add(this, &DailyGiftMenu::HideImmediate);
    if (collectButton)
        collectButton->OnClick.Add(this, &DailyGiftMenu::Collect);
    else
        Debug::LogError("No Accept Button found in DailyGiftMenu!");
    if (collectLaterButton)
        collectLaterButton->OnClick.Add(this, &DailyGiftMenu::CollectLater);
    else
        Debug::LogError("No Accept Later Button found in DailyGiftMenu!");
    FindIcons();
    _backgroundImage = GetComponent<Image>();
    if (_backgroundImage) _maxAlpha = std::exchange(_backgroundImage->color.a, 0.0f);
    _contentTransform = GetTransform().GetChild(0);
    _contentTransform->SetLocalScale({0, 0, 0});
    GetGameObject().SetActive(false);
}

void DailyGiftMenu::FindIcons() {
    if (!giftParent) return;
    for (int day = 0; day < std::min(DAYS_COUNT, giftParent->GetChildCount()); ++day) {
        Icon& icon = _icons[day] = Icon(*giftParent->GetChild(day));
        if (Image* glow = icon.GetImage(ICON_FX_INDEX)) glow->GetGameObject().SetActive(false);
        if (icon.opening) icon.opening->GetGameObject().SetActive(false);
    }
    const Image* background = _icons[0].GetImage(ICON_BG_INDEX);
    const Image* picture = _icons[0].GetImage(ICON_IMAGE_INDEX);
    if (!background || !picture) return;
    _backgroundSprite = background->sprite;
    if (!lockedIconBG) lockedIconBG = _backgroundSprite;
    _iconSprite = picture->sprite;
    _iconScale = picture->GetTransform().GetLocalScale().x;
}

// Opening -------------------------------------------------------------------------------------------------------------

void DailyGiftMenu::Show(int32_t index) {
    if (isShown || !_dailyGiftManager || !_contentTransform) return;
    SetButtons(false);
    StopTweens();
    for (int day = 0; day < DAYS_COUNT; ++day) ShowDay(day, index);
    _contentTransform->SetLocalScale({0, 0, 0});
    if (_backgroundImage) TweenAlpha(*_backgroundImage, _maxAlpha, SHOW_SCALE_SPEED);
    TweenScale(*_contentTransform, 1, SHOW_SCALE_SPEED)
        .SetEase(Ease::ElasticOut, 0.2f)
        .OnComplete(this, &DailyGiftMenu::ShowGift);
    if (_soundManager) PlayEverywhere(_soundManager->soundManagerData->dailyGiftPopup);
    GetGameObject().SetActive(true);
    isShown = true;
}

void DailyGiftMenu::ShowDay(int day, int32_t lastTicked) {
    const Icon& icon = _icons[day];
    if (icon.IsEmpty()) return Debug::LogInfo("Null DailyGiftBase.Icon found at index " + std::to_string(day) + "!");
    const DailyGiftManagerData& data = *_dailyGiftManager->data;
    Ref<Sprite> picture;
    const auto& gift = data.GetDailyGift(day, picture);
    if (!data.triggerInAllRooms && !gift.reference.guid.IsEmpty() && !gift.reference.GetGameObject())
        Debug::LogError(
            "Daily Gift not found on the Triggered Scene! Make sure the referenced game objects are active on the "
            "scene!");
    const bool isCollected = day <= _dailyGiftManager->giftIndex;
    icon.SetSprite((isCollected ? picture : _iconSprite).Get(), ICON_IMAGE_INDEX, _iconScale);
    icon.SetSprite((isCollected ? _backgroundSprite : lockedIconBG).Get(), ICON_BG_INDEX);
    if (Image* tick = icon.GetImage(ICON_CHECK_INDEX)) tick->GetGameObject().SetActive(day <= lastTicked);
    icon.SetKey("daily_gifts_label_day_" + std::to_string(day + 1));
    IconSetActive(icon, true);
}

const DailyGiftMenu::Icon* DailyGiftMenu::GetToday() const {
    const int day = _dailyGiftManager->giftIndex + 1;
    return day < DAYS_COUNT && !_icons[day].IsEmpty() ? &_icons[day] : nullptr;
}

/// Today's gift jumps up, and its box opens. It is a copy that jumps, in front of the other days.
void DailyGiftMenu::ShowGift() {
    const Icon* today = GetToday();
    if (!today) return SetButtons(true);  // all seven have been collected
    today->SetKey(LOCALIZATION_KEY);
    today->SetSprite(currentIconBG.Get(), ICON_BG_INDEX);
    today->SetSprite(_dailyGiftManager->data->GetDailyGift(_dailyGiftManager->giftIndex + 1).icon.Get(),
                     ICON_IMAGE_INDEX, _iconScale);

    const Transform& original = today->GetImage(ICON_BG_INDEX)->GetTransform();
    Transform& jumping = Copy(original, *giftParent->GetParent());
    jumping.SetPosition(original.GetPosition());
    _showGiftTransform = &jumping;
    PunchScale(jumping, {1, 1, 1}, SHOWOFF_SPEED, 3, 0.3f).OnComplete(this, &DailyGiftMenu::ShowFinished);
    const Icon copy(jumping);
    if (copy.text) Object::Destroy(&copy.text->GetGameObject());
    if (Image* glow = copy.GetImage(ICON_FX_INDEX)) {
        Transform& rays = glow->GetTransform();
        rays.SetLocalScale({0, 0, 0});
        rays.SetLocalAngle(0);
        glow->GetGameObject().SetActive(true);
        PunchScale(rays, {2, 2, 2}, SHOWOFF_SPEED, 1, 1);
        TweenLocalRotation(rays, {0, 0, -180}, SHOWOFF_SPEED);
    }
    if (copy.opening) copy.opening->GetGameObject().SetActive(true);
    if (_soundManager) PlayEverywhere(_soundManager->soundManagerData->dailyGiftReveal);
    IconSetActive(*today, false);
}

void DailyGiftMenu::ShowFinished() {
    if (!_showGiftTransform) return;
    Object::Destroy(&_showGiftTransform->GetGameObject());
    _showGiftTransform = nullptr;
    if (const Icon* today = GetToday()) IconSetActive(*today, true);
    SetButtons(true);
}

void DailyGiftMenu::IconSetActive(const Icon& icon, bool active) {
    for (const int index : {ICON_BG_INDEX, ICON_IMAGE_INDEX})
        if (Image* image = icon.GetImage(index)) image->SetEnabled(active);
    if (icon.text) icon.text->SetEnabled(active);
}

// Answers and closing -------------------------------------------------------------------------------------------------

void DailyGiftMenu::Collect() {
    _dailyGiftManager->TryToCollectGift();
    if (_soundManager) PlayEverywhere(_soundManager->soundManagerData->dailyGiftCollect);
    Hide();
}

void DailyGiftMenu::CollectLater() {
    _dailyGiftManager->TryToCollectGiftLater();
    if (auto* waiting = World::Get().scenes.FindFirst<MenuCollectLater>())
        waiting->FlyFrom(Vector2(collectLaterButton->GetTransform().GetPosition()));
    Hide();
}

void DailyGiftMenu::Hide() {
    SetButtons(false);
    StopTweens();
    constexpr float kSeconds = SHOW_SCALE_SPEED / 2;
    if (_backgroundImage) TweenAlpha(*_backgroundImage, 0, kSeconds);
    TweenScale(*_contentTransform, 0, kSeconds).OnComplete(this, &DailyGiftMenu::Close);
}

void DailyGiftMenu::HideImmediate() {
    if (!isShown) return;
    ShowFinished();
    SetButtons(false);
    StopTweens();
    Close();
}

void DailyGiftMenu::Close() {
    if (_backgroundImage) _backgroundImage->color.a = 0;
    GetGameObject().SetActive(false);
    isShown = false;
}

void DailyGiftMenu::SetButtons(bool areOn) {
    if (collectButton) collectButton->interactable = areOn;
    if (collectLaterButton) collectLaterButton->interactable = areOn;
}

void DailyGiftMenu::StopTweens() {
    KillTweens(*_contentTransform);
    if (_backgroundImage) KillTweens(*_backgroundImage);
}

}  // namespace Framework::Custom
