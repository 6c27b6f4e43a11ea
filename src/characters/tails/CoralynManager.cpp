/*
 * Gives people a fish tail as they turn up: in a room that has loaded, through a holder or
 * transfer handler of that room, or in the drawer. Each of these ways ends in the EquipTail that
 * takes a template, which removes the worn tail, copies the template under the person's body and
 * notes its name in usedFishTails. That map, loaded once at the start, decides which template the
 * same name gets next time. While _autoSave is on, each change is written at once; a room's pass
 * switches it off and writes once at its end.
 */
#include "characters/tails/CoralynManager.h"

#include "characters/CharacterHolder.h"
#include "characters/drawer/MenuCharacter.h"
#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"
#include "rooms/navigation/IntergameRoomTransferHandler.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

// Both managers are filled in before anything uses them; Load, Save and DrawerLoaded still check,
// since either may be absent.
void CoralynManager::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    runner.FillManager(_saveManager);
    if (runner.FillManager(_roomManager)) {
        _roomManager->OnRoomLoaded.Add(this, &CoralynManager::HandleOnRoomLoaded);
        // People have their tails before they are seen.
        _roomManager->OnLoadingScreenHide.Add(this, [this] { HandleOnRoomLoaded(_roomManager->GetCurrentRoom()); });
    }
    if (!coralynManagerData) Debug::LogError("No CoralynManagerData found in the CoralynManager!", this);
}

void CoralynManager::HandleStart(ManagerRunner& runner) {
    const auto* menus = runner.GetManager<MenuManager>();
    if (auto* drawer = Cast<MenuCharacter>(menus ? menus->GetMenuCharacter() : nullptr))
        drawer->OnMenuCharactersLoaded.Add(this, &CoralynManager::DrawerLoaded);
    // Load has to come before Save, or the file would be overwritten before its names were read.
    // Only after both does a single EquipTail write by itself.
    Load();
    Save();
    _autoSave = true;
}

void CoralynManager::Load() {
    if (_saveManager) _saveManager->LoadCustomJson(SAVE_KEY, usedFishTails);
}

// Any text that SaveCustomJson returns counts as a failure; an empty one means that it went well.
void CoralynManager::Save() {
    if (_saveManager && !_saveManager->SaveCustomJson(SAVE_KEY, usedFishTails).empty())
        Debug::LogError("Couldn't save the used tails of CoralynManager!", this);
}

// Who gets one --------------------------------------------------------------------------------------------------------

bool CoralynManager::IsUnderWater(const Room* room) const {
    // No room at all counts as dry, so callers may pass on a null current room. The main menu
    // stays dry even if roomsUnderWater names it.
    if (!room || room->RoomType == Room::RoomTypes::MainMenu) return false;
    return roomsUnderWater.empty() ||
           std::find(roomsUnderWater.begin(), roomsUnderWater.end(), room) != roomsUnderWater.end();
}

// Runs both when the room is loaded and when the loading screen hides, so every step must bear
// being repeated.
void CoralynManager::HandleOnRoomLoaded(Room* room) {
    if (!IsUnderWater(room)) return;
    // With ten people to equip, this makes one write at the end instead of ten. The old value is
    // put back rather than true, because HandleStart may not have switched saving on yet.
    const bool savesEach = std::exchange(_autoSave, false);
    // A room tells twice that it is there: each is to answer once.
    for (auto* holder : SceneManager::FindAllIn<CharacterHolder>(room->GetSaveScene())) {
        // Without removing the earlier subscription, the second pass would make CharacterLoaded
        // run twice for each arrival, and the second tail would replace the first.
        holder->OnCharacterLoaded.RemoveOwner(this);
        holder->OnCharacterLoaded.Add(this, &CoralynManager::CharacterLoaded);
    }
    for (auto* handler : SceneManager::FindAllIn<IntergameRoomTransferHandler>(room->GetSaveScene())) {
        handler->OnShareableFound.RemoveOwner(this);
        handler->OnShareableFound.Add(this, &CoralynManager::CharacterLoaded);
    }
    // It also tells so when the tablet is used again: those who swim go on as they are.
    for (auto* character : SceneManager::FindAllIn<CharacterController>(room->GetSaveScene(), Include::Inactive))
        if (FindTails(*character).empty()) EquipTail(*character);
    _autoSave = savesEach;
    Save();
}

// One arrival may bring several people, such as somebody with a baby in the arms. Unlike the
// room's pass this does not ask FindTails first, so a tail already worn is replaced.
void CoralynManager::CharacterLoaded(GameObject* arrived) {
    for (auto* character : arrived->GetComponentsInChildren<CharacterController>()) EquipTail(*character);
}

// The drawer can fill in any room, so the current one is checked here each time.
void CoralynManager::DrawerLoaded(const std::vector<Ref<CharacterController>>& characters) {
    if (!_roomManager || !IsUnderWater(_roomManager->GetCurrentRoom())) return;
    for (const auto& character : Live(characters))
        if (FindTails(*character).empty()) EquipTail(*character);
}

// Putting on ----------------------------------------------------------------------------------------------------------

