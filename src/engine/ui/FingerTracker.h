#pragma once

#include <vector>

#include "engine/core/GameObject.h"
#include "engine/input/Input.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {

/// Tells widgets what each finger does to them: down, up, click and drag.
class FingerTracker {
public:
    void Follow(const std::vector<Touch>& touches);

private:
    struct Finger {
        PointerEvent event;
        Ref<GameObject> pressed;    // got the down
        Ref<GameObject> clickable;  // gets the click if the finger lifts there
        Ref<GameObject> draggable;
        bool isDragging = false;
    };

    void Press(const Touch& touch);
    void Move(Finger& finger, Vector2 position);
    void Lift(Finger& finger, Vector2 position, bool isCancelled);
    /// The foremost widget there, or none.
    GameObject* FindWidget(Vector2 position);

    std::vector<Finger> _fingers;
};

}  // namespace Engine
