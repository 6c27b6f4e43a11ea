#pragma once

#include <vector>

#include "framework/input/InputManager.h"
#include "framework/managers/RoomManagerBase.h"

namespace Framework::Core::Managers {

/// Pans the room after a finger on the background, and lets it run out gently when the finger has left. It follows one
/// finger at a time.
class SlideManager : public ManagerBase {
public:
    // How quickly the room takes up the finger's speed, and how quickly it slows down afterwards, as shares a second.
    float VelocityRise = 8;
    float VelocitySlow = 1.5f;

    /// Collects the fingers that drag the background in this frame.
    void PointerDrag(Vector2 worldPosition, int32_t pointerId, int32_t pointerIndex);
    /// Somebody else moves the view now.
    void Stop() { _velocity = {}; }

    int32_t GetOrder() const override { return ManagerOrder::SLIDE_MANAGER; }
    void HandleAwake(ManagerRunner& runner) override;
    void HandleUpdate(ManagerRunner& runner) override;

private:
    static constexpr float velocityMinLimit = 0.01f;

    struct Drag {
        int32_t pointerId;
        Vector2 position;
    };
    void Coast();
    void Follow();
    /// Moves the room by the velocity. Answers how far it went: it stops at its ends.
    Vector2 MoveCamera();
    void Approach(Vector2 velocity, float rate);

    Ref<InputManager> _inputManager;
    Ref<RoomManagerBase> _roomManager;
    int32_t _lastId = -1;
    Vector2 _lastPosition;  // of the followed finger; (0, 0) for none
    Vector2 _velocity;      // of the camera, in units a frame
    std::vector<Drag> _positions;
};

}  // namespace Framework::Core::Managers
