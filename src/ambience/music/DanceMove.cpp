#include "ambience/music/DanceMove.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "engine/core/World.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

/// Degrees of the right arm, in the order of the moves; the left one mirrors them, but for its last place.
constexpr float kRightArmAngles[] = {-25, -100, -70, 0}, kLeftArmAngles[] = {25, 100, 75, 0};
constexpr float kSideStep = 0.1f;

void DanceMove::PlayDanceMove(Transform* rightHand, Transform* leftHand, CharacterController& character,
                              float maxDistanceToDanceOnX) {
    AnimateRightHand(rightHand, character);
    AnimateLeftHand(leftHand, character);
    AnimateBody(character.GetTransform(), maxDistanceToDanceOnX);
}

void DanceMove::AnimateRightHand(Transform* rightHand, CharacterController& character) {
    if (character.handRightFull) character.ChangeRightHandState(false);
    _handRightToRotate = {0, 0, kRightArmAngles[static_cast<int>(_rightHandMove)]};
    if (rightHand) TweenLocalRotation(*rightHand, _handRightToRotate, danceMovesDuration);
    if (_rightHandMove == RightHandMove::HasSomethingInHand) character.ChangeRightHandState(true);
}

void DanceMove::AnimateLeftHand(Transform* leftHand, CharacterController& character) {
    if (character.handLeftFull) character.ChangeLeftHandState(false);
    _handLeftToRotate = {0, 0, kLeftArmAngles[static_cast<int>(_leftHandMove)]};
    if (leftHand) TweenLocalRotation(*leftHand, _handLeftToRotate, danceMovesDuration);
    if (_leftHandMove == LeftHandMove::HasSomethingInHand) character.ChangeLeftHandState(true);
}

void DanceMove::AnimateBody(Transform& body, float maxDistanceToDanceOnX) const {
    const Vector3 place = body.GetLocalPosition();
    body.SetLocalAngle(0);
    switch (_socketMove) {
        case SocketMove::Steady:
            break;
        case SocketMove::MoveLeftRight: {
            float step = World::Get().random.Between(-kSideStep, kSideStep);
            if (std::abs(place.x + step) > maxDistanceToDanceOnX) step = -step;
            TweenLocalPosition(body, {place.x + step, place.y, place.z}, danceMovesDuration);
            break;
        }
        case SocketMove::HeadShake:
            ShakeRotation(body, {0, 0, 8}, danceMovesDuration, 0, 0);
            break;
        case SocketMove::BodyShake:
            PunchRotation(body, {0, 0, 5}, danceMovesDuration, 1, 2);
            break;
    }
}

}  // namespace Framework::Custom
