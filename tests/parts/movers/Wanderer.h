#pragma once

#include <vector>

#include "parts/movers/PathFollow.h"

/// Goes from point to point, the last one first, and counts the legs.
class Wanderer : public Framework::Custom::PathFollow {
public:
    void MovementEnded() override {
        ++arrivals;
        if (next.empty()) return PathFollow::MovementEnded();
        startPoint = GetTransform().GetPosition();
        endPoint = next.back();
        next.pop_back();
        StartMovement();
    }

    UNSAVED std::vector<Vector3> next;
    UNSAVED int arrivals = 0;
};
