#pragma once

#include <string_view>
#include <vector>

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"
#include "framework/managers/RoomManagerBase.h"

namespace Framework::Core {

/// The one component of the game scene that everything else asks for what it shares. It owns the managers and gives
/// them their turns, each frame in ascending order. `FindManager<SoundManager>()` asks it for one of them.
class ManagerRunner : public Behaviour {
public:
    static constexpr std::string_view UI_CANVAS_NAME_ON_MAIN_SCENE = "UICanvas";
    static constexpr std::string_view UI_RIGHT_UPPER_BUTTONS_PARENT_NAME = "RightUpperCornerButtons";

    /// These run as they are, and so keep what they know when the game starts anew.
    std::vector<Ref<ManagerBase>> uniqueManagers;
    /// Of these the runner makes copies, which end with it.
    std::vector<Ref<ManagerBase>> instanceManagers;

    /// The runner in that scene; in no certain scene, or with `returnAny` where it has none, the oldest one. None
    /// without any.
    static ManagerRunner* FindManagerRunner(Scene scene = {}, bool returnAny = true);
    /// For routines of those who may be there before any runner: `co_await ManagerRunner::Arrival();`.
    static Until Arrival() {
        return Until{[] { return FindManagerRunner() != nullptr; }};
    }

    /// The first manager of the class or one derived from it, or none.
    template <class T>
    T* GetManager() const {
        for (const Ref<ManagerBase>& manager : _runtimeManagersList)
            if (T* found = Cast<T>(manager.Get())) return found;
        return nullptr;
    }
    /// The manager of exactly that class, or none.
    ManagerBase* GetManager(const Type& type) const;
    /// Leaves the variable as it is where there is no such manager.
    template <class T>
    bool FillManager(Ref<T>& manager) const {
        T* found = GetManager<T>();
        if (found) manager = found;
        return found != nullptr;
    }
    /// Those that run, by their order.
    const std::vector<Ref<ManagerBase>>& GetRuntimeManagers() const { return _runtimeManagersList; }

    /// The parent of all buttons on the main scene, and that of those in the right upper corner. None (logged) where
    /// the scene lacks them.
    Transform* GetUIParent() const;
    Transform* GetRightUpperButtonsParent() const;

    /// Starts the whole game anew, from the boot scene.
    void ReloadGame();

    /// All managers of a new runner have started; the first room is still being loaded.
    static inline Event<> OnManagersReady;
    /// The app is used again, and put aside.
    Event<> OnFocus, OnUnfocus;
    /// Around everything that the managers and components do in a frame.
    Event<> OnBeforeUpdate, OnAfterUpdate;
    /// How many small games are being played at the moment.
    UNSAVED int32_t RunningMiniGames = 0;

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnPause(bool isPaused) override;
    void OnDestroy() override;
    /// Managers are there before the components that look for them, and hand out touches before these move.
    int GetHookOrder() const override { return -1000; }

private:
    void HandleBackKey();
    void HandleFocusUnlocked();

    std::vector<Ref<ManagerBase>> _runtimeManagersList;
    Ref<RoomManagerBase> _roomManager;
};

}  // namespace Framework::Core
