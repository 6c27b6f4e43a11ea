#pragma once

#include "engine/ui/RectTransform.h"
#include "rooms/Room.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::UI {

/// Something of the app around the rooms that comes and goes. Hidden, it is shrunk to nothing, and so keeps its place
/// and its state.
class UIObject : public Behaviour {
public:
    using ToggleDelegate = Event<>;

    bool HideOnStart = false;
    bool HideWhenFocusLost = false;
    /// Only in the main menu, and only together with `HideWhenNotInMainMenu`.
    bool ShowWhenFocusGained = false;
    bool HideWhenNotInMainMenu = false;

    /// Raised on a real change only.
    ToggleDelegate HideEvent, ShowEvent;

    bool IsHidden() const { return GetTransform().GetLocalScale() == Vector3(); }
    WIRED virtual void Show();
    WIRED virtual void Hide();

    void OnCreate() override;
    void OnStart() override;
    void OnFocus(bool hasFocus) override;

protected:
    /// As scenes have it.
    Vector3 DefaultScale{1, 1, 1};
    Ref<RoomManager> _roomManager;

private:
    Routine FindRoomManager();
    void HandleOnRoomBeforeSave(Room* room);
};

}  // namespace Framework::UI
