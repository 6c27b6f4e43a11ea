#pragma once

#include "engine/graphics/Pose.h"
#include "engine/math/Spring.h"
#include "touch/Draggable.h"

namespace Framework::Core {

namespace Sockets {
class Socket;
}

/// Gives the picture of a thing some life: it grows a little below the finger, hangs and swings in the hand, gives way
/// when it lands, as much as its `dropSound` says what it is made of, and shakes when it is tapped. What lies on it or in
/// it moves along. The thing itself never does, nor what is saved of it.
class Wobble : public Engine::Pose {
public:
    /// How much it gives way, compared with others of its material.
    float softness = 1;
    /// The share of its height by which it rises and sinks as it breathes.
    float breath = 0;
    /// The share of its height by which the wind bends it.
    float wind = 0;
    /// From its place, like a lamp or a tail. Others that can't be carried stand there and bend.
    bool hangs = false;
    /// Degrees to both sides that it wags by itself, as tails do.
    float wag = 0;
    /// Degrees by which it twitches now and then, as ears do.
    float twitch = 0;

    /// A small answer to a finger.
    WIRED void Shake();
    /// Sounds like what it is made of, as under a fingernail.
    WIRED void Knock();
    /// Something comes down on it at this speed, or leaves it (below 0).
    void Nudge(float speed);

    void OnStart() override;
    void OnEnable() override;

protected:
    bool Move(float seconds) override;

private:
    /// How it moves by what it is made of.
    struct Material {
        float give, most;  // share of its height that it loses for each unit a second at which it lands, and at most
        float swings;      // a second
        float damping;     // of these
        float hop;         // share of the speed at which it goes up again
        float tip;         // degrees to a side for each unit a second
    };
    const Material& GetMaterial() const;

    void Thing_OnPointerDown(DownInputData);
    void Thing_OnPointerMoved(DragInputData) { _squash.Kick(0.06f, GetMaterial().swings); }
    void Thing_OnPointerUp(UpInputData) { _isPressed = false; }
    void Thing_OnFellDown(const Collision2D& collision, DraggableBase*);
    void Thing_OnPlacedOnGround(PlacementCollider*);
    void Handler_OnReceivedBySocket(Sockets::Socket* socket);
    void Handler_OnRemovedFromSocket(Sockets::Socket* socket);

    /// Its springs are to move.
    void Rouse();
    void Measure();
    bool MovesByItself() const { return breath != 0 || wind != 0 || wag != 0 || twitch != 0; }
    void Land(float speed, const Component* ground);
    static void NudgeCarrier(const Component* part, float speed);

    bool IsCarried() const { return _thing && _thing->IsInHand() && _thing->WasDragged(); }
    /// It falls, bounces or rolls.
    bool IsLoose() const;
    /// False once all is at rest.
    bool MoveSprings(Vector2 place, float seconds);
    void Hop(float seconds);
    float GetTwitch();

    Ref<Draggable> _thing;
    float _height = 1, _foot = 0, _footWidth = 0;  // the foot's height seen from its place
    bool _isRoused = false, _isPressed = false;
    bool _hasLanded = false;  // since the last frame
    Vector2 _lastPlace, _velocity;
    Vector2 _pivot;                   // about which it turns and grows, seen from its place
    Spring _swing, _squash, _growth;  // degrees, and shares of its height
    float _hop = 0, _hopSpeed = 0;
    float _age = 0, _nextTwitch = 0;
};

}  // namespace Framework::Core
