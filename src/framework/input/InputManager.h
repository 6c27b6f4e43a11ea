#pragma once

#include <vector>

#include "engine/graphics/Camera.h"
#include "engine/physics/Layers.h"
#include "framework/core/Interogation.h"
#include "framework/input/IInput.h"
#include "framework/managers/ManagerBase.h"

namespace Framework::Core::Managers {

/// Gives every finger to the thing under it. A finger belongs to one target from its touch to its lift; one that came
/// down on nothing, or whose target lets the move through, pans the room. A finger on a button belongs to the button.
class InputManager : public ManagerBase {
public:
    /// Tells a position in the world, the finger's identity and its index in this frame.
    using PointerHoldDelegate = Event<Vector2, int32_t, int32_t>;

    /// Where touchable things and zones are looked for.
    LayerMask raycastLayerMask = LayerMask::Usual();

    /// A finger moved on the background.
    PointerHoldDelegate pointerBackground;
    /// A finger came down: before and after its target has been told.
    PointerHoldDelegate pointerBeforeDown, pointerDown;
    /// A finger lifted, be it from a target, the background or a button.
    PointerHoldDelegate pointerUp;
    /// All touches of this frame have been handed out.
    Event<> inputHandled;
    /// Rules that let a finger pass through a thing to the next one behind it.
    Interogation<IInput*, Vector2> shouldIgnoreIInput;

    /// A finger that is down, with the one target that it belongs to.
    struct Pointer {
        int32_t id;
        Ref<IInput> target;  // empty on the background
        int64_t frame;       // in which it came down
    };
    const std::vector<Pointer>& GetInputData() const { return _inputData; }
    int GetInputsCount() const { return static_cast<int>(_inputData.size()); }
    /// The targets of all fingers, without the empty ones.
    std::vector<IInput*> GetInputs() const;
    /// The main camera of the scene in which the game runs.
    Camera* GetInputCamera();

    // Taking fingers away from their targets. The targets are told at the end of the frame.

    void DropAllInputs();
    void DropInput(const IInput* input);
    void DropInput(int32_t pointerID);

    /// Hands a finger from one target to another. False when no finger holds the first one.
    bool SwitchInput(IInput* oldInput, IInput* input, Vector2 worldPosition);
    /// Makes a finger belong to a target as if it had come down on it. A finger that came down in this frame keeps the
    /// target that it has.
    void AddExplicitInput(IInput* input, Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex);
    /// Switches all fingers on or off.
    void ToggleInputs(bool active, bool drop = true);

    /// The touchable thing in front at this place, or none.
    IInput* GetObjectAtPosition(Vector2 position) const;
    /// Whether a finger at this place of the screen touches a button or the like.
    bool IsPointerOverUIObject(Vector2 mousePosition) const;

    // The steps of a frame. `localPosition` is in pixels of the screen.

    void HandlePointerDown(Vector2 worldPosition, Vector2 localPosition, int32_t pointerID, int32_t pointerIndex);
    void HandlePointerHold(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex, bool isStationary = false);
    void HandlePointerUp(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex);
    /// Follows the mouse in place of the fingers, for tools.
    void PointerInput();

    int32_t GetOrder() const override { return ManagerOrder::INPUT_MANAGER; }
    void HandleUpdate(ManagerRunner& runner) override;
    void HandleLateUpdate(ManagerRunner& runner) override;
    void HandleReloadGame() override;

private:
    Pointer* Find(int32_t pointerID);
    /// Adds the finger, unless it is there already.
    void Register(int32_t pointerID, IInput* target);
    /// Ends what is left of an earlier finger whose identity is used again.
    void CloseEarlier(int32_t pointerID);

    std::vector<Pointer> _inputData;
    std::vector<int32_t> _removeList;  // fingers to be taken away at the end of the frame
    Ref<Camera> _inputCamera;
    bool _disabledInputs = false;
};

}  // namespace Framework::Core::Managers
