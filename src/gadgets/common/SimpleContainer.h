#pragma once

#include "engine/Marks.h"
#include "engine/core/Event.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// An amount between two bounds that can fill up, or drain, by itself: a battery, a water tank. Its owner keeps it as a
/// field and calls `Update` each frame.
struct RECORD SimpleContainer {
    Event<> OnFull, OnEmpty;
    float minimum = 0, maximum = 0, current = 0;
    /// Added every so many seconds.
    float refillAmount = 0, refillPeriod = 0;
    /// So close to a bound it counts as reached.
    UNSAVED float damp = 0.01f;

    SimpleContainer() = default;
    /// Takes over what is stored. Who listens stays.
    SimpleContainer& operator=(const SimpleContainer& other);

    void SetCurrent(float amount);
    float GetPercent() const;
    bool IsEmpty() const { return current < minimum + damp; }
    bool IsFull() const { return current > maximum - damp; }
    void Update();

private:
    float _lastRefill = -1;  // below 0 until the first update
};

}  // namespace Framework::Custom
