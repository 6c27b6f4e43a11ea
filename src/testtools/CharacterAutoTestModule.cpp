#include "testtools/CharacterAutoTestModule.h"

#include "characters/CharacterController.h"
#include "characters/drawer/MenuCharacter.h"
#include "testtools/AutoTestUI.h"

namespace Framework::Core::AutoTest {

void CharacterAutoTestModule::Start() {
    autoTestUI->Print(">>>>> Starting characters auto testing...");
    TotalCharactersLoaded = 0;
    _menuManager = Core::FindManager<Custom::MenuManager>();
    _roomManager = Core::FindManager<RoomManager>();
    _countCharactersCoroutine = StartRoutine(CountCharacters());
}

void CharacterAutoTestModule::Stop() {
    StopRoutine(_countCharactersCoroutine);
    autoTestUI->Print("Character auto test stopped!");
}

void CharacterAutoTestModule::Reset() { _menuCharactersCount = _onSceneCharactersCount = 0; }

Routine CharacterAutoTestModule::CountCharacters() {
    using Custom::MenuCharacter;
    using Custom::MenuMain;
    for (int i = 0; i < MenuCharacter::kFavourites; ++i) {
        const Ref<Custom::ContextMenuUIButton> button =
            _menuManager->GetMenuMain()->GetButton(static_cast<MenuMain::Item>(i));
        button->Tap();
        // An open drawer closes first, and its people come one after another.
        co_await Seconds{WAIT_BEFORE_CHANGNING_CATEGORY};
        const Ref<MenuCharacter> drawer = Cast<MenuCharacter>(_menuManager->GetMenuCharacter());
        const auto count = static_cast<int32_t>(drawer->GetLoadedCharacters().size());
        _menuCharactersCount += count;
        TotalCharactersLoaded += count;
    }
    autoTestUI->Print("Menu characters loaded: ", _menuCharactersCount);
    _onSceneCharactersCount =
        static_cast<int32_t>(SceneManager::FindAllIn<Custom::CharacterController>(
                                 _roomManager->GetCurrentRoom()->GetSaveScene(), Include::Inactive)
                                 .size());
    TotalCharactersLoaded += _onSceneCharactersCount;
    autoTestUI->Print("On scene characters loaded: ", _onSceneCharactersCount);
    autoTestUI->Print("Total characters loaded: ", _menuCharactersCount + _onSceneCharactersCount);
    OnEnded();
    Reset();
}

}  // namespace Framework::Core::AutoTest
