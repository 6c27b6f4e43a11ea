#include "gifts/GiftMenu.h"

#include <cstdio>

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "gifts/DailyGiftManager.h"
#include "gifts/trucks/StreetTruck.h"
#include "gifts/trucks/StreetTruckBox.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

constexpr float kSecondsUntilNextLook = 5, kBounceSeconds = 0.3f, kFlipsBeforeLanding = 0.1f;
/// Of a thing on a page that has its full size.
constexpr float kItemScale = 0.5f;
/// How much smaller the things get for each unit that a page is too wide.
constexpr float kShrinkPerUnit = 0.001f;
/// The pages get no smaller either when the window is higher than wide.
constexpr float kLeastShare = 0.75f;
constexpr Vector2 kArrowPlace{55, 60};

namespace {

/// The day without its time, wherever the device is.
DateTime ToDay(const DateTime& time) { return {time.GetYear(), time.GetMonth(), time.GetDay()}; }

std::string WriteDay(const DateTime& time) { return ToDay(time).ToIsoText().substr(0, 10); }

std::optional<DateTime> ReadDay(const std::string& text) {
    int year = 0, month = 0, day = 0;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2d", &year, &month, &day) != 3 || year < 1) return std::nullopt;
    if (month < 1 || month > 12 || day < 1 || day > 31) return std::nullopt;
    return DateTime(year, month, day);
}

/// One surprise at a time: this one would darken the other.
bool IsSomethingElseComing() {
    const SceneManager& scenes = World::Get().scenes;
    const auto* gifts = FindManager<DailyGiftManager>();
    return (gifts && !gifts->IsScreenFree()) || scenes.FindFirst<DailyGiftMenu>() || scenes.FindFirst<StreetTruck>() ||
           scenes.FindFirst<StreetTruckBox>();
}

}  // namespace

// Set-up --------------------------------------------------------------------------------------------------------------

void GiftMenu::Init(MenuMain& menuMain, const GameObject* showoffPrefab) {
    GetGameObject().SetName("Gift Menu [Set Not Found]");
    CloseBookInstant();
    _menuMain = &menuMain;
    _roomManager = FindManager<RoomManager>();
    _menuManager = FindManager<MenuManager>();
    _gameName = GetManager<SaveManager>().GetGameName();
    if (itemSets.empty()) return Debug::LogWarning("The GiftItem's ItemSet is not set up for " + _gameName);
    const auto own = std::ranges::find(itemSets, _gameName, &ItemSet::gameName);
    if (own == itemSets.end()) return Debug::LogWarning("No GiftItem set found for the game names " + _gameName);
    pageIndex = gameIndex = static_cast<int32_t>(own - itemSets.begin());
    GetGameObject().SetName("Gift Menu [Set: " + _gameName + "]");

    butNext->OnClick.Add(this, &GiftMenu::Next);
    butNext->GetComponent<RectTransform>()->SetAnchoredPosition({-kArrowPlace.x, kArrowPlace.y});
    butPrev->OnClick.Add(this, &GiftMenu::Previous);
    butPrev->GetComponent<RectTransform>()->SetAnchoredPosition(kArrowPlace);
    if (auto* button = menuMain.GetButton(MenuMain::Item::Gift)) _giftButton = &button->GetTransform();
    if (showoffPrefab) {
        GameObject& show = Copy(*showoffPrefab, *GetTransform().GetParent());
        show.SetName("Gift Showoff");
        show.SetActive(false);
        showoff = show.GetComponent<GiftShow>();
    }
    Load();
    Rescale();
    ManagerRunner::FindManagerRunner()->OnFocus.Add(this, &GiftMenu::StartGiftTimer);
    // Whoever is taken to another room sees it.
    if (_roomManager) _roomManager->OnBeforeRoomLoaded.Add(this, [this](Room*) { CloseBookInstant(); });
    // Today's gift comes out in the room behind it.
    if (auto* gifts = FindManager<DailyGiftManager>()) gifts->OnWindowShow.Add(this, [this] { CloseBook(true); });
    CallLater(&GiftMenu::StartGiftTimer, delayAfterStart);
}

