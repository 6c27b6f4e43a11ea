#include "gadgets/common/SimpleContainer.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"

namespace Framework::Custom {

SimpleContainer& SimpleContainer::operator=(const SimpleContainer& other) {
    minimum = other.minimum;
    maximum = other.maximum;
    current = other.current;
    refillAmount = other.refillAmount;
    refillPeriod = other.refillPeriod;
    return *this;
}

void SimpleContainer::SetCurrent(float amount) {
    current = std::max(std::min(amount, maximum), minimum);
    if (amount > maximum) OnFull();
    if (amount < minimum) OnEmpty();
}

float SimpleContainer::GetPercent() const {
    return minimum == maximum ? 0 : Clamp01((current - minimum) / (maximum - minimum));
}

void SimpleContainer::Update() {
    if (refillPeriod <= 0 || refillAmount == 0) return;
    if (_lastRefill < 0) _lastRefill = Time::Now();
    if (refillAmount > 0 ? IsFull() : IsEmpty()) {
        _lastRefill = Time::Now();  // it does not catch up on what it spent full
        return;
    }
    if (Time::Now() - _lastRefill < refillPeriod) return;
    _lastRefill += refillPeriod;
    current += refillAmount;
}

}  // namespace Framework::Custom
