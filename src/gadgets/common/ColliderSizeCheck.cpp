/*
 * Reads one axis of a collider's bounds, turns it into full or half size, and then applies the
 * chosen operation; a missing collider or a zero divisor gives a warning and 0.
 */
#include "gadgets/common/ColliderSizeCheck.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

float ColliderSizeCheck::Measure(float Vector3::*axis) const {
    if (!colliderToCheck) {
        Debug::LogWarning("Collider has not been assigned", this);
        return 0;
    }
    const float size = colliderToCheck->GetBounds().extents.*axis * (checkType == CheckType::Size ? 2.f : 1.f);
    // Shared by Divide and Mod, which have no usable result for 0. Size 3 with value 2 gives 1.5
    // and 1.
    const auto divide = [&](const char* what, float result) {
        if (valueForOperation != 0) return result;
        Debug::LogWarning(GetType().fullName + what + " by zero, result will be zero!", this);
        return 0.f;
    };
    switch (operation) {
        case MathOperation::Add:
            return size + valueForOperation;
        case MathOperation::Substract:
            return size - valueForOperation;
        case MathOperation::Multiply:
            return size * valueForOperation;
        case MathOperation::Divide:
            return divide(" Division", size / valueForOperation);
        case MathOperation::Mod:
            return divide(" Mod", std::fmod(size, valueForOperation));
        default:
            return size;
    }
}

}  // namespace Framework::Custom
