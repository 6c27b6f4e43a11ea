#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "rules/actions/SwitchAction.h"

namespace Framework::Actions {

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
