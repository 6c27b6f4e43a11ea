/*
 * Moves sets of three pictures towards a point with tweens, and remembers where each set out.
 * Disabling pauses the tweens and enabling resumes them. Coming to rest kills them and puts the
 * pictures back, after which `PlayAnimation` starts afresh.
 */
#include "ambience/GraphicAnimation.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

void GraphicAnimation::LoopAnimation::Play() {
    // Without this, a second `Play` would leave the old tweens running and take half-way places
    // for the start.
    Rewind();
    if (!transformToMoveTo) return;
    // With a duration of 8, the first picture arrives after 4 seconds, just as the third sets out;
    // the second has been under way since 0 and needs 8.
    Move(firstSprite, duration / 2, 0, 1);
    Move(secondSprite, duration, 0, Tween::kEndless);
    Move(thirdSprite, duration, duration / 2, Tween::kEndless);
}

void GraphicAnimation::LoopAnimation::Move(const Ref<Transform>& picture, float seconds, float delay, int loops) {
    if (!picture) return;
    const Tween tween = TweenPosition(*picture, transformToMoveTo->GetPosition(), seconds)
                            .SetDelay(delay)
                            .SetEase(Ease::Linear)
                            .SetLoops(loops);
    _passing.push_back({tween, picture, picture->GetLocalPosition()});
}

void GraphicAnimation::LoopAnimation::Pause() const {
    for (const Passing& passing : _passing) passing.tween.Pause();
}
void GraphicAnimation::LoopAnimation::Resume() const {
    for (const Passing& passing : _passing) passing.tween.Resume();
}
void GraphicAnimation::LoopAnimation::Rewind() {
    for (const Passing& passing : std::exchange(_passing, {})) {
        // Killed first, or the tween could move the picture away again after it is put back.
        passing.tween.Kill();
        if (passing.picture) passing.picture->SetLocalPosition(passing.start);
    }
}

void GraphicAnimation::PlayAnimation() {
    // Leaves `_isAtRest` as it is, so that after a rest `OnEnable` still knows it must start anew
    // rather than resume.
    if (!IsActiveAndEnabled()) return;
    _isAtRest = false;
    for (LoopAnimation& animation : loopAnimations) animation.Play();
}
void GraphicAnimation::PauseAnimation() {
    for (const LoopAnimation& animation : loopAnimations) animation.Pause();
}
void GraphicAnimation::ResumeAnimation() {
    for (const LoopAnimation& animation : loopAnimations) animation.Resume();
}

void GraphicAnimation::OnEnable() {
    // At the very first enabling nothing is at rest and there are no tweens, so resuming does
    // nothing and `OnStart` begins the movement.
    if (_isAtRest)
        PlayAnimation();
    else
        ResumeAnimation();
}

void GraphicAnimation::ComeToRest() {
    for (LoopAnimation& animation : loopAnimations) animation.Rewind();
    _isAtRest = true;
    // The child may only have put the tablet aside.
    CallLater(&GraphicAnimation::PlayAnimation, 0);
}

}  // namespace Framework::Custom
