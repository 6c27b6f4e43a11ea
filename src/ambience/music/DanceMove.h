#pragma once

#include "engine/core/Transform.h"
#include "engine/tween/Tween.h"

namespace Framework::Custom {

class CharacterController;

/// One move of a dance: where the arms go, and what the body does meanwhile.
struct RECORD DanceMove {
    // The numbers are stored.
    enum class RightHandMove { Down = 0, Middle = 1, Up = 2, HasSomethingInHand = 3 };
    enum class LeftHandMove { Down = 0, Middle = 1, Up = 2, HasSomethingInHand = 3 };
    enum class SocketMove { Steady = 0, MoveLeftRight = 1, HeadShake = 2, BodyShake = 3 };

    /// Seconds.
    float danceMovesDuration = 5;
    RightHandMove _rightHandMove = RightHandMove::Down;
    LeftHandMove _leftHandMove = LeftHandMove::Down;
    SocketMove _socketMove = SocketMove::Steady;

    /// The hands are the arms that turn. A side step never leads further from the middle than the distance.
    void PlayDanceMove(Transform* rightHand, Transform* leftHand, CharacterController& character,
                       float maxDistanceToDanceOnX);
    void AnimateRightHand(Transform* rightHand, CharacterController& character);
    void AnimateLeftHand(Transform* leftHand, CharacterController& character);
    void AnimateBody(Transform& body, float maxDistanceToDanceOnX) const;

    // Where the arms went last.
    UNSAVED Vector3 _handRightToRotate, _handLeftToRotate;
};

}  // namespace Framework::Custom
