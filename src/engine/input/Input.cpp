/*
 * Turns touches, mouse, back key and tilt sensor into a state that holds still for a frame.
 * Platform events and direct calls only queue happenings; `Run` then applies them in order to the
 * list of fingers. What cannot be shown in this frame waits at the head of the next frame's queue.
 * From the finished list come the touches and the primary pointer. While the game is paused, new
 * presses are dropped but releases still get through, so nothing stays held.
 */
#include "engine/input/Input.h"

#include <SDL.h>

#include <algorithm>
#include <limits>

#include "engine/core/GamePauser.h"
#include "engine/device/Device.h"
#include "engine/graphics/Screen.h"

namespace Engine {
namespace {

// The mouse shares the key space of the fingers; the smallest number keeps it apart from ordinary
// finger numbers.
constexpr int64_t kMouse = std::numeric_limits<int64_t>::min();
constexpr float kGravity = 9.81f;

bool IsOver(TouchPhase phase) { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }

/// From parts of the window, y down, to pixels of the screen, y up.
Vector2 ToScreen(float x, float y) {
    // On a screen of 1080 x 1920, (0.25, 0.25) becomes (270, 1440).
    const Vector2Int size = Screen::Get().size;
    return {x * size.x, (1 - y) * size.y};
}
Vector2 MouseToScreen(uint32_t windowId, int x, int y) {
    int width = Screen::Get().size.x, height = Screen::Get().size.y;
    // The window may be measured in other units than the screen's pixels, so its own size is the
    // divisor. Half a unit is added to hit the middle: in a window of 540 x 960 on a screen of
    // 1080 x 1920, (0, 0) becomes (1, 1919).
    if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
    return ToScreen((x + 0.5f) / std::max(width, 1), (y + 0.5f) / std::max(height, 1));
}

}  // namespace

Input::Input() : FrameSystem({FramePhase::Touches}) {
    if (Device::Exists()) {
        _focus = Device::Get().OnFocusChanged.Add([this](bool hasFocus) {
            if (!hasFocus) CancelTouches();
        });
        // Cancels on both going to sleep and waking, so no finger from before is carried over.
        _pause = Device::Get().OnPauseChanged.Add([this](bool) { CancelTouches(); });
    }
    if (!SDL_WasInit(SDL_INIT_VIDEO) || SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return;
    // Takes the first accelerometer that can be opened; one that fails leaves the pointer null and
    // the search goes on.
    for (int i = 0; i < SDL_NumSensors() && !_tiltSensor; ++i)
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) _tiltSensor = SDL_SensorOpen(i);
}

Input::~Input() {
    if (_tiltSensor) SDL_SensorClose(_tiltSensor);
}

// The pointer holds only until `_fingers` grows or shrinks, so `Run` looks it up anew for each
// happening.
Input::Finger* Input::Find(int64_t key) {
    const auto found = std::find_if(_fingers.begin(), _fingers.end(), [=](const Finger& f) { return f.key == key; });
    return found == _fingers.end() ? nullptr : &*found;
}

// Gives the smallest free id and keeps the list sorted by id, on which `FollowPrimary` relies.
// With 0 and 2 taken, the search stops at 2 and the new finger goes in before it as 1.
void Input::Add(int64_t key, Vector2 position) {
    int id = 0;
    auto place = _fingers.begin();
    for (; place != _fingers.end() && place->id == id; ++place) ++id;
    _fingers.insert(place, {key, id, TouchPhase::Began, position, 0});
}

bool Input::IsDown(int fingerId) const {
    return std::any_of(_fingers.begin(), _fingers.end(),
                       [=](const Finger& finger) { return finger.id == fingerId && !IsOver(finger.phase); });
}

void Input::Note(int64_t finger, TouchPhase phase, Vector2 position) {
    if (!GamePauser::IsPaused())
        _happenings.push_back({finger, phase, position});
    else if (IsOver(phase))  // what covers the game was tapped; what the finger held below has to be let go
        _happenings.push_back({finger, TouchPhase::Cancelled, position});
}
void Input::PutFingerDown(int64_t finger, Vector2 position) { Note(finger, TouchPhase::Began, position); }
void Input::MoveFinger(int64_t finger, Vector2 position) { Note(finger, TouchPhase::Moved, position); }
void Input::LiftFinger(int64_t finger, Vector2 position) { Note(finger, TouchPhase::Ended, position); }

void Input::SetBackKey(bool isDown) {
    if (isDown && GamePauser::IsPaused()) return;
    // Repeated key-down events do not count as new presses. The mark outlives a release, so a
    // press shorter than a frame is still seen by `Run`.
    if (isDown && !_backDown) _backWentDown = true;
    _backDown = isDown;
}

void Input::CancelTouches() {
    // What had not been seen yet is forgotten; a finger that is still there counts again when it comes down anew.
    _happenings.clear();
    // Bypasses `Note`, so it works the same while paused. Later moves or lifts of a forgotten
    // finger find no entry in `Run` and have no effect.
    for (const Finger& finger : _fingers) _happenings.push_back({finger.key, TouchPhase::Cancelled, finger.position});
    _backDown = _backWentDown = false;
}

void Input::Run(FramePhase) {
    // Lifted fingers have been shown for their one frame; removing them first frees their ids for
    // this one.
    std::erase_if(_fingers, [](const Finger& finger) { return IsOver(finger.phase); });
    for (Finger& finger : _fingers) finger.phase = TouchPhase::Stationary;

    // A finger shows one change a frame: a quick tap comes down in this frame and lifts in the next one.
    _later.clear();
    for (const Happening& happening : _happenings) {
        Finger* finger = Find(happening.finger);
        // Once a happening of a finger has been put off, its later ones must queue behind it, or a
        // lift could overtake its own press.
        const bool waits =
            std::any_of(_later.begin(), _later.end(), [&](const Happening& h) { return h.finger == happening.finger; });
        if (happening.phase == TouchPhase::Began) {
            // Still down, although it comes down again: its lifting got lost.
            if (finger && !IsOver(finger->phase) && !waits) finger->phase = TouchPhase::Cancelled;
            // So that a single finger is always the first one, it comes only when the one before has left the list.
            const bool isLastOver = !_fingers.empty() && std::all_of(_fingers.begin(), _fingers.end(),
                                                                     [](const Finger& f) { return IsOver(f.phase); });
            // If the only finger, with id 0, lifts and another lands in the same frame, the new
            // one would get id 1; by waiting a frame it gets 0. A key still in the list waits too,
            // so that no key is there twice.
            if (waits || isLastOver || Find(happening.finger))
                _later.push_back(happening);
            else
                Add(happening.finger, happening.position);
        } else if (waits || (finger && finger->phase == TouchPhase::Began)) {
            // The press gets a frame of its own. Of Began, Moved and Ended in one gap, the first
            // shows now; the other two are applied together in the next frame, which shows only
            // Ended.
            _later.push_back(happening);
        } else if (finger && !IsOver(finger->phase)) {
            // Happenings of unknown or already lifted fingers fall through, among them mouse moves
            // with no button down. A move to the same place leaves the finger Stationary.
            if (IsOver(happening.phase))
                finger->phase = happening.phase;
            else if (!(happening.position == finger->position))
                finger->phase = TouchPhase::Moved;
            finger->position = happening.position;
        }
    }
    // What waits is now at the front of the queue, and new happenings are added behind it.
    _happenings.swap(_later);
    // Has to run before the touches are copied, so that a finger cancelled here is reported in
    // this frame.
    DropLostFingers();

    _touches.clear();
    for (const Finger& finger : _fingers) _touches.push_back({finger.id, finger.phase, finger.position});
    FollowPrimary();
    // The press lasts exactly one `Run`. Held includes it, so a key already up again still counts
    // as held in that frame.
    _backPressed = std::exchange(_backWentDown, false);
    _backHeld = _backDown || _backPressed;
}

void Input::DropLostFingers() {
    // Without a touch device the platform's list says nothing about the fingers, so none is judged
    // by it.
    if (_fingers.empty() || !SDL_WasInit(SDL_INIT_VIDEO) || SDL_GetNumTouchDevices() == 0) return;
    for (Finger& finger : _fingers) {
        // The mouse is not among the platform's fingers and would otherwise count as lost.
        bool isKnown = finger.key == kMouse;
        for (int device = 0; device < SDL_GetNumTouchDevices() && !isKnown; ++device) {
            const SDL_TouchID id = SDL_GetTouchDevice(device);
            for (int i = 0; i < SDL_GetNumTouchFingers(id) && !isKnown; ++i)
                isKnown = SDL_GetTouchFinger(id, i)->id == finger.key;
        }
        // Its lifting may still be on the way to us.
        finger.isReal |= isKnown;
        // Counts only for fingers the platform has known at least once, so those put down by tests
        // are never dropped. A lost one reaches 1, 2, 3 and is cancelled in the fourth frame in a
        // row.
        finger.framesUnseen = isKnown || !finger.isReal ? 0 : finger.framesUnseen + 1;
        if (finger.framesUnseen > 3 && !IsOver(finger.phase)) finger.phase = TouchPhase::Cancelled;
    }
}

void Input::FollowPrimary() {
    // As the list is sorted, id 0 can only be in front. When it has left while others stay down,
    // there is no primary pointer until a new finger takes 0; the position stays where it was last
    // seen.
    if (_fingers.empty() || _fingers[0].id != 0) {
        _primary.state = PrimaryPointer::None;
        return;
    }
    const Finger& first = _fingers[0];
    _primary.position = first.position;
    // Ended and Cancelled both come out as Released.
    _primary.state = IsOver(first.phase)                ? PrimaryPointer::Released
                     : first.phase == TouchPhase::Began ? PrimaryPointer::Pressed
                                                        : PrimaryPointer::Held;
}

void Input::HandleEvent(const SDL_Event& event) {
    switch (event.type) {
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            // SDL can make touches out of the mouse; the mouse has its own branch below and would
            // count twice.
            if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) return;
            const TouchPhase phase = event.type == SDL_FINGERDOWN     ? TouchPhase::Began
                                     : event.type == SDL_FINGERMOTION ? TouchPhase::Moved
                                                                      : TouchPhase::Ended;
            Note(event.tfinger.fingerId, phase, ToScreen(event.tfinger.x, event.tfinger.y));
            return;
        }
        // The mouse is one more finger; the mouse that SDL makes of a finger is none.
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            const SDL_MouseButtonEvent& button = event.button;
            if (button.which == SDL_TOUCH_MOUSEID || button.button != SDL_BUTTON_LEFT) return;
            const TouchPhase phase = event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended;
            Note(kMouse, phase, MouseToScreen(button.windowID, button.x, button.y));
            return;
        }
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                MoveFinger(kMouse, MouseToScreen(event.motion.windowID, event.motion.x, event.motion.y));
            return;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            // The key-up is passed on as well, since it is what ends holding.
            if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
                SetBackKey(event.type == SDL_KEYDOWN);
            return;
        case SDL_SENSORUPDATE:
            // The sensor feels what holds the device up; things fall the other way.
            if (_tiltSensor && event.sensor.which == SDL_SensorGetInstanceID(_tiltSensor))
                acceleration = Vector3(event.sensor.data[0], event.sensor.data[1], event.sensor.data[2]) / -kGravity;
            return;
        case SDL_WINDOWEVENT:
            // `Device` may report the same loss of focus; cancelling twice does no harm, as the
            // queue is cleared and filled anew.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) CancelTouches();
            return;
        case SDL_APP_WILLENTERBACKGROUND:
            CancelTouches();
            return;
        default:
            return;
    }
}

}  // namespace Engine
