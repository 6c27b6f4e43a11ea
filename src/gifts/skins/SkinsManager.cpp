#include "gifts/skins/SkinsManager.h"

#include <sstream>

#include "engine/core/Copy.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "gifts/DailyGiftSkin.h"
#include "gifts/skins/LegacySkins.h"
#include "gifts/skins/Skin.h"
#include "gifts/skins/SkinRecords.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

constexpr float kSizeOfBrush = 0.8f, kHalfStrip = 1.7f, kSecondsOfView = 0.6f;

void SkinsManager::HandleStart(ManagerRunner& runner) {
    ManagerBase::HandleStart(runner);
    if (!runner.FillManager(_dailyGiftManager) || !_dailyGiftManager->enableDailyGifts) return;
    _dailyGiftManager->shouldGiveGift.Add(this, &SkinsManager::GiftManager_ShouldGiveGift);
    _dailyGiftManager->OnCollectTry.Add(this, &SkinsManager::GiftManager_OnCollectTry);
    _dailyGiftManager->unwrap.Add(this, &SkinsManager::Unwrap);
    if (runner.FillManager(_roomManager)) {
        _roomManager->OnRoomBeforeSave.Add(this, &SkinsManager::HideController);
        _roomManager->OnBeforeRoomLoaded.Add(this, &SkinsManager::RoomLeft);
        _roomManager->OnRoomLoaded.Add(this, &SkinsManager::RoomLoaded);
    }
    runner.FillManager(_saveManager);
    if (!data) return Debug::LogError("Please assign a SkinsManagerData to the SkinsManager");
    _giftUnboxing = std::make_unique<DailyGiftSkinUnboxAnimationHandler>(*this, *_dailyGiftManager);
    _parcelUnboxing = std::make_unique<SkinsUnboxAnimationHandler>(*this);
    _analyticsEventPipe.emplace();
    if (_saveManager) LegacySkins(*_saveManager, *data).TakeOver();
    std::istringstream list(_notifications.GetNewSkins());
    for (std::string name; std::getline(list, name, PREFS_SEPARATOR);)
        if (!name.empty()) _lastReceivedSkinTags.push_back(name);
    if (Button* button = _notifications.CreateButton(*data, runner))
        button->OnClick.Add(this, &SkinsManager::ButtonPressed);
    _isShowingSkinIcons = _notifications.IsShowingSkinIcons();
    _notifications.SetupMenuButtonState(_isShowingSkinIcons);
}

void SkinsManager::HandleReloadGame() {
    OnSkinSelected.Clear();
    OnControllerEnabled.Clear();
    OnControllerDisabled.Clear();
}

// What things have ----------------------------------------------------------------------------------------------------

std::vector<std::string> SkinsManager::GetOwnedSkinTags(const std::string& name) const {
    if (!IsRecording()) return {};
    for (const SkinStateInfo& state : _saveManager->commonJson.skinStateInfos)
        if (state.key == name) return state.skinTags;
    return {};
}

int32_t SkinsManager::GetSkinSelectedIndex(const std::string& name) const {
    if (!_saveManager) return 0;
    for (const SkinStateInfo& state : _saveManager->commonJson.skinStateInfos)
        if (state.key == name) return state._selectedIndex;
    return 0;
}

void SkinsManager::SaveSkin(const std::string& name, const std::vector<Ref<SkinTag>>& tags, int32_t selectedIndex) {
    if (name.empty() || !IsRecording()) return;
    SkinStateInfo state{name, {}, selectedIndex};
    for (const Ref<SkinTag>& tag : Live(tags)) state.skinTags.push_back(tag->GetName());
    auto& states = _saveManager->commonJson.skinStateInfos;
    const auto known = std::ranges::find(states, name, &SkinStateInfo::key);
    if (known == states.end()) {
        states.push_back(state);
    } else {
        // A thing that began while gifts were off knows nothing of what others of its name have got.
        for (const std::string& tag : known->skinTags)
            if (!state.HasTag(tag)) state.skinTags.push_back(tag);
        if (known->skinTags == state.skinTags && known->_selectedIndex == selectedIndex) return;
        *known = state;
    }
    _saveManager->SaveCommon();
}

void SkinsManager::SaveSkinSelectedIndex(const std::string& name, int32_t selectedIndex) {
    if (!IsRecording()) return;
    bool hasChanged = false;
    for (SkinStateInfo& state : _saveManager->commonJson.skinStateInfos)
        if (state.key == name && std::exchange(state._selectedIndex, selectedIndex) != selectedIndex) hasChanged = true;
    if (hasChanged) _saveManager->SaveCommon();
}

// New ones ------------------------------------------------------------------------------------------------------------

void SkinsManager::AddAndSaveLastReceivedSkin(const SkinTag& tag) {
    _lastReceivedSkinTags.push_back(tag.GetName());
    SaveLastReceivedSkins();
}

void SkinsManager::SaveLastReceivedSkins() {
    _notifications.SaveNewSkins(_lastReceivedSkinTags);
    if (_roomManager) SaveLastReceivedRoom(_roomManager->GetCurrentRoomName());
}

void SkinsManager::SaveLastReceivedRoom(const std::string& roomName) {
    if (roomName.empty() || !_saveManager) return;
    SkinRecords records(*_saveManager);
    if (!records.ReceivedSkinsInRoom(roomName)) records.AddRoomNameForReceivedSkins(roomName);
}

void SkinsManager::SaveDirectSkin(const SkinTag& tag, const Room& room) {
    _lastReceivedSkinTags.push_back(tag.GetName());
    _notifications.SaveNewSkins(_lastReceivedSkinTags);
    ActivateAndAnimateNewSkinNotification();
    SaveLastReceivedRoom(room.GetName());
}

