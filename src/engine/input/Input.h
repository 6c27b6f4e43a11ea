#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/World.h"
#include "engine/math/Vector.h"

union SDL_Event;
struct _SDL_Sensor;

namespace Engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// One finger on the screen, as this frame sees it.
struct Touch {
    int fingerId;  // small and used again: the first finger down is 0
    TouchPhase phase;
    Vector2 position;  // screen pixels from the bottom left corner
};

/// Follows one finger with a single eye, for play that knows no second one.
struct PrimaryPointer {
    enum State { None, Pressed, Held, Released };
    State state = None;
    Vector2 position;  // where it was last seen
};

/// Fingers, the back key and the tilt of the device. What happens between two frames is gathered and stands still
/// within a frame. The main loop hands in the platform's events; tests put fingers down themselves.
class Input : public FrameSystem {
public:
    Input();
    ~Input() override;
    static Input& Get() { return World::Get().GetSystem<Input>(); }

    /// All fingers of this frame by their ids, lifted ones included for one frame.
    const std::vector<Touch>& GetTouches() const { return _touches; }
    /// Whether that finger touches the screen at the moment.
    bool IsDown(int fingerId) const;
    /// The first finger, or the mouse.
    const PrimaryPointer& GetPrimaryPointer() const { return _primary; }

    /// The device's back button, or Escape.
    bool IsBackPressed() const { return _backPressed; }  // went down for this frame
    bool IsBackHeld() const { return _backHeld; }

    /// Which way things would fall, in multiples of gravity; x runs to the right of the screen.
    Vector3 acceleration;

    // Happenings, in their order. A finger goes by any number that stays the same while it is down.

    void PutFingerDown(int64_t finger, Vector2 position);
    void MoveFinger(int64_t finger, Vector2 position);
    void LiftFinger(int64_t finger, Vector2 position);
    void SetBackKey(bool isDown);
    /// Takes all fingers off the screen without a tap: the app lost the focus or goes to sleep.
    void CancelTouches();

    void HandleEvent(const SDL_Event& event);

    void Run(FramePhase phase) override;

private:
    struct Finger {
        int64_t key;
        int id;
        TouchPhase phase;
        Vector2 position;
        int framesUnseen;  // for how long the platform has not known it any more
        bool isReal;       // the platform has known it
    };
    struct Happening {
        int64_t finger;
        TouchPhase phase;
        Vector2 position;
    };

    void Note(int64_t finger, TouchPhase phase, Vector2 position);
    Finger* Find(int64_t key);
    void Add(int64_t key, Vector2 position);
    void DropLostFingers();
    void FollowPrimary();

    std::vector<Finger> _fingers;  // by id
    std::vector<Happening> _happenings, _later;
    std::vector<Touch> _touches;
    PrimaryPointer _primary;
    Subscription _focus, _pause;
    _SDL_Sensor* _tiltSensor = nullptr;
    bool _backPressed = false, _backHeld = false, _backDown = false, _backWentDown = false;
};

}  // namespace Engine
