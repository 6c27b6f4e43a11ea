#pragma once

#include "engine/animation/Animator.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Sets off one of several small movements of its object's animator now and then, by chance.
class AnimationController : public Behaviour {
public:
    /// Names of the triggers.
    std::vector<std::string> idleAnimations;
    /// Seconds from one to the next.
    float animationInterval = 2;
    /// By how much that may differ from object to object, so that copies don't move in step.
    float randomIntervalValue = 0;
    bool useSoftIntervalRandomiser = false;

    WIRED void ChooseRandomAnimation();
    WIRED void ChooseSpecificAnimation(const std::string& trigger);

    void OnStart() override;

private:
    Ref<Animator> _anim;
};

}  // namespace Framework::UI
