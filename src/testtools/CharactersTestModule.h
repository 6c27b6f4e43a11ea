#pragma once

#include "characters/CharacterController.h"
#include "rooms/RoomManager.h"
#include "testtools/TestModuleBase.h"

namespace Framework::FrameworkTests {

/// Has copies of the people in the main menu, undressed and hidden, and dresses them place by place. No room saves them.
class CharactersTestModule : public TestModuleBase {
public:
    using CharacterController = Custom::CharacterController;
    using Characters = std::vector<Ref<CharacterController>>;

    Event<const Characters&> OnCharactersCloned;
    Characters clonedCharacters;
    /// What is taken off is kept below it.
    Ref<GameObject> wearableHolder;

    /// The copies are made when the main menu is shown for the first time.
    void HandleStart(ManagerRunner& runner) override;
    void CloneCharacters(const std::vector<CharacterController*>& characters);

    void ShowCharacter(CharacterController& character) { character.GetGameObject().SetActive(true); }
    void ClearAndHideCharacter(CharacterController& character);
    /// Whoever stands sits down, and anybody else gets up.
    void ChangeCharacterState(CharacterController& character);

    void UnequipOutfitFromCharacter(CharacterController& who) { Unequip(*who.socketData.outfit); }
    void UnequipHatFromCharacter(CharacterController& who) { Unequip(*who.socketData.hat); }
    void UnequipGlassesFromCharacter(CharacterController& who) { Unequip(*who.socketData.face); }
    void UnequipNecklaceFromCharacter(CharacterController& who) { Unequip(*who.socketData.neck); }
    // Both of them: not every pair is one that belongs together.
    void UnequipShoesFromCharacter(CharacterController& who);
    void UnequipGlovesFromCharacter(CharacterController& who);

    /// Over or under what is worn already, as far as that goes together.
    void EquipOutfitOnCharacter(GameObject* outfit, CharacterController& who) { PutOn(outfit, *who.socketData.outfit); }
    // In place of what is worn there. With none it is only taken off.
    void EquipHatOnCharacter(GameObject* item, CharacterController& who) { Equip(item, *who.socketData.hat); }
    void EquipGlassesOnCharacter(GameObject* item, CharacterController& who) { Equip(item, *who.socketData.face); }
    void EquipNecklaceOnCharacter(GameObject* item, CharacterController& who) { Equip(item, *who.socketData.neck); }
    // On the right side. What comes in pairs brings the other one along.
    void EquipShoesOnCharacter(GameObject* item, CharacterController& who);
    void EquipGlovesOnCharacter(GameObject* item, CharacterController& who);

private:
    void RoomLoaded(Room* room);
    void Unequip(Socket& place);
    void Equip(GameObject* item, Socket& place);
    static void PutOn(GameObject* item, Socket& place);

    Subscription _roomLoaded;
};

}  // namespace Framework::FrameworkTests
