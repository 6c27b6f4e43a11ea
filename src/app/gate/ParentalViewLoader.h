#pragma once

#include "app/gate/ParentalViewSystem.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

/// Brings the gate for grown-ups into the game.
class ParentalViewLoader : public Behaviour {
public:
    Ref<PrefabProvider> _prefabProvider;

    /// Made when it is first asked for.
    const std::shared_ptr<ParentalViewSystem>& GetSystem();

    void OnDestroy() override;

private:
    std::shared_ptr<ParentalViewSystem> _system;
};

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

/// Where the whole app finds the gate.
class CrossPromoHolder : public Behaviour {
public:
    Ref<ParentalViewLoader> _parentalViewLoader;

    /// The last one that was made, or none.
    static CrossPromoHolder* GetInstance() { return _instance.Get(); }
    /// None where scenes lack the loader.
    std::shared_ptr<ParentalViewSystem> GetParentalViewSystem() const {
        return _parentalViewLoader ? _parentalViewLoader->GetSystem() : nullptr;
    }

    void OnCreate() override { _instance = this; }

private:
    static inline Ref<CrossPromoHolder> _instance;
};

}  // namespace Framework::Custom
