#pragma once

#include "engine/animation/Animator.h"
#include "engine/graphics/SortingGroup.h"
#include "parts/ParticleSystemEntity.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rules/actions/ActionTransform.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A sleigh that comes through the air: far away it crosses the sky a few times, then it lands in the middle of the
/// street, with the view beside it. It leaves the same way. Meanwhile nothing can be touched, and the street is silent.
///
/// Its own point is the middle of the view while both fly; what is seen of it hangs below. A save in the middle of a
/// flight ends the flight at once.
class SantaVehicleTask : public ShareableVehicleTask {
public:
    enum class SantaVehicleStates {
        LeftRightAnimation = 0,  // across the sky
        GoingDown = 1,
        Landed = 2,
        GoingUp = 3,
        CameraGoingDown = 4,  // without the sleigh
        Finished = 5
    };
    static constexpr int32_t defaultSortingOrder = 27234;

    Ref<Socket> characterSocket, bagSocket;
    /// Units a second; the view takes as many seconds to come back down.
    float moveSpeed = 5;
    /// Who drives it.
    Ref<CharacterTag> characterTag;
    std::vector<Ref<ParticleSystemEntity>> trailPSEntities;
    Ref<SortingGroup> vehicleSortingGroup;
    /// At least two. They know "Run", "Float" and three ways to wait, from "Idle1" to "Idle3".
    std::vector<Ref<Animator>> reindeerAnimators;
    float randomIdleAnimationInterval = 5;
    /// Higher than this they float.
    float changeRunAnimationHeight = 0;
    float topYPosition = 0, bottomYPosition = 0;
    /// Only its height counts.
    Vector2 middleOfSceneForCameraReset;
    Ref<AudioClip> idle3AnimationSound, santaComesIn, santaGoesOut, santaBells;

    /// What flies across the sky, and where it begins.
    Ref<Transform> baseTransform;
    Vector2 startPosition;
    float waitBetweenAnimations = 0.2f;
    // One for each time that it crosses the sky. A negative scale turns it round.
    std::vector<Ref<Actions::ActionTransform>> movementActionTransforms;
    std::vector<int32_t> movementSortingOrders;
    std::vector<Vector2> movementScales;
    std::vector<float> santaBellsVolumes;

    bool IsInStreet() const override { return ShareableVehicleTask::IsInStreet() || _hasTakenOver; }
    SantaVehicleStates GetFlight() const { return currentSantaVehicleState; }

    void Execute(int32_t newGameId) override;
    void LeaveScene() override;
    void DiscardSockets() override;
    void MoveToInitialPosition() override;
    void GoToEndPosition(int32_t newGameId) override;
    void GoToEndPosition(bool tweenCamera) override;
    // Nothing of it shakes or turns.
    void StartMovingAnimation() override {}
    void StopMovingAnimation() override {}
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

protected:
    void TransitionFromStartToExecute() override;
    void RoomManager_OnRoomLoaded(Room* room) override;
    void RoomManager_OnRoomBeforeSave(Room* room) override;

private:
    Routine CrossTheSky();
    void Land();
    void VehicleLanded();
    Routine LeaveTheView();
    void VehicleDoneReset();
    /// The sleigh and the view, to the same point.
    void Fly(Vector2 place, Ease ease, void (SantaVehicleTask::*arrived)());
    void StopFlying();
    /// Where both stand on the street.
    Vector2 GetLandingPlace() const;

    /// While it flies, the child only looks.
    void TakeOver(bool isFlying);
    void SetStreetSounds(bool on) const;
    void SeatDriver();
    void BringDriverBack();
    void SetTrail(bool on);
    void ResizeTrail(Vector2 scale);
    void ShowBase(Vector2 place, Vector2 scale);

    void Animate(const std::string& trigger);
    void CheckHeightProgress();
    void StartIdleAnimation();
    void RandomIdleAnimation();

    SAVED SantaVehicleStates currentSantaVehicleState = SantaVehicleStates::Finished;
    /// The driver got out for the save.
    SAVED bool _waitsForDriver = false;
    bool _hasTakenOver = false;
    std::string _currentAnimation;
    Tween _cameraTween;
    RoutineHandle _flight;
    Ref<AudioController> _santaBellsController;
    std::vector<std::pair<Ref<ParticleSystem>, ParticleRange>> _trail;  // with their own sizes
};

}  // namespace Framework::Custom
