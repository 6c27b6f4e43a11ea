#pragma once

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"

namespace Framework::Custom {

/// Lets pictures pass by without end: clouds behind a window, waves, a waterfall. Three copies of one picture set out
/// for the same point, one after another. They stand still while this is switched off.
class GraphicAnimation : public Behaviour, public IComeToRest {
public:
    struct RECORD LoopAnimation {
        /// Where all three go.
        Ref<Transform> transformToMoveTo;
        /// The first goes half as long, and only once.
        Ref<Transform> firstSprite, secondSprite, thirdSprite;
        /// Seconds of the way.
        float duration = 0;

        void Play();
        void Pause() const;
        void Resume() const;
        /// Back to where they set out.
        void Rewind();

    private:
        struct Passing {
            Tween tween;
            Ref<Transform> picture;
            Vector3 start;
        };
        void Move(const Ref<Transform>& picture, float seconds, float delay, int loops);

        std::vector<Passing> _passing;
    };

    std::vector<LoopAnimation> loopAnimations;

    WIRED void PlayAnimation();
    WIRED void PauseAnimation();
    WIRED void ResumeAnimation();

    void OnStart() override { PlayAnimation(); }
    void OnEnable() override;
    void OnDisable() override { PauseAnimation(); }
    /// Saved half-way, they would come closer to the point with each visit.
    void ComeToRest() override;

private:
    bool _isAtRest = false;  // until it plays again
};

}  // namespace Framework::Custom
