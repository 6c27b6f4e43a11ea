#pragma once

#include "app/services/BaseManager.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "framework/managers/MiniGameBase.h"
#include "online/analytics/AnalyticsEventPipe.h"

namespace Framework::Core::Rooms {
class Room;
}
namespace Framework::Custom {
class CharacterController;
class ContextMenuBase;
class MenuCharacterElement;
class MenuManager;
}  // namespace Framework::Custom

namespace Services {

/// Reports what children do in the town: which rooms they visit, whom they take out of the drawer, which buttons of the
/// menu and which small games they like, what people wear. It stands in the game's scene, and begins anew with it.
class InGameAnalyticsManager : public BaseManager<InGameAnalyticsManager> {
public:
    /// "CH_Big Dog" is reported as "Big_Dog".
    static std::string GetCharacterName(std::string objectName);

    void Initialize() override;
    void OnStart() override;

private:
    Routine WaitForManagers();
    void StartLoggingEvents();
    void ListenToMenus(Framework::Custom::MenuManager& menus);

    void OutfitReported(const std::string& name);
    void FavouriteSet(Framework::Custom::MenuCharacterElement* element);
    void CharacterRemoved(Framework::Custom::CharacterController* character);
    void MenuOpened() { _analyticsEventPipe->InvokeCustomEvent("Menu", "Open"); }
    void ButtonTapped(Framework::Custom::ContextMenuBase* button, int index);
    void ResetEnded() { _analyticsEventPipe->InvokeCustomEvent("Reset"); }
    void RoomLoaded(Framework::Core::Rooms::Room* room);
    void MiniGameStarted(std::string name);
    void MiniGameStopped(int32_t score, int32_t highScore);
    void GiftCollected();

    std::unique_ptr<AnalyticsEventPipe> _analyticsEventPipe;
    Ref<DailyGiftManagerBase> _dailyGiftManager;
    Ref<MiniGameBase> _miniGame;  // in the room that was loaded last
};

}  // namespace Services
