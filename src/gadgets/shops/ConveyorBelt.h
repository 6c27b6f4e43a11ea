#pragma once

#include "engine/tween/Tween.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Carries things along a chain of points, as at the till of a shop. What lies in its socket rides from point to point
/// while it runs, and each point decides what becomes of it there. The last point leads to the first one again: the
/// ends of an open belt let things stop or fall.
class ConveyorBelt final : public Behaviour {
public:
    /// What becomes of a thing that reaches a point. The numbers are stored.
    enum class ConveyorEndBehaviour {
        CONTINUE = 0,  // it rides on
        STOP = 1,      // it waits there until the belt is started again
        DROP = 2,      // it falls off
        RECEIVE = 3    // the exit socket takes it
    };

    struct RECORD MovementPoint {
        Ref<Transform> transform;
        /// Things are drawn with this order from here on.
        int32_t sortingIndex = 0;
        /// Of the way that ends here.
        Ease movementEase = Ease::Linear;
        ConveyorEndBehaviour conveyorEndBehaviour = ConveyorEndBehaviour::CONTINUE;
        FrameworkEventTransform onDraggableReachPoint;
    };

    /// A thing on the belt, between two of its points.
    struct RECORD ConveyorElement {
        bool isMoving = false;
        Ref<Draggable> draggable;
        int32_t nextIndex = -1, previousIndex = -1;
        /// Where it was when it came onto the belt.
        Vector2 initialPosition;
        Ref<SortingGroup> sortingGroup;
        UNSAVED Tween ride;

        ConveyorElement() = default;
        explicit ConveyorElement(Draggable& thing);
        void ResetPosition();
    };

    std::vector<MovementPoint> movementPoints;
    /// Units per second.
    float speed = 0;
    /// Covers the belt: what it holds rides.
    Ref<Socket> itemsSocket;
    Ref<Socket> exitSocket;
    /// Kept for saves; without effect.
    Vector3 offsetAfterReset;
    /// Things ride towards the first point.
    bool isReversed = false;
    bool isFirstStart = true;
    bool isOn = false;
    std::vector<ConveyorElement> conveyorElements;
    /// What lay on the belt when it was new.
    std::vector<ConveyorElement> startConveyorElements;
    FrameworkEvent onConveyorOn, onConveyorOff;

    WIRED void ToggleConveyour();
    // These two tell nobody.
    WIRED void StartConveyorMovement();
    WIRED void StopConveyorMovement();
    WIRED void ToggleDirection();
    WIRED void ConveyorMoveLeft();
    WIRED void ConveyorMoveRight();
    /// Stops, and puts the first things back to where they lay at first.
    WIRED void ResetConveyourElements();

    int GetNextPointIndex(int index) const;
    int GetPreviousPointIndex(int index) const;

    void OnStart() override;
    /// Starts after its socket, which has taken in its things by then.
    int GetHookOrder() const override { return 100; }

private:
    void Received(SocketBase* socket, SocketHandlerBase* handler);
    void Removed(SocketBase* socket, SocketHandlerBase* handler);
    void Respawned(Draggable* thing);

    ConveyorElement* Find(const Draggable* thing);
    void Add(Draggable& thing);
    /// Puts it onto the belt, at the nearest place.
    void SetConveyorElement(ConveyorElement& element);
    void MoveElement(ConveyorElement& element);
    void MoveEnded(Draggable& thing);
    /// False where the socket keeps it.
    bool TakeOff(Draggable& thing);
    void UpdateSortingOrder();

    int GetHeading(const ConveyorElement& element) const;
    void ShowInOrderOf(ConveyorElement& element, int point) const;
    Vector2 GetPoint(int index) const;
    int FindNearestPoint(Vector2 place) const;
    Vector2 ProjectOntoLeg(Vector2 place, int from, int to) const;
};

}  // namespace Framework::Custom
