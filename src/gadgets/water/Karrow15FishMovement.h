#pragma once

#include <vector>

#include "engine/core/Transform.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/tween/Tween.h"
#include "touch/InputData.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

class Karrow15FishHandler;

/// Lets the fish of a sea swim. They sit in the socket of their common parent, and swim straight on from one place to
/// the next; none of them ever swims upside down. Meanwhile fingers can't take them. Whoever is caught on a hook leaves
/// the group and is a thing like any other, until it is let go in the water again.
///
/// Pictures of fish look to the right.
class Karrow15FishMovement : public Behaviour {
public:
    struct RECORD IndividualFishes {
        Ref<Transform> transform;
        bool isMoving = false;
        /// What must not leave the water.
        Ref<Collider2D> fishCollider;
        bool initialized = false;
        UNSAVED Tween tween;
        /// It swims to the far end next: to the right, or up.
        UNSAVED bool toggleDirection = true;
        /// Where it is going, in the world.
        UNSAVED Vector2 endValue;
    };

    /// The fish that swim here. The list changes with every one that comes or goes, so keep none of its records.
    std::vector<IndividualFishes> individualFishes;
    /// Its socket takes the fish in.
    Ref<Transform> fishesParent;
    Ref<BoxCollider2D> waterCollider;
    /// The slowest and the fastest, in units per second.
    Vector2 speedInterval{1, 2};
    /// Fingers can't take a fish as long as it swims.
    bool disableDraggableOnReceive = true;
    /// Fish that swim have this size.
    bool scaleDown = false;
    Vector2 scaleValue{1, 1};
    // Along one axis they swim from wall to wall, along both wherever they like.
    bool moveOnX = true;
    bool moveOnY = false;
    bool moveOnStart = true;
    /// A tap on a fish lets it turn away.
    bool flipOnTap = false;

    /// It says what is a fish; without one everything is.
    UNSAVED Ref<Karrow15FishHandler> fishHandler;

    /// Sends a fish of the group straight to a place in the world, such as a hook. Then it swims on by itself.
    WIRED void FishGoTo(Transform* fishTransform, Vector2 position);
    WIRED void ToggleMovementForAll(bool start);
    WIRED void ToggleMovementIndividual(Transform* fishTransform, bool start);
    /// Whether fingers can take the fish. A fish that can be taken is upright, too, unless only that is to change.
    WIRED void ToggleAllDraggables(bool enable, bool toggleOnlyDraggableComponent);

    /// From a direction to the angle of who swims there, in degrees.
    static float AngleDirection(Vector2 from, Vector2 to);

    void OnStart() override;
    void OnDestroy() override;

private:
    IndividualFishes* Find(const Transform* fishTransform);
    void SocketOnReceiveFish(SocketBase* socket, SocketHandlerBase* fish);
    void SocketOnRemovedFish(SocketBase* socket, SocketHandlerBase* fish);
    /// One frame later, when it has settled.
    Routine Join(Ref<Transform> fishTransform);
    void InitFish(IndividualFishes& fish);
    /// It is a thing like any other again.
    void Leave(const Transform* fishTransform);
    void ToggleDraggable(const IndividualFishes& fish, bool activate, bool toggleOnlyDraggableComponent);
    void SetTappable(const IndividualFishes& fish, bool tappable);
    void FishClickable_onPointerTap(UpInputData data);

    void StartAll() { ToggleMovementForAll(true); }
    void StartMovement(IndividualFishes& fish);
    static void StopMovement(IndividualFishes& fish);
    /// To a place of its own choice unless one is given.
    void FishMovement(IndividualFishes& fish, Vector2 position = {});
    void GetMovementPosition(IndividualFishes& fish) const;
    static void Flip(const Transform& fishTransform);

    Ref<Socket> _socket;
};

}  // namespace Framework::Custom
