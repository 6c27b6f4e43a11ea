#include "testtools/TeoriticalManualTest.h"

#include "engine/core/Copy.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Text.h"

namespace Framework::FrameworkTests {

void TeoriticalManualTest::OnCreate() {
    dimensionChangerButton->OnClick.Add(this, &TeoriticalManualTest::DimensionChangerCLicked);
    using Module = CharactersTestModule;
    AddKind("Hat", _wearables.hats, &Module::EquipHatOnCharacter);
    AddKind("Glasses", _wearables.glasses, &Module::EquipGlassesOnCharacter);
    AddKind("Necklace", _wearables.necklaces, &Module::EquipNecklaceOnCharacter);
    AddKind("Shoes", _wearables.shoes, &Module::EquipShoesOnCharacter);
    AddKind("Gloves", _wearables.gloves, &Module::EquipGlovesOnCharacter);
    AddKind("Clothes", _wearables.outfits, &Module::EquipOutfitOnCharacter);
    AddKind("Baby clothes", _wearables.babyOutfits, &Module::EquipOutfitOnCharacter);
    AddKind("Over the others", _outfits.topDraggables, &Module::EquipOutfitOnCharacter);
    AddKind("Between", _outfits.middleDraggables, &Module::EquipOutfitOnCharacter);
    AddKind("Below", _outfits.bottomDraggables, &Module::EquipOutfitOnCharacter);

    ManagerRunner::OnManagersReady.Add(this, &TeoriticalManualTest::ManagersReady);
    if (ManagerRunner::FindManagerRunner()) ManagersReady();
}

/// A game that starts anew takes the copies with it.
void TeoriticalManualTest::ManagersReady() {
    if (!wearableHolder) wearableHolder = &GameObject::Create(WEARABLE_HOLDER_CONST);
    _characterModule.wearableHolder = wearableHolder;
    _characterModule.clonedCharacters.clear();
    _shown = 0;
    ManagerRunner& runner = *ManagerRunner::FindManagerRunner();
    for (TestModuleBase* module : std::initializer_list<TestModuleBase*>{&_characterModule, &_outfits, &_wearables})
        module->HandleStart(runner);
}

void TeoriticalManualTest::DimensionChangerCLicked() {
    otherDimensionPanel->SetActive(false);
    realDimensionPanel->SetActive(true);
}

Custom::CharacterController* TeoriticalManualTest::GetCharacter() const {
    return _shown ? _characterModule.clonedCharacters[_shown - 1].Get() : nullptr;
}

void TeoriticalManualTest::ShowNextCharacter() {
    if (auto* character = GetCharacter()) _characterModule.ClearAndHideCharacter(*character);
    _shown = (_shown + 1) % (_characterModule.clonedCharacters.size() + 1);
    auto* character = GetCharacter();
    if (!character) return;
    if (const Camera* camera = Camera::GetMain())
        character->GetTransform().SetX(camera->GetTransform().GetPosition().x);
    _characterModule.ShowCharacter(*character);
}

void TeoriticalManualTest::ChangeCharacterState() {
    if (auto* character = GetCharacter()) _characterModule.ChangeCharacterState(*character);
}

void TeoriticalManualTest::AddKind(const std::string& name, WearableChoice& choice, Equip equip) {
    GameObject& row = Copy(*kindPrefab, *kindsParent);
    row.SetName(name);
    row.GetComponentInChildren<Text>(Include::Inactive)->SetText(name);
    const auto buttons = row.GetComponentsInChildren<Button>(Include::Inactive);
    const auto add = [&](Button& button, GameObject* (WearableChoice::*step)()) {
        button.OnClick.Add(this, [this, &choice, equip, step] {
            if (auto* character = GetCharacter()) (_characterModule.*equip)((choice.*step)(), *character);
        });
    };
    add(*buttons[0], &WearableChoice::GetPrevious);
    add(*buttons[1], &WearableChoice::GetNext);
}

}  // namespace Framework::FrameworkTests
