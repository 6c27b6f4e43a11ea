#pragma once

#include "engine/ui/Button.h"
#include "testtools/CharactersTestModule.h"
#include "testtools/OutfitsTestModule.h"
#include "testtools/WearablesTestModule.h"

namespace Framework::FrameworkTests {

/// The second page of the developers' panel: one after the other, people of the main menu stand in the view and try on
/// what there is in the room.
class TeoriticalManualTest : public Behaviour {
public:
    static constexpr const char* WEARABLE_HOLDER_CONST = "WearableHolder";

    Ref<GameObject> otherDimensionPanel, realDimensionPanel;
    Ref<Button> dimensionChangerButton;
    /// Keeps what they take off. Made where there is none.
    Ref<GameObject> wearableHolder;

    /// Gets a row for each kind of things to wear: a text and two buttons, for the previous and the next one.
    Ref<Transform> kindsParent;
    Ref<GameObject> kindPrefab;

    void DimensionChangerCLicked();
    /// After the last one nobody is there.
    WIRED void ShowNextCharacter();
    WIRED void ChangeCharacterState();
    WIRED void ChangeToNextCategory() { _outfits.ChangeToNextCategory(); }
    WIRED void ChangeToBabyCategory() { _outfits.ChangeToBabyCategory(); }

    void OnCreate() override;

private:
    using Equip = void (CharactersTestModule::*)(GameObject*, Custom::CharacterController&);

    void ManagersReady();
    void AddKind(const std::string& name, WearableChoice& choice, Equip equip);
    Custom::CharacterController* GetCharacter() const;

    CharactersTestModule _characterModule;
    OutfitsTestModule _outfits;
    WearablesTestModule _wearables;
    size_t _shown = 0;  // 0 is nobody
};

}  // namespace Framework::FrameworkTests
