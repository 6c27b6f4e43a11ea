#pragma once

#include "engine/core/Transform.h"
#include "engine/tween/Tween.h"

namespace Engine {

// Moves, turns and resizes objects. Those of one axis leave the other axes alone.

Tween TweenPosition(Transform& target, Vector3 end, float seconds);
Tween TweenX(Transform& target, float end, float seconds);
Tween TweenY(Transform& target, float end, float seconds);
Tween TweenLocalPosition(Transform& target, Vector3 end, float seconds);
Tween TweenLocalX(Transform& target, float end, float seconds);
Tween TweenLocalY(Transform& target, float end, float seconds);
Tween TweenLocalZ(Transform& target, float end, float seconds);

Tween TweenScale(Transform& target, Vector3 end, float seconds);
/// The same size on all three axes.
Tween TweenScale(Transform& target, float end, float seconds);
Tween TweenScaleX(Transform& target, float end, float seconds);
Tween TweenScaleY(Transform& target, float end, float seconds);

/// How a turn is meant. The numbers are stored.
enum class TurnMode : int32_t {
    ShortestWay = 0,
    FullWay = 1,         // the whole difference of the angles, also beyond a full turn
    AddAboutWorld = 2,   // turns by the angles, about the axes of the world, or of the parent for a local turn
    AddAboutObject = 3,  // turns by the angles, about the object's own axes
};

Tween TweenRotation(Transform& target, Vector3 degrees, float seconds, TurnMode mode = TurnMode::ShortestWay);
Tween TweenLocalRotation(Transform& target, Vector3 degrees, float seconds, TurnMode mode = TurnMode::ShortestWay);

/// Hops to a local position in this many jumps, each as high as given.
Tween TweenLocalJump(Transform& target, Vector3 end, float height, int jumps, float seconds);

// Swings about the value that the object has, and ends exactly there. Nothing leaves the strength; one that is killed
// leaves the object where it is, but the next one on it still finds home. All of them work on the local values.

/// Pushes the value by the strength and lets it spring back. It swings this many times, as far to the other side as the
/// elasticity says: 0 not at all, 1 as far as it came.
Tween PunchPosition(Transform& target, Vector3 strength, float seconds, int vibrations = 10, float elasticity = 1);
Tween PunchRotation(Transform& target, Vector3 strength, float seconds, int vibrations = 10, float elasticity = 1);
Tween PunchScale(Transform& target, Vector3 strength, float seconds, int vibrations = 10, float elasticity = 1);

enum class ShakeFade { Steady, FadeOut };

/// Shakes the value from side to side, this many times. Randomness, from 0 to 180 degrees, lets it stray from the
/// straight line.
Tween ShakePosition(Transform& target, Vector3 strength, float seconds, int vibrations = 10, float randomness = 90,
                    ShakeFade fade = ShakeFade::FadeOut);
Tween ShakeRotation(Transform& target, Vector3 strength, float seconds, int vibrations = 10, float randomness = 90,
                    ShakeFade fade = ShakeFade::FadeOut);
Tween ShakeScale(Transform& target, Vector3 strength, float seconds, int vibrations = 10, float randomness = 90,
                 ShakeFade fade = ShakeFade::FadeOut);

/// Puts everything that punches and shakes have pushed aside where it belongs, so that it can be saved. Those that are
/// running go on.
void PutSwingsHome();

}  // namespace Engine