bool SkinsManager::RoomHasSkins(const Room& room) const {
    return (_dailyGiftManager && _dailyGiftManager->IsInRoomWithGifts()) ||
           (_saveManager && SkinRecords(*_saveManager).ReceivedSkinsInRoom(room.GetName()));
}

// The brushes ---------------------------------------------------------------------------------------------------------

void SkinsManager::RoomLoaded(Room* room) {
    if (!data) return;
    // The street has no furniture of its own.
    if (room->RoomType == Room::RoomTypes::Entrance || !RoomHasSkins(*room))
        _notifications.DeactivateSkinsButton();
    else
        _notifications.ActivateSkinsButton();
    if (room->RoomType != Room::RoomTypes::Entrance) SetOnSceneSkinButtonsState(false);
    if (_parcelUnboxing) _parcelUnboxing->RoomLoaded(room->GetName());
}

void SkinsManager::ButtonPressed() {
    // Who is curious about what is new wants to see it.
    SetOnSceneSkinButtonsState(_notifications.HasNewSkin() || !_isShowingSkinIcons);
    _notifications.DeactivateNewSkinNotification();
    if (_isShowingSkinIcons) BringBrushIntoView();
}

/// Where all of them are beyond the edges, the button would seem to do nothing.
void SkinsManager::BringBrushIntoView() {
    MainCameraController& view = _roomManager->GetGameCameraController();
    const float middle = view.GetWorldPosition().x;
    float way = std::numeric_limits<float>::max();
    for (const Skin* thing : FindComponentsIterator<Skin>(_roomManager->GetCurrentRoom()->GetSaveScene())) {
        const SpriteRenderer* brush = thing->skinReceivedIcon.Get();
        const float itsWay = brush ? brush->GetTransform().GetPosition().x - middle : 0;
        if (brush && brush->GetGameObject().IsActiveInHierarchy() && std::abs(itsWay) < std::abs(way)) way = itsWay;
    }
    if (way < std::numeric_limits<float>::max() && std::abs(way) > view.GetCameraSize() / 2 - kSizeOfBrush)
        view.TweenCamera(middle + way, MainCameraController::Events::Silent, kSecondsOfView);
}

void SkinsManager::SetOnSceneSkinButtonsState(bool active) {
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    if (!room || !_analyticsEventPipe) return;
    _analyticsEventPipe->InvokeCustomEvent("decor_started", std::vector<Services::AnalyticsParameter>());
    HideController();
    const bool isAnySeen = _notifications.SetActiveSkinButtons(room->GetSaveScene(), *_dailyGiftManager, active);
    _lastReceivedSkinTags.clear();
    if (isAnySeen || !active) {
        _isShowingSkinIcons = active;
        _notifications.SaveSkinButtonState(active);
    }
    _notifications.SetupMenuButtonState(_isShowingSkinIcons);
}

// Looks that are unwrapped --------------------------------------------------------------------------------------------

bool SkinsManager::GiftManager_ShouldGiveGift() {
    _dailyGiftManager->enableDailyGifts = false;
    return false;
}

void SkinsManager::GiftManager_OnCollectTry() {
    if (!_dailyGiftManager->data->triggerInAllRooms) _dailyGiftManager->GoToGift();
}

bool SkinsManager::Unwrap(DailyGiftBase& gift) {
    auto* look = Cast<DailyGiftSkin>(&gift);
    if (look && _giftUnboxing) _giftUnboxing->CreateAndPlayUIAnimation(*look);
    return look && _giftUnboxing;
}

void SkinsManager::GoToRoomAndCollectSkins(const SkinTruckBoxInfo& parcel) {
    if (_parcelUnboxing) _parcelUnboxing->GoToRoomAndCollectSkins(parcel);
}

void SkinsManager::RoomLeft() {
    if (_giftUnboxing) _giftUnboxing->Cancel();
    if (_parcelUnboxing) _parcelUnboxing->Cancel();
}

// The strip -----------------------------------------------------------------------------------------------------------

void SkinsManager::ShowController(Skin& skin, float x, float y, const std::vector<Ref<SkinTag>>& tags) {
    HideController();
    if (!skinController || !data) return;
    _skinItem = &skin;
    // Beside the edge of the view its arrows would be out of reach.
    const MainCameraController& view = _roomManager->GetGameCameraController();
    const float middle = view.GetWorldPosition().x, most = std::max(0.0f, view.GetCameraSize() / 2 - kHalfStrip);
    x = std::clamp(x, middle - most, middle + most);
    _currentSkinControllerInstance = &Copy(*skinController, {x, y}, {});
    SkinController::ItemSkins looks;
    for (const Ref<SkinTag>& tag : tags)
        if (std::ranges::none_of(looks, [&](const auto& look) { return look.first == tag; }))
            looks.emplace_back(tag, data->GetIcon(tag.Get()));
    _currentSkinControllerInstance->SetItemSkins(std::move(looks), skin.GetCurrentIndex());
    _currentSkinControllerInstance->OnSkinSelected.Add(this, &SkinsManager::SkinSelected);
    OnControllerEnabled();
}

void SkinsManager::SkinSelected(SkinTag* tag) {
    if (_skinItem) _skinItem->Show(tag);
    HideController();
    OnSkinSelected(tag);
}

void SkinsManager::HideController() {
    // Not at once: the strip itself may be telling what was chosen.
    if (_currentSkinControllerInstance) Object::Destroy(&_currentSkinControllerInstance->GetGameObject());
    _currentSkinControllerInstance = nullptr;
    OnControllerDisabled();
}

}  // namespace Framework::Custom
