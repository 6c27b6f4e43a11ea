#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/events/FrameworkEvent.h"
#include "rules/ActionBase.h"

// Actions that change what is seen within the call.

namespace Framework::Actions {

/// What both tell, in code first and then to designers.
class SwitchAction : public ActionBase {
public:
    Event<> ExecuteStart, ExecuteEnd, RevertStart, RevertEnd, ToggleStart, ToggleEnd;
    FrameworkEvent OnExecuteStart, OnExecuteEnd, OnRevertStart, OnRevertEnd, OnToggleStart, OnToggleEnd;

    WIRED virtual void Toggle() = 0;

protected:
    static void Tell(const Event<>& event, const FrameworkEvent& wired) {
        event();
        wired.Invoke();
    }
};

/// HIDES its target when it is switched on, and shows it when it is switched off.
class ActionGameObjectActivator final : public SwitchAction {
public:
    void Execute() override;
    void Revert() override;
    /// The other way from what is seen; the switch stays as it is.
    void Toggle() override;

private:
    void SetTargetActive(bool active) const;
};

/// Shows another picture on its target while it is on.
class ActionSpriteSwap final : public SwitchAction {
public:
    Ref<Sprite> original, swap;
    /// Fits the touch area of its own object to what is seen.
    bool updateColliders = false;
    /// Shows the right one when the room is entered.
    bool updateOnStart = true;

    void Execute() override;
    void Revert() override;
    void Toggle() override;
    void OnStart() override;

private:
    SpriteRenderer* FindRenderer();
    void RefitColliders() const;

    Ref<SpriteRenderer> _spriteRenderer;  // that `Execute` has found first
};

}  // namespace Framework::Actions
