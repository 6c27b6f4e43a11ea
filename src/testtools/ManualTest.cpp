#include "testtools/ManualTest.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "rooms/navigation/RoomNavigator.h"

namespace Framework::FrameworkTests {
namespace {

constexpr Color kBlack{0, 0, 0, 1}, kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1}, kMagenta{1, 0, 1, 1};
constexpr float kSecondsToTapAgain = 0.5f, kSecondsToTouchAgain = 0.4f;

void DestroyChildren(Transform& parent) {
    for (int i = 0; i < parent.GetChildCount(); ++i) Object::Destroy(&parent.GetChild(i)->GetGameObject());
}

}  // namespace

// Start ---------------------------------------------------------------------------------------------------------------

void ManualTest::OnCreate() {
    toggleButton->OnClick.Add(this, &ManualTest::HandleToggleCLicked);
    clearLogContentButton->OnClick.Add(this, &ManualTest::ClearLogContent);
    dimensionChangerButton->OnClick.Add(this, &ManualTest::DimensionChangerCLicked);

    transferModuleButton->OnClick.Add(this, &ManualTest::OpenTransferPage);
    AddPage(destroyModuleButton, destroyModulePanel);
    AddPage(respawnModuleButton, respawnModulePanel);
    AddPage(dailyGiftModuleButton, dailyGiftModulePanel);
    AddPage(appSimulationModuleButton, appSimulationModulePanel);
    AddPage(buildModuleButton, buildModulePanel);
    destroyAllButton->OnClick.Add(this, [this] { _destroyModule.DestroyDraggables(); });
    debugRespawnButton->OnClick.Add(this, &ManualTest::DebugRespawn);
    forceRespawnButton->OnClick.Add(this, [this] { _respawnModule.ForceRespawnDraggables(); });
    showNextDailyGiftButton->OnClick.Add(this, [this] { _dailyGiftModule.ShowNextDailyGIft(); });

    ManagerRunner::OnManagersReady.Add(this, &ManualTest::ManagersReady);
    if (ManagerRunner::FindManagerRunner()) ManagersReady();
}

void ManualTest::ManagersReady() {
    ManagerRunner& runner = *ManagerRunner::FindManagerRunner();
    _transferModule.HandleStart(runner);
    _dailyGiftModule.HandleStart(runner);
    _roomManager = runner.GetManager<RoomManager>();
    _roomManager->OnRoomLoaded.Add(this, &ManualTest::ReportRoom);
    DestroyChildren(*roomButtonsParent);
    for (const Ref<Room>& room : _roomManager->Rooms)
        AddRoomButton(*roomButtonsParent, *room, [this, room] { OpenRoom(*room); });
}

void ManualTest::AddRoomButton(Transform& parent, Room& room, std::function<void()> action) {
    Button& button = Copy(*roomButtonPrefab, parent);
    button.SetName(room.GetName());
    button.GetComponentInChildren<Text>(Include::Inactive)->SetText(room.GetName());
    button.OnClick.Add(this, std::move(action));
}

void ManualTest::OpenRoom(Room& room) {
    if (_roomManager->GetCurrentRoom() != &room) _roomManager->SaveUnloadAndGoToRoom(&room, -1);
}

// The panel and its pages ---------------------------------------------------------------------------------------------

void ManualTest::HandleToggleCLicked() {
    if (mainPanel->IsActiveSelf()) return mainPanel->SetActive(false);
    if (_toggleClickCount++ == 0) return CallLater(&ManualTest::ResetToggleClickCount, kSecondsToTapAgain);
    mainPanel->SetActive(true);
    _toggleClickCount = 0;
}

void ManualTest::HandlePointerDown(int32_t touchFingerId) {
    _nrOfTouches = touchFingerId == 0 || touchFingerId == 1 ? _nrOfTouches + touchFingerId : 0;
    CallLater(&ManualTest::ResetTouchesNr, kSecondsToTouchAgain);
}
void ManualTest::HandlePointerUp(int32_t) {
    if (_nrOfTouches <= 1) return;
    _nrOfTouches = 0;
    mainPanel->SetActive(!mainPanel->IsActiveSelf());
}

void ManualTest::DimensionChangerCLicked() {
    realDimensionPanel->SetActive(false);
    otherDimensionPanel->SetActive(true);
}