// The calendar --------------------------------------------------------------------------------------------------------

void GiftMenu::StartGiftTimer() {
    CancelCalls(&GiftMenu::StartGiftTimer);
    const DateTime now = Device::Get().GetTime();
    const auto last = ReadDay(Device::Get().GetPreferences().GetText(KEY_GIFT_TIMER));
    if (!last || ToDay(now) > *last) {
        // The very first one comes wherever the child is.
        if (IsSomethingElseComing() || (last && !IsInRoomToPlay()))
            return CallLater(&GiftMenu::StartGiftTimer, kSecondsUntilNextLook);
        Add();
        Save();
    }
    CallLater(&GiftMenu::StartGiftTimer, static_cast<float>(now.GetNextMidnight().SecondsSince(now)) + 1);
}

bool GiftMenu::IsInRoomToPlay() const {
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    return room && room->RoomType != Room::RoomTypes::MainMenu && room->RoomType != Room::RoomTypes::MiniGame &&
           ManagerRunner::FindManagerRunner()->RunningMiniGames == 0;
}

GiftMenu::ItemSet* GiftMenu::GetOwnSet() { return gameIndex >= 0 ? &itemSets[gameIndex] : nullptr; }

void GiftMenu::Add() {
    ItemSet* set = GetOwnSet();
    if (!set || set->current + 1 >= static_cast<int32_t>(set->items.size())) return;
    ++set->current;
    Save();
    if (const GiftItem* item = set->items[set->current].Get()) ShowOff(*item);
}

void GiftMenu::ShowOff(const GiftItem& item) {
    if (!showoff || showoff->isPlaying) return;
    const GiftItem& copy = Copy(item, *showoff->itemParent);
    copy.SetActive(true);
    const Transform* place = isOpen || !_giftButton ? &item.GetTransform() : _giftButton.Get();
    showoff->Play(*copy.GetComponent<RectTransform>(), place->GetPosition(), item.GetTransform().GetLocalScale().x,
                  isOpen);
    if (!isOpen) return;
    CallLater(&GiftMenu::AutoFlipPageToGame, showoff->showoffTime - kFlipsBeforeLanding);
    CallLater(&GiftMenu::RefreshAfterAdd, showoff->showoffTime);
}

void GiftMenu::Remove() {
    ItemSet* set = GetOwnSet();
    if (!set || set->current < 0) return;
    --set->current;
    Save();
    Refresh();
}

void GiftMenu::Clear() {
    if (ItemSet* set = GetOwnSet()) set->current = -1;
    Preferences& preferences = Device::Get().GetPreferences();
    preferences.Delete(KEY_GIFT_TIMER);
    preferences.Delete(GetProgressKey());
    if (isOpen) Refresh();
}

void GiftMenu::Save() const {
    Preferences& preferences = Device::Get().GetPreferences();
    preferences.SetText(KEY_GIFT_TIMER, WriteDay(Device::Get().GetTime()));
    if (gameIndex >= 0) preferences.SetInt(GetProgressKey(), itemSets[gameIndex].current);
}

void GiftMenu::Load() {
    if (ItemSet* set = GetOwnSet()) set->current = Device::Get().GetPreferences().GetInt(GetProgressKey(), -1);
}

// The book ------------------------------------------------------------------------------------------------------------

void GiftMenu::OpenBook(bool silent) {
    if (isOpen || gameIndex < 0) return;
    isOpen = true;
    GetGameObject().SetActive(true);
    Bounce(*butNext);
    Bounce(*butPrev);
    if (!silent) PlayEverywhere(bookOpen);
    Refresh();
    _menuMain->Close(0, false, true);
    if (_menuManager && _menuManager->GetMenuCharacter()) _menuManager->GetMenuCharacter()->HideInstant(true);
    Rescale();
}

