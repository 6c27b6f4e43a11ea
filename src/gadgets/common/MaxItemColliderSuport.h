#pragma once

#include "engine/Marks.h"
#include "engine/core/Component.h"
#include "engine/physics/Collision2D.h"
#include "touch/InputData.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Holds only so many things: the next one that lands slips down and falls on. A place is free again when a child takes
/// a thing away.
class MaxItemColliderSuport : public Behaviour {
public:
    int32_t maxDraggable = 3;
    std::vector<Ref<Draggable>> draggables;

    WIRED void Drop(Draggable* draggable);
    void OnCollisionEnter(const Collision2D& collision) override;

private:
    void HandleMoved(DragInputData data);
};

}  // namespace Framework::Custom
