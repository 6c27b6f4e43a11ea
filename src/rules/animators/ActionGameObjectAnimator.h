#pragma once

#include "rules/animators/ActionBaseAnimator.h"

namespace Framework::Actions {

/// Shows one of its objects after another, and hides the rest.
class ActionGameObjectAnimator final : public ActionBaseAnimator {
public:
    std::vector<Ref<GameObject>> gameObjects;
    /// How many are shown together with it: those behind it, or with a negative number those before it.
    int32_t additionalObjects = 0;
    /// The last one has the first one behind it.
    bool additionalLoop = false;
    /// They fade into each other. All of them stay active.
    bool crossFade = false;
    float crossFadeDuration = 0.25f;

    int GetAnimationStatesCount() const override { return static_cast<int>(gameObjects.size()); }
    void PushItem(Object* item) override;
    Object* PopItem() override;

protected:
    void Init() override;
    bool ShowState() override;
    const char* GetShortName() const override { return "ActionGameObjectAnimator"; }

private:
    bool IsInWindow(int index) const;
    void FadeTo(int shown) const;
};

}  // namespace Framework::Actions
