/*
 * Switches the target between two sprites and tells listeners before and after each change.
 * Execute and Revert set the switch ahead of their end events, so listeners already see the new
 * state, and refit the colliders last if asked.
 */
#include "rules/actions/ActionSpriteSwap.h"

#include "framework/core/Debug.h"

namespace Framework::Actions {

SpriteRenderer* ActionSpriteSwap::FindRenderer() {
    // Looked up once and then kept; while none is found, each call tries again.
    if (!_spriteRenderer && target) _spriteRenderer = target->GetComponent<SpriteRenderer>();
    return _spriteRenderer.Get();
}

void ActionSpriteSwap::OnStart() {
    ActionBase::OnStart();
    if (!FindRenderer())
        return Debug::LogWarning(
            GetType().fullName + " does not have a <b>SpriteRenderer</b> to swap sprites for <b>" + GetName() + "</b>",
            this);
    if (!updateOnStart) return;
    if (IsOn())
        Execute();
    else
        Revert();
}

void ActionSpriteSwap::Execute() {
    if (!IsEnabled() || !FindRenderer()) return;
    Tell(ExecuteStart, OnExecuteStart);
    // Listeners of the start event have run in between, so the renderer is checked again.
    if (_spriteRenderer) _spriteRenderer->SetSprite(swap);
    SetOn(true);
    Tell(ExecuteEnd, OnExecuteEnd);
    // Last, since the fit depends on the sprite now shown.
    RefitColliders();
}

void ActionSpriteSwap::Revert() {
    if (!IsEnabled() || !FindRenderer()) return;
    Tell(RevertStart, OnRevertStart);
    if (auto* renderer = target ? target->GetComponent<SpriteRenderer>() : nullptr) renderer->SetSprite(original);
    SetOn(false);
    Tell(RevertEnd, OnRevertEnd);
    RefitColliders();
}

void ActionSpriteSwap::Toggle() {
    if (!IsEnabled()) return;
    Tell(ToggleStart, OnToggleStart);
    ExecuteRevert();
    Tell(ToggleEnd, OnToggleEnd);
    RefitColliders();
}

void ActionSpriteSwap::RefitColliders() const {
    if (updateColliders) RefitDraggable();
}

}  // namespace Framework::Actions
