#include "app/ui/AnimationController.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"

namespace Framework::UI {

void AnimationController::OnStart() {
    _anim = GetComponent<Animator>();
    if (!_anim) {
        Debug::LogError("No Animator Found!", this);
        return;
    }
    if (idleAnimations.empty()) return;
    const float offset =
        useSoftIntervalRandomiser ? World::Get().random.Between(-randomIntervalValue, randomIntervalValue) : 0;
    const float interval = animationInterval + offset;
    CallRepeatedly(&AnimationController::ChooseRandomAnimation, interval, interval);
}

void AnimationController::ChooseRandomAnimation() { ChooseSpecificAnimation(World::Get().random.Pick(idleAnimations)); }
void AnimationController::ChooseSpecificAnimation(const std::string& trigger) {
    if (_anim) _anim->SetTrigger(trigger);
}

}  // namespace Framework::UI
