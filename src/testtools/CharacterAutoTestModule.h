#pragma once

#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"
#include "testtools/AutoTestModule.h"

namespace Framework::Core::AutoTest {

/// Opens each page of the drawer and counts the people, in it and in the room.
class CharacterAutoTestModule : public AutoTestModule {
public:
    static constexpr float WAIT_BEFORE_CHANGNING_CATEGORY = 2;
    /// Of the last run: in the drawer and in the room.
    int32_t TotalCharactersLoaded = 0;

    using AutoTestModule::AutoTestModule;
    void Start() override;
    void Stop() override;
    void Reset() override;

private:
    Routine CountCharacters();

    Ref<Custom::MenuManager> _menuManager;
    Ref<RoomManager> _roomManager;
    int32_t _menuCharactersCount = 0, _onSceneCharactersCount = 0;
    RoutineHandle _countCharactersCoroutine;
};

}  // namespace Framework::Core::AutoTest