void GiftMenu::CloseBook(bool silent) {
    if (!isOpen) return;
    CloseBookInstant();
    if (!silent) PlayEverywhere(bookClose);
}

void GiftMenu::CloseBookInstant() {
    isOpen = false;
    CancelCalls(&GiftMenu::AutoFlipPageToGame);
    CancelCalls(&GiftMenu::RefreshAfterAdd);
    GetGameObject().SetActive(false);
}

void GiftMenu::Next() {
    Bounce(*butNext);
    PlayEverywhere(butAudio);
    PageChanged(std::min(pageIndex + 1, static_cast<int32_t>(itemSets.size()) - 1));
}

void GiftMenu::Previous() {
    Bounce(*butPrev);
    PlayEverywhere(butAudio);
    PageChanged(std::max(pageIndex - 1, 0));
}

void GiftMenu::PageChanged(int32_t newPage) {
    if (newPage == pageIndex || newPage < 0 || newPage >= static_cast<int32_t>(itemSets.size())) return;
    pageIndex = newPage;
    Refresh();
}

void GiftMenu::AutoFlipPageToGame() {
    PlayEverywhere(butAudio);
    PageChanged(gameIndex);
}

void GiftMenu::RefreshAfterAdd() {
    PlayEverywhere(bookStick);
    Refresh();
}

void GiftMenu::Refresh() {
    const int32_t last = static_cast<int32_t>(itemSets.size()) - 1;
    for (int32_t i = 0; i <= last; ++i) {
        const ItemSet& set = itemSets[i];
        if (!set.page) continue;
        if (i == pageIndex)
            set.page->Show(set.items, set.current);
        else
            set.page->Hide();
    }
    if (comingSoon) comingSoon->SetActive(itemSets[pageIndex].availability == Availability::ComingSoon);
    SetArrow(*butNext, pageIndex < last);
    SetArrow(*butPrev, pageIndex > 0);
}

void GiftMenu::SetArrow(Button& arrow, bool isOn) const {
    arrow.interactable = isOn;
    if (auto* image = arrow.GetComponent<Image>()) image->color = isOn ? Color::white : inactiveColor;
}

void GiftMenu::Bounce(Button& arrow) const {
    Transform& transform = arrow.GetTransform();
    transform.SetLocalScale({1, 1, 1});
    TweenScale(transform, buttonScaleStrength, kBounceSeconds)
        .SetEase(_menuManager ? _menuManager->defaultAnimationWoble : AnimationCurve())
        .OnComplete(&transform, [&transform] {
            transform.SetLocalScale({1, 1, 1});
        });
}

/// The window may get another size while the book is open.
void GiftMenu::OnUpdate() {
    if (isOpen && !(GetComponent<RectTransform>()->GetRect().Size() == _size)) Rescale();
}

/// The pages are as large as the book allows, in the proportions of their pictures.
void GiftMenu::Rescale() {
    const Image* picture =
        itemSets[0].page ? itemSets[0].page->GetComponentInChildren<Image>(Include::Inactive) : nullptr;
    if (!picture || !picture->sprite) return;
    const auto& book = *GetComponent<RectTransform>();
    _size = book.GetRect().Size();
    const Vector2 proportions = picture->sprite->GetSize();
    Vector2 size{book.GetHeight() * proportions.x / proportions.y, book.GetHeight()};
    float scale = 1;
    if (const float excess = size.x - book.GetWidth(); excess > 0) {
        scale = std::max(1 - excess * kShrinkPerUnit, kLeastShare);
        size = {book.GetWidth(), book.GetWidth() * proportions.y / proportions.x};
    }
    for (const ItemSet& set : itemSets) {
        auto* page = set.page ? set.page->GetComponent<RectTransform>() : nullptr;
        if (page) page->SetSize(size - Vector2(margin, margin));
        for (const Ref<GiftItem>& item : Live(set.items))
            item->GetTransform().SetLocalScale(Vector3(scale, scale, 1) * kItemScale);
    }
}

}  // namespace Framework::Custom
