#pragma once

#include "app/gate/ParentalViewLoader.h"

namespace Framework::Custom {

/// Takes the gate away when a room makes way for another, and while the device's back key is held.
class ParentalViewBehaviour : public Behaviour {
public:
    Ref<ParentalViewLoader> _parentalViewLoader;

    /// The gate no longer hears of the loading screen and the back key.
    void Hide() { Close(false); }
    /// Its answer is no.
    void ForceHide() { Close(true); }

    void OnStart() override;
    void OnUpdate() override;

private:
    Routine FindRoomManager();
    void Close(bool cancel);
};

}  // namespace Framework::Custom
