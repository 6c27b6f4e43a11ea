#include "online/play/InGameAnalyticsManager.h"

#include "characters/OutfitBase.h"
#include "characters/drawer/MenuCharacter.h"
#include "engine/device/Device.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"

namespace Services {

using namespace Framework::Custom;

namespace {

std::string WithoutPart(std::string text, std::string_view part) {
    for (size_t at; (at = text.find(part)) != std::string::npos;) text.erase(at, part.size());
    return text;
}

}  // namespace

std::string InGameAnalyticsManager::GetCharacterName(std::string objectName) {
    std::string name = WithoutPart(std::move(objectName), "CH_");
    std::replace(name.begin(), name.end(), ' ', '_');
    return name;
}

void InGameAnalyticsManager::Initialize() {
    BaseManager::Initialize();
    IsInitialized = true;
}

void InGameAnalyticsManager::OnStart() {
    Initialize();
    StartRoutine(WaitForManagers());
}

Routine InGameAnalyticsManager::WaitForManagers() {
    co_await ManagerRunner::Arrival();
    _analyticsEventPipe = std::make_unique<AnalyticsEventPipe>();
    StartLoggingEvents();
}

void InGameAnalyticsManager::StartLoggingEvents() {
    OutfitBase::OnReported.Add(this, &InGameAnalyticsManager::OutfitReported);
    if (auto* menus = FindManager<MenuManager>()) ListenToMenus(*menus);
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &InGameAnalyticsManager::RoomLoaded);
    _dailyGiftManager = FindManager<DailyGiftManagerBase>();
    if (_dailyGiftManager) _dailyGiftManager->OnCollected.Add(this, &InGameAnalyticsManager::GiftCollected);
}

void InGameAnalyticsManager::ListenToMenus(MenuManager& menus) {
    if (auto* reset = menus.GetMenuReset()) reset->OnResetEnd.Add(this, &InGameAnalyticsManager::ResetEnded);
    if (auto* drawer = Cast<MenuCharacter>(menus.GetMenuCharacter())) {
        drawer->OnCharacterRemoved.Add(this, &InGameAnalyticsManager::CharacterRemoved);
        drawer->OnFavouriteSet.Add(this, &InGameAnalyticsManager::FavouriteSet);
    }
    auto* menu = menus.GetMenuMain();
    if (!menu) return;
    menu->OnMenuOpen.Add(this, &InGameAnalyticsManager::MenuOpened);
    for (int item = 0; item <= static_cast<int>(MenuMain::Item::Phone); ++item)
        if (auto* button = menu->GetButton(MenuMain::Item(item)))
            button->OnTap.Add(this, &InGameAnalyticsManager::ButtonTapped);
}

// What happened -----------------------------------------------------------------------------------------------------

void InGameAnalyticsManager::OutfitReported(const std::string& name) {
    _analyticsEventPipe->InvokeCustomEvent("outfit", {{"name", name}});
}

void InGameAnalyticsManager::FavouriteSet(MenuCharacterElement* element) {
    const CharacterController* character = element->GetCharacter();
    if (!character) return;
    _analyticsEventPipe->InvokeCustomEvent("FavoriteCharacter", {{"character", GetCharacterName(character->GetName())},
                                                                 {"favorite", element->IsFavourite()}});
}

void InGameAnalyticsManager::CharacterRemoved(CharacterController* character) {
    _analyticsEventPipe->InvokeCustomEvent("CharacterRemovedFromMenu",
                                           {{"character", GetCharacterName(character->GetName())}});
}

void InGameAnalyticsManager::ButtonTapped(ContextMenuBase* button, int) {
    _analyticsEventPipe->InvokeCustomEvent("Menu", WithoutPart(button->GetName(), "Menu Button "));
}

void InGameAnalyticsManager::RoomLoaded(Room* room) {
    _analyticsEventPipe->InvokeScreenChangeEvent(room->GetName());
    const Ref<MiniGameBase> before = _miniGame;
    _miniGame = World::Get().scenes.FindFirst<MiniGameBase>();
    if (_miniGame && !(_miniGame == before)) _miniGame->OnGameStart.Add(this, &InGameAnalyticsManager::MiniGameStarted);
}

void InGameAnalyticsManager::MiniGameStarted(std::string name) {
    const std::string now = Device::Get().GetTime().ToUtc().ToText();
    _analyticsEventPipe->InvokeCustomEvent("MiniGameStart", {{"name", name}, {"time", now}});
    _miniGame->OnGameStop.Add(this, &InGameAnalyticsManager::MiniGameStopped);
}

void InGameAnalyticsManager::MiniGameStopped(int32_t score, int32_t highScore) {
    _miniGame->OnGameStop.Remove(this, &InGameAnalyticsManager::MiniGameStopped);
    const std::string now = Device::Get().GetTime().ToText();
    _analyticsEventPipe->InvokeCustomEvent("MiniGameStop", {{"name", _miniGame->GameName},
                                                            {"score", score},
                                                            {"high_score", highScore},
                                                            {"time", now.substr(0, now.find(' '))}});
}

void InGameAnalyticsManager::GiftCollected() {
    _analyticsEventPipe->InvokeCustomEvent("DailyGift", {{"gift_index", _dailyGiftManager->GetGiftIndex()}});
}

}  // namespace Services
