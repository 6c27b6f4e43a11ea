#pragma once

#include "characters/CharacterController.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Custom {

/// Calls somebody to its place: anybody of the wanted ages who is in the room, or a baby from the drawer. Wherever it was,
/// it is there at once, with its head on the place's own point.
class TransferCharacterToSocket final : public Behaviour {
public:
    /// A bit for each age and gender. The numbers are stored.
    enum class CharacterType {
        adultMale = 1,
        adultFemale = 2,
        teenMale = 4,
        teenFemale = 8,
        kidMale = 16,
        kidFemale = 32,
        babyMale = 64,
        babyFemale = 128
    };

    Ref<Socket> socket;
    /// Who may come.
    CharacterType selectedCharacterType{};

    /// False where the place is taken, or nobody comes.
    WIRED bool GetRandomCharacterAndAddItToSocket();
    static uint32_t GetFlagFromAgeAndGender(CharacterAge age, CharacterGender gender);

    void OnStart() override;

private:
    bool IsWanted(const CharacterController& character) const;
    void FilterAndFillCharacterSelectList();
    /// Babies that were not picked go back to the drawer.
    void DestroyOthers(const CharacterController* picked);
    bool AddToSocket(CharacterController& character);
    void LetFall(CharacterController& character);

    std::vector<Ref<CharacterController>> _characterList, _fromDrawer;
    Ref<RoomManager> _roomManager;
};

}  // namespace Framework::Custom
