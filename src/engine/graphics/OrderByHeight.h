#pragma once

#include "engine/core/Component.h"

namespace Engine {

/// Gives its object's sorting group a place by where it stands when the room opens: who stands lower is in front.
/// Things inside another group, such as those on a table, keep the order in which they are listed.
class OrderByHeight : public Behaviour {
public:
    /// From 31000 at the lower edge of the room, and below it, down to 0 at a height of 7.68.
    static int GetOrder(float height);

    void OnCreate() override;
};

}  // namespace Engine
