#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/tween/TransformTweens.h"

namespace Engine {

/// Plays tweens that designers put together in a scene on its own object.
class TweenAnimation : public Behaviour {
public:
    enum class Kind { Position, Rotation, Scale };

    /// Brings one of the local values to its end.
    struct RECORD Movement {
        Kind kind = Kind::Position;
        Vector3 end;
        float delay = 0;
        float seconds = 1;
        Ease ease = Ease::QuadOut;
        AnimationCurve curve;  // in place of the ease, where it has keys
        int loops = 1;         // -1 without end
        LoopMode loopMode = LoopMode::Restart;
    };

    /// Where endless movements began.
    struct RECORD Origin {
        bool isKnown = false;
        Vector3 position, scale;
        Quaternion rotation;
    };

    std::vector<Movement> movements;
    /// Whether it plays by itself as soon as it starts.
    bool autoplay = true;

    void OnStart() override;
    /// Plays all movements together, from where the object is. An endless one goes on from where it first began: a
    /// swing that was saved in the middle still swings as far.
    WIRED void Play();
    /// Brings all movements there where they end, but for endless ones.
    void Finish() const;
    /// The tweens of the last time it played, in the order of the movements.
    const std::vector<Tween>& GetTweens() const { return _tweens; }

private:
    void ReturnToOrigin();

    SAVED Origin _origin;
    std::vector<Tween> _tweens;
};

}  // namespace Engine
