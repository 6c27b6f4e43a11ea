#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/Transform.h"
#include "engine/math/AnimationCurve.h"
#include "framework/Namespaces.h"

namespace Framework::Core::Sockets {

/// How a socket places what it receives, and how that sounds.
struct RECORD ReceiveData {
    /// What decides the place along one axis. The bounds are those of the item's colliders.
    enum class SnapAxisMode {
        None = 0,                // stays where it was let go
        PivotToSocket = 10,      // the item's own origin on the snap point
        BaseToSocket = 20,       // its foot on the snap point
        AlignToSocket = 30,      // its bounds beside the snap point, as far as the percent says
        AlignToCollider = 40,    // its bounds in line with an edge of the receiving collider, or between the edges
        InsideCollider = 50,     // stays where it is, but with its bounds inside
        BaseInsideCollider = 60  // stays where it is, but with its foot inside
    };

    /// Without one there is neither a snap nor a movement.
    Ref<Transform> snapTransform;
    SnapAxisMode snapAxisX = SnapAxisMode::None;
    SnapAxisMode snapAxisY = SnapAxisMode::None;
    /// Keeps an item that is larger than the collider from standing out on the far side.
    bool snapAxisOptionX = false;
    bool snapAxisOptionY = false;
    float percentX = 0;
    float percentY = 0;
    /// Added on each axis that has a mode. In the data of a running receive: where the item goes.
    Vector2 snapOffset;
    /// 0 puts the item in its place at once.
    float snapDuration = 0.1f;
    /// Turns the item upright once it has arrived.
    bool snapRotation = false;
    AnimationCurve easeCurve = AnimationCurve::EaseInOut();

    Ref<AudioClip> receiveSound;
    float receiveVolume = 1;

    /// A copy for one receive, without the sound.
    ReceiveData Duplicate() const;
};

}  // namespace Framework::Core::Sockets
