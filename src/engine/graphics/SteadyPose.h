#pragma once

#include "engine/graphics/Pose.h"

namespace Engine {

/// Keeps a part in its place while the rest bends: a shadow on the ground, a menu whose buttons are to be hit.
class SteadyPose : public Pose {
protected:
    bool Move(float) override { return false; }
    bool FollowsOthers() const override { return false; }
};

}  // namespace Engine
