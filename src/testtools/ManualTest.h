#pragma once

#include <unordered_map>

#include "engine/ui/Button.h"
#include "testtools/DailyGiftTestModule.h"
#include "testtools/DestroyDraggablesTestModule.h"
#include "testtools/RespawnDraggablesTestModule.h"
#include "testtools/TransferDraggablesTestModule.h"

namespace Framework::FrameworkTests {

/// The developers' panel: leads to any room, carries things from one to another, throws them away and looks whether they
/// come home, and hands over gifts. It outlives the game, so it finds the managers anew whenever that starts.
class ManualTest : public Behaviour {
public:
    /// Two taps open the panel, one closes it.
    Ref<Button> toggleButton;
    Ref<GameObject> mainPanel;
    Ref<Transform> roomButtonsParent, logContentParent;
    Ref<Button> clearLogContentButton;
    /// A button with a text on it, and a line of the log with one.
    Ref<Button> roomButtonPrefab;
    Ref<GameObject> logTextPrefab;

    // The pages, of which one is open at most.
    Ref<Button> transferModuleButton;
    Ref<GameObject> transferModulePanel;
    Ref<Button> destroyModuleButton, destroyTransferedButton, destroyAllButton;
    Ref<GameObject> destroyModulePanel;
    Ref<Button> respawnModuleButton, debugRespawnButton, forceRespawnButton;
    Ref<GameObject> respawnModulePanel;
    Ref<Button> dailyGiftModuleButton, showNextDailyGiftButton;
    Ref<GameObject> dailyGiftModulePanel;
    Ref<Button> appSimulationModuleButton;
    Ref<GameObject> appSimulationModulePanel;
    Ref<Button> buildModuleButton;
    Ref<GameObject> buildModulePanel;

    /// All this, and what takes its place.
    Ref<GameObject> realDimensionPanel, otherDimensionPanel;
    Ref<Button> dimensionChangerButton;

    void WriteLog(const std::string& text, Color color);
    void ClearLogContent();
    void DeactivatePanels();
    void SwitchToPanel(GameObject* panel);
    void OpenRoom(Room& room);
    void DimensionChangerCLicked();
    // Two fingers that tap twice open and close the panel, too. Scenes wire what feels them.
    WIRED void HandlePointerDown(int32_t touchFingerId);
    WIRED void HandlePointerUp(int32_t touchFingerId);

    void OnCreate() override;

private:
    using Identifiers = TransferDraggablesTestModule::Identifiers;
    using RoomRecords = std::unordered_map<int32_t, Identifiers>;

    void ManagersReady();
    void HandleToggleCLicked();
    void ResetToggleClickCount() { _toggleClickCount = 0; }
    void ResetTouchesNr() { _nrOfTouches = 0; }
    void AddPage(const Ref<Button>& button, const Ref<GameObject>& panel);
    void AddRoomButton(Transform& parent, Room& room, std::function<void()> action);

    void OpenTransferPage();
    void TransferTo(Room& room);
    void DestroyTransferred(int32_t source, const Identifiers& identifiers);
    void DebugRespawn();
    void ReportRoom(Room* room);
    std::vector<Ref<Draggable>> GetDraggablesFromIds(const Identifiers& identifiers, Identifiers& missing) const;

    int _toggleClickCount = 0, _nrOfTouches = 0;
    TransferDraggablesTestModule _transferModule;
    DestroyDraggablesTestModule _destroyModule;
    RespawnDraggablesTestModule _respawnModule;
    DailyGiftTestModule _dailyGiftModule;
    Ref<RoomManager> _roomManager;
    // By the room that the things come from.
    RoomRecords _transferredDraggables, _destroyedDraggables;
    /// From which things were carried away just now.
    Ref<Room> _previousRoom;
};

}  // namespace Framework::FrameworkTests
