#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "rules/animators/ActionBaseAnimator.h"

namespace Framework::Actions {

/// Shows one of its pictures after another on its target.
class ActionSpriteAnimator final : public ActionBaseAnimator {
public:
    std::vector<Ref<Sprite>> sprites;

    int GetAnimationStatesCount() const override { return static_cast<int>(sprites.size()); }
    void PushItem(Object* item) override;
    Object* PopItem() override;

protected:
    void Init() override;
    bool ShowState() override;
    const char* GetShortName() const override { return "ActionSpriteAnimator"; }

private:
    /// The target may be another one by now.
    SpriteRenderer* FindRenderer();

    Ref<SpriteRenderer> _targetSprite;
};

}  // namespace Framework::Actions
