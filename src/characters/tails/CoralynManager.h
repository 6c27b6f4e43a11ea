#pragma once

#include "characters/tails/CoralynManagerData.h"
#include "rooms/Room.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Custom {

/// Gives everybody in the rooms under water a fish tail, also those in the drawer there. It remembers who wears which:
/// a child meets each person again as it knows it.
class CoralynManager final : public ManagerBase {
public:
    /// The file that keeps who wears what.
    static constexpr const char* SAVE_KEY = "UsedTails";
    using TailDictionary = StoredMap<std::string, std::string>;

    Ref<CoralynManagerData> coralynManagerData;
    /// All rooms but the main menu where none is named.
    std::vector<Ref<Room>> roomsUnderWater;
    /// Otherwise people keep their legs.
    bool enableFishTails = true;
    /// Names of people, and of their tails.
    TailDictionary usedFishTails;

    bool IsUnderWater(const Room* room) const;

    /// The tail that it had before, or any.
    void EquipTail(CharacterController& character);
    // Any where there is no such tail.
    void EquipTail(CharacterController& character, const std::string& tailName);
    void EquipTail(CharacterController& character, int tailIndex);
    /// In place of the one that it wears.
    void EquipTail(CharacterController& character, const CharacterFishTail* tail);

    // None where there is no such tail, unless any will do.
    const CharacterFishTail* GetFishTaleByName(CharacterAge age, const std::string& name, bool randomIfNotFound) const;
    const CharacterFishTail* GetFishTaleByIndex(CharacterAge age, int index, bool randomIfNotFound) const;
    /// Those that nobody wears.
    std::vector<const CharacterFishTail*> GetUnusedTails(CharacterAge age) const;

    static void ActivateLegs(const CharacterController& character);
    static void DeactivateLegs(const CharacterController& character);

    void Load();
    void Save();

    int32_t GetOrder() const override { return 246; }
    void HandleAwake(ManagerRunner& runner) override;
    void HandleStart(ManagerRunner& runner) override;

private:
    const std::vector<Ref<CharacterFishTail>>& GetTails(CharacterAge age) const;
    const CharacterFishTail* GetAny(CharacterAge age, bool wanted) const;
    void HandleOnRoomLoaded(Room* room);
    void CharacterLoaded(GameObject* character);
    void DrawerLoaded(const std::vector<Ref<CharacterController>>& characters);
    static std::vector<CharacterFishTail*> FindTails(const CharacterController& character);

    Ref<RoomManager> _roomManager;
    Ref<SaveManager> _saveManager;
    bool _autoSave = false;
};

}  // namespace Framework::Custom
