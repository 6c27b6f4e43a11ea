#pragma once

#include "parts/RefCountedHideBehaviour.h"

namespace Framework::Core::Rooms {
class Room;
}

namespace Framework::Custom {

/// Hides the object beside it in the main menu, or everywhere else.
class HideObjectBehaviour : public Behaviour {
public:
    enum class HideMoment { None = 0, HideInMain = 1, HideInGame = 2 };
    HideMoment HideIn = HideMoment::HideInMain;

    void UpdateState(Core::Rooms::Room* room);
    void SetActive(bool active);

    void OnStart() override;

private:
    void HandleRoomLoaded(Core::Rooms::Room* room);

    Ref<RefCountedHideBehaviour> _refCountedHideBehaviour;
    std::optional<RefCounter::Handle> _handle;
};

}  // namespace Framework::Custom
