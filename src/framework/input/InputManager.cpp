/*
 * Routes each touch of a frame to the target under it and keeps that bond in _inputData until the
 * finger lifts or is taken away. A touch that begins is checked against the user interface, then
 * against the sorted blockers, and gets an entry even when it hits nothing; holds and lifts look
 * that entry up by the finger's identity. The drop methods only note identities in _removeList,
 * and HandleLateUpdate ends those bonds later. Targets can call back into this class while they
 * are told, so entries are copied or removed before such calls.
 */
#include "framework/input/InputManager.h"

#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/ui/UserInterface.h"
#include "framework/core/Debug.h"
#include "framework/input/IBlockerExtensions.h"

namespace Framework::Core::Managers {
namespace {

/// One thing that fails must not keep the other fingers from theirs.
template <class Work>
void Tell(const Ref<IInput>& target, const Work& work) {
    // IInput is no Object itself, so the cast finds the Object side of the component that
    // implements it, or null if it has none. An empty target is skipped.
    if (target) Guarded(dynamic_cast<const Object*>(target.Get()), "A finger on it failed", [&] { work(*target); });
}

void TellAll(const InputManager::PointerHoldDelegate& event, Vector2 worldPosition, int32_t id, int32_t index) {
    event.TellAll("Listening to a finger failed", worldPosition, id, index);
}

/// Where a point of the screen lies in the room.
Vector2 GetWorldPosition(const Camera& camera, Vector2 screen) {
    const Vector3 world = camera.ScreenToWorldPoint({screen.x, screen.y, 0});
    return {world.x, world.y};
}

}  // namespace

// The fingers that are down -----------------------------------------------------------------------------------------

InputManager::Pointer* InputManager::Find(int32_t pointerID) {
    for (Pointer& pointer : _inputData)
        if (pointer.id == pointerID) return &pointer;
    return nullptr;
}

void InputManager::Register(int32_t pointerID, IInput* target) {
    // The first entry for an identity wins: a second call changes neither its target nor its
    // frame.
    if (!Find(pointerID)) _inputData.push_back({pointerID, target, World::Get().clock.frame});
}

void InputManager::CloseEarlier(int32_t pointerID) {
    // A finger that lifted while input was switched off has left its entry behind. The next finger of the same number
    // must not pull at what that one held.
    const Pointer* pointer = Find(pointerID);
    // An entry made in this very frame is no leftover. AddExplicitInput may have put it there
    // before the touch itself was handled, and it has to survive.
    if (!pointer || pointer->frame == World::Get().clock.frame) return;
    // Copied because the erase below destroys the entry that `pointer` points to.
    const Ref<IInput> target = pointer->target;
    std::erase_if(_inputData, [=](const Pointer& p) { return p.id == pointerID; });
    Tell(target, [&](IInput& held) { held.PointerUp({}, pointerID, 0, true); });
}

std::vector<IInput*> InputManager::GetInputs() const {
    std::vector<IInput*> inputs;
    for (const Pointer& pointer : _inputData)
        if (IInput* target = pointer.target.Get()) inputs.push_back(target);
    return inputs;
}

// A frame -----------------------------------------------------------------------------------------------------------

Camera* InputManager::GetInputCamera() {
    // Managers wake up before the camera of their scene.
    if (!_inputCamera) _inputCamera = Camera::GetMain();
    return _inputCamera.Get();
}

void InputManager::HandleUpdate(ManagerRunner& runner) {
    ManagerBase::HandleUpdate(runner);
    const std::vector<Touch>& touches = Input::Get().GetTouches();
    for (int32_t i = 0; i < static_cast<int32_t>(touches.size()); ++i) {
        const Touch& touch = touches[i];
        // Done even while input is off: the touch itself is ignored, but its reused identity
        // proves that the old finger is gone.
        if (_disabledInputs && touch.phase == TouchPhase::Began) CloseEarlier(touch.fingerId);
        // One that held nothing leaves nothing behind.
        if (_disabledInputs && (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled))
            std::erase_if(_inputData, [&](const Pointer& p) { return p.id == touch.fingerId && p.target.IsEmpty(); });
        const Camera* camera = Camera::GetMain();
        // Asked anew for each touch, so a target that switches input off also stops the remaining
        // fingers of this frame.
        if (_disabledInputs || !camera) continue;
        const Vector2 position = GetWorldPosition(*camera, touch.position);
        switch (touch.phase) {
            case TouchPhase::Began:
                HandlePointerDown(position, touch.position, touch.fingerId, i);
                break;
            case TouchPhase::Moved:
            case TouchPhase::Stationary:
                HandlePointerHold(position, touch.fingerId, i, touch.phase == TouchPhase::Stationary);
                break;
            case TouchPhase::Ended:
            case TouchPhase::Cancelled:
                HandlePointerUp(position, touch.fingerId, i);
                break;
        }
    }
    // Raised on each update, also with no touches or with input switched off.
    inputHandled.TellAll("The end of all touches failed");
}

void InputManager::PointerInput() {
    const PrimaryPointer& mouse = Input::Get().GetPrimaryPointer();
    if (_disabledInputs || !GetInputCamera()) return;
    const Vector2 position = GetWorldPosition(*_inputCamera, mouse.position);
    // The mouse takes -1 as its identity and 0 as its index, and shares the entries and steps of
    // the fingers.
    if (mouse.state == PrimaryPointer::Pressed) HandlePointerDown(position, mouse.position, -1, 0);
    if (mouse.state == PrimaryPointer::Held) HandlePointerHold(position, -1, 0);
    if (mouse.state == PrimaryPointer::Released) HandlePointerUp(position, -1, 0);
}

void InputManager::HandlePointerDown(Vector2 worldPosition, Vector2 localPosition, int32_t pointerID,
                                     int32_t pointerIndex) {
    if (_disabledInputs) return;
    CloseEarlier(pointerID);
    // A finger on the user interface gets no entry, so its later holds find nothing and cannot pan
    // the room. CloseEarlier has to come first, or such a touch would leave the old bond in place.
    if (IsPointerOverUIObject(localPosition)) return;
    TellAll(pointerBeforeDown, worldPosition, pointerID, pointerIndex);
    IInput* target = GetObjectAtPosition(worldPosition);
    // Entered before the target is told, so that a PointerDown which drops or switches this finger
    // finds it. A null target is entered too: that is what lets the finger pan.
    Register(pointerID, target);
    Tell(target, [&](IInput& touched) { touched.PointerDown(worldPosition, pointerID, pointerIndex); });
    TellAll(pointerDown, worldPosition, pointerID, pointerIndex);
}

void InputManager::HandlePointerHold(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex,
                                     bool isStationary) {
    const Pointer* pointer = _disabledInputs ? nullptr : Find(pointerID);
    if (!pointer) return;
    // The target may change _inputData while it is told, which can leave `pointer` dangling; only
    // the copy is used from here on.
    const Ref<IInput> target = pointer->target;
    bool isTaken = false;
    Tell(target, [&](IInput& held) {
        isTaken = held.ShouldIgnoreBackground(worldPosition, pointerID, pointerIndex);
        if (isTaken) held.PointerHold(worldPosition, pointerID, pointerIndex);
    });
    // Reached with isTaken still false when there is no target or the target answered no; in the
    // latter case it got no PointerHold either. A resting finger has no move to pass on.
    if (!isTaken && !isStationary) TellAll(pointerBackground, worldPosition, pointerID, pointerIndex);
}

void InputManager::HandlePointerUp(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) {
    if (_disabledInputs) return;
    if (const Pointer* pointer = Find(pointerID)) {
        const Ref<IInput> target = pointer->target;
        // The distance from the start of the vector gives the index to erase. The entry goes
        // before the target is told, so GetInputs no longer counts this finger during PointerUp.
        _inputData.erase(_inputData.begin() + (pointer - _inputData.data()));
        Tell(target, [&](IInput& held) { held.PointerUp(worldPosition, pointerID, pointerIndex, false); });
    }
    // Also told without an entry, as for a finger that came down on a button.
    TellAll(pointerUp, worldPosition, pointerID, pointerIndex);
}

void InputManager::HandleLateUpdate(ManagerRunner&) {
    // Whoever is told may take more fingers away: those have their turn in the next frame.
    for (const int32_t id : std::exchange(_removeList, {})) {
        const Pointer* pointer = Find(id);
        // An identity noted twice, such as {3, 3}, is harmless: the first turn erases the entry
        // and the second finds none. A finger on the background keeps its entry and can go on
        // panning.
        if (!pointer || pointer->target.IsEmpty()) continue;
        const Ref<IInput> target = pointer->target;
        _inputData.erase(_inputData.begin() + (pointer - _inputData.data()));
        Tell(target, [&](IInput& held) { held.PointerUp({}, id, 0, true); });
    }
}

void InputManager::HandleReloadGame() {
    _disabledInputs = false;  // whoever switched them off goes with the old scene
    // Whoever listens to these four has to sign up again after a reload.
    pointerBackground.Clear();
    pointerBeforeDown.Clear();
    pointerDown.Clear();
    pointerUp.Clear();
}

// Where a finger goes -----------------------------------------------------------------------------------------------

IInput* InputManager::GetObjectAtPosition(Vector2 position) const {
    const BlockerHits hits = PointCastForBlockers(position, raycastLayerMask);
    // All blockers are sorted before those that are no IInput fall away, so a thing that cannot be
    // touched can still hide one that can.
    for (IInput* target : GetSortedBlockers<IInput>(hits.blockers))
        if (!shouldIgnoreIInput.AnyTrue(target, position)) return target;
    return nullptr;
}

bool InputManager::IsPointerOverUIObject(Vector2 mousePosition) const {
    return UserInterface::Get().IsTouched(mousePosition);
}

void InputManager::DropAllInputs() {
    for (const Pointer& pointer : _inputData) _removeList.push_back(pointer.id);
}

void InputManager::DropInput(const IInput* input) {
    // Only the first finger on this target is noted, even if several hold it. Null is ruled out
    // because it could match the fingers on the background.
    for (const Pointer& pointer : _inputData)
        if (input && pointer.target == input) return _removeList.push_back(pointer.id);
}

void InputManager::DropInput(int32_t pointerID) { _removeList.push_back(pointerID); }

bool InputManager::SwitchInput(IInput* oldInput, IInput* input, Vector2 worldPosition) {
    // A null oldInput matches nothing, so a background finger cannot be switched this way.
    const auto held = std::find_if(_inputData.begin(), _inputData.end(),
                                   [=](const Pointer& p) { return oldInput && p.target == oldInput; });
    if (held == _inputData.end()) {
        Debug::Log(ToText() + " could not switch current input! Current inputs: <b>" +
                   std::to_string(_inputData.size()) + "</b>.");
        return false;
    }
    // Identity and new target are saved first, since PointerUp may change the list and make `held`
    // invalid.
    const int32_t id = held->id;
    const Ref<IInput> next = input;
    oldInput->PointerUp({}, id, 0, true);
    // The old target may have changed the list.
    if (Pointer* pointer = Find(id))
        pointer->target = next;
    else
        Register(id, next.Get());
    // With a null input the finger stays down as a background finger, and the switch still counts
    // as done.
    if (next) next->PointerDown(worldPosition, id, 0);
    return true;
}

void InputManager::AddExplicitInput(IInput* input, Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) {
    // Unlike HandlePointerDown, this neither checks the user interface nor raises
    // pointerBeforeDown.
    Register(pointerID, input);
    if (input) input->PointerDown(worldPosition, pointerID, pointerIndex);
    TellAll(pointerDown, worldPosition, pointerID, pointerIndex);
}

void InputManager::ToggleInputs(bool active, bool drop) {
    _disabledInputs = !active;
    // Applies to switching on as well: ToggleInputs(true) with the default `drop` also takes away
    // the fingers held so far. Without it the entries stay, and holds go on once input is active
    // again.
    if (drop) DropAllInputs();
}

}  // namespace Framework::Core::Managers