void ManualTest::AddPage(const Ref<Button>& button, const Ref<GameObject>& panel) {
    button->OnClick.Add(this, [this, panel] { SwitchToPanel(panel.Get()); });
}
void ManualTest::SwitchToPanel(GameObject* panel) {
    DeactivatePanels();
    if (panel) panel->SetActive(true);
}
void ManualTest::DeactivatePanels() {
    for (const Ref<GameObject>& panel : {transferModulePanel, destroyModulePanel, respawnModulePanel,
                                         dailyGiftModulePanel, appSimulationModulePanel, buildModulePanel})
        panel->SetActive(false);
}

// Its log -------------------------------------------------------------------------------------------------------------

void ManualTest::WriteLog(const std::string& text, Color color) {
    const GameObject& line = Copy(*logTextPrefab, *logContentParent);
    auto* words = line.GetComponentInChildren<Text>(Include::Inactive);
    words->SetText(text);
    words->color = color;
    // Green can't be read on pale paper.
    auto* paper = line.GetComponent<Image>();
    if (paper && color == kGreen) paper->color = kBlack;
}

void ManualTest::ClearLogContent() { DestroyChildren(*logContentParent); }

// Things that are carried to another room, and what becomes of them ---------------------------------------------------

void ManualTest::OpenTransferPage() {
    SwitchToPanel(transferModulePanel.Get());
    Transform& buttons = transferModulePanel->GetComponentInChildren<GridLayout>(Include::Inactive)->GetTransform();
    DestroyChildren(buttons);
    for (const RoomNavigator* door : World::Get().scenes.FindAll<RoomNavigator>(Include::Inactive)) {
        const Ref<Room> room = door->goToRoom;
        // The main menu's door counts in every room, and may lead to this very one.
        if (room && room != _roomManager->GetCurrentRoom())
            AddRoomButton(buttons, *room, [this, room] { TransferTo(*room); });
    }
}

void ManualTest::TransferTo(Room& room) {
    const Ref<Room> source = _roomManager->GetCurrentRoom();
    _transferModule.TransferEveryDraggableAndGoToRoom(room);
    _previousRoom = source;
    _transferredDraggables[source->GetRoomIdentifier()] = _transferModule.draggableIdentifiers;
}

void ManualTest::ReportRoom(Room* room) {
    DeactivatePanels();
    ClearLogContent();
    destroyTransferedButton->interactable = _previousRoom != nullptr;
    if (_previousRoom) {
        const int32_t source = _previousRoom->GetRoomIdentifier();
        const Identifiers& carried = _transferredDraggables[source];
        WriteLog(std::to_string(carried.size()) + " Draggables transferred", kBlack);
        // What earlier reports have added stays: one press destroys all that is here.
        destroyTransferedButton->OnClick.Add(this, [this, source, carried] { DestroyTransferred(source, carried); });
        _previousRoom = nullptr;
    }
    Identifiers missing;
    const auto destroyed = _destroyedDraggables.find(room->GetRoomIdentifier());
    const size_t count =
        destroyed != _destroyedDraggables.end() ? GetDraggablesFromIds(destroyed->second, missing).size() : 0;
    WriteLog(std::to_string(count) + " Came back to respawn", kGreen);
    for (const auto& thing : missing) WriteLog(thing.name + " was destroyed, but it's not in the scene", kRed);
}

void ManualTest::DestroyTransferred(int32_t source, const Identifiers& identifiers) {
    _destroyedDraggables[source] = identifiers;
    WriteLog(std::to_string(_transferredDraggables[source].size()) + " Draggables destroyed", kBlack);
    Identifiers missing;
    _destroyModule.DestroyDraggables(GetDraggablesFromIds(identifiers, missing));
    destroyTransferedButton->interactable = false;
}

std::vector<Ref<Draggable>> ManualTest::GetDraggablesFromIds(const Identifiers& identifiers,
                                                             Identifiers& missing) const {
    std::unordered_multimap<int32_t, Ref<Draggable>> items;
    for (const Ref<Draggable>& item : TestModuleBase::GetEveryLegitDraggableFromScene())
        items.emplace(_roomManager->GetAssetDatabase()->GetIdentifier(item->GetGameObject().GetInstanceId()), item);
    std::vector<Ref<Draggable>> found;
    for (const auto& identifier : identifiers) {
        const auto [first, last] = items.equal_range(identifier.id);
        if (first == last) missing.push_back(identifier);
        for (auto item = first; item != last; ++item) found.push_back(item->second);
    }
    return found;
}

void ManualTest::DebugRespawn() {
    const auto items = _respawnModule.GetRespawningDraggables();
    WriteLog(std::to_string(items.size()) + " Draggables are respawning", kBlue);
    for (const Ref<Draggable>& item : items) WriteLog(item->ToText() + " is respawning", kMagenta);
}

}  // namespace Framework::FrameworkTests
