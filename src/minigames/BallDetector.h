#pragma once

#include "framework/core/ComeToRest.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// The net of a hoop. It catches a ball that falls into it: until the ball has left it below, it hangs before the board
/// and behind the hoop, and no finger takes it.
///
/// Balls have a `DataHolderString` that says "basketball".
class BallDetector : public Behaviour, public IComeToRest {
public:
    /// Where a caught ball is drawn.
    int32_t ballSortingOrder = 24000;

    static bool IsBall(const GameObject& object);

    /// Pushes a ball that has got caught, and lets fingers take it.
    WIRED void ReactivateDraggableIfStuck();

    void OnStart() override;
    void OnTriggerEnter(Collider2D& other) override;
    void OnTriggerExit(Collider2D& other) override;
    void ComeToRest() override;

private:
    void Catch(Draggable& ball);
    void Release();

    Ref<Draggable> _ballDraggable;
    float _supportColliderOffsetOnY = 0;
};

}  // namespace Framework::Custom