void CoralynManager::EquipTail(CharacterController& character) {
    // The map is keyed by name alone, so people of the same name share one entry. Without an entry
    // the empty name leads to a random tail.
    const std::string* used = usedFishTails.Find(character.GetName());
    EquipTail(character, used ? *used : "");
}
void CoralynManager::EquipTail(CharacterController& character, const std::string& tailName) {
    // Only the list for the person's age is searched: a name from normalFishTails that
    // babyFishTails lacks gives a baby a random one.
    EquipTail(character, GetFishTaleByName(character.GetAge(), tailName, true));
}
void CoralynManager::EquipTail(CharacterController& character, int tailIndex) {
    EquipTail(character, GetFishTaleByIndex(character.GetAge(), tailIndex, true));
}

// The template is null when the list for that age is empty; then the person stays as it is, with
// whatever it wears.
void CoralynManager::EquipTail(CharacterController& character, const CharacterFishTail* tail) {
    if (!tail) {
        return Debug::LogWarning(GetType().fullName + " Could not equip null fish tale on " + character.GetName(),
                                 &character);
    }
    // The old tail must give back what it changed before a new one takes hold. This comes before
    // the check of enableFishTails, so switching that off still returns the legs.
    for (CharacterFishTail* worn : FindTails(character)) worn->UnequipAndDestroy();
    Transform* body = character.GetTransform().GetChild(0);
    if (!enableFishTails || !body) return;
    CharacterFishTail& worn = Copy(*tail, *body);
    // The template's name is what gets stored and is later compared in GetFishTaleByName and
    // GetUnusedTails, so the copy must carry exactly that.
    worn.GetGameObject().SetName(tail->GetName());
    // Every part is marked, not just the root, to keep the whole tail out of saved rooms.
    for (const Transform* part : worn.GetTransform().GetHierarchy())
        part->GetGameObject().hideFlags = HideFlags::DontSave;
    usedFishTails[character.GetName()] = worn.GetName();
    worn.Init(this, &character);
    worn.EquipAndSetup(false);
    if (_autoSave) Save();
}

/// Sleepers have theirs switched off, and babies in somebody's arms keep their own.
std::vector<CharacterFishTail*> CoralynManager::FindTails(const CharacterController& character) {
    // The search downwards also reaches people held by this one. The nearest CharacterController
    // above a tail tells whose it is, and tails of others are dropped from the list.
    auto tails = character.GetGameObject().GetComponentsInChildren<CharacterFishTail>(Include::Inactive);
    std::erase_if(tails, [&](const CharacterFishTail* tail) {
        return tail->GetComponentInParent<CharacterController>(Include::Inactive) != &character;
    });
    return tails;
}

// Missing legs are skipped, and SetActive is called only where the state really changes.
static void ShowLegs(const CharacterController& character, bool shown) {
    for (const SpriteRenderer* leg : {character.LegLeft(), character.LegRight()})
        if (leg && leg->GetGameObject().IsActiveSelf() != shown) leg->GetGameObject().SetActive(shown);
}
void CoralynManager::ActivateLegs(const CharacterController& character) { ShowLegs(character, true); }
void CoralynManager::DeactivateLegs(const CharacterController& character) { ShowLegs(character, false); }

// The tails -----------------------------------------------------------------------------------------------------------

const std::vector<Ref<CharacterFishTail>>& CoralynManager::GetTails(CharacterAge age) const {
    // The result is a reference, so the empty list has to outlive the call.
    static const std::vector<Ref<CharacterFishTail>> none;
    if (!coralynManagerData) return none;
    return age == CharacterAge::Baby ? coralynManagerData->babyFishTails : coralynManagerData->normalFishTails;
}

// Null when no substitute is wanted or the list is empty; Pick is never asked to choose from
// nothing.
const CharacterFishTail* CoralynManager::GetAny(CharacterAge age, bool wanted) const {
    const auto& tails = GetTails(age);
    return wanted && !tails.empty() ? World::Get().random.Pick(tails).Get() : nullptr;
}

const CharacterFishTail* CoralynManager::GetFishTaleByName(CharacterAge age, const std::string& name,
                                                           bool randomIfNotFound) const {
    // An empty name never matches, not even a template without a name, and goes on to GetAny.
    for (const auto& tail : Live(GetTails(age)))
        if (!name.empty() && tail->GetName() == name) return tail.Get();
    return GetAny(age, randomIfNotFound);
}

const CharacterFishTail* CoralynManager::GetFishTaleByIndex(CharacterAge age, int index, bool randomIfNotFound) const {
    const auto& tails = GetTails(age);
    // With three tails, 0 to 2 choose one, while -1 and 3 fall through to GetAny.
    if (index >= 0 && index < static_cast<int>(tails.size())) return tails[index].Get();
    return GetAny(age, randomIfNotFound);
}

// Compares with the remembered names, not with tails in the scene: one noted for somebody who is
// elsewhere still counts as used. It is free again once no entry names it.
std::vector<const CharacterFishTail*> CoralynManager::GetUnusedTails(CharacterAge age) const {
    const std::vector<std::string>& used = usedFishTails.m_values;
    std::vector<const CharacterFishTail*> unused;
    for (const auto& tail : Live(GetTails(age)))
        if (std::find(used.begin(), used.end(), tail->GetName()) == used.end()) unused.push_back(tail.Get());
    return unused;
}

}  // namespace Framework::Custom
