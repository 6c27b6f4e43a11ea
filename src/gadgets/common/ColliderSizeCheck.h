/*
 * Offers a collider's width or height as a number or as text, with all four getters going through
 * Measure, so settings and fallbacks are the same for each.
 */
#pragma once

#include "engine/Marks.h"
#include "engine/core/Component.h"
#include "engine/core/Text.h"
#include "engine/physics/Collider2D.h"

namespace Framework::Custom {

/// Tells how large a collider is, if wanted combined with a number.
class ColliderSizeCheck : public Behaviour {
public:
    // Extents is half of Size, measured from the middle.
    enum class CheckType { Size = 0, Extents = 1 };
    enum class MathOperation { None = 0, Add = 1, Substract = 2, Multiply = 3, Divide = 4, Mod = 5 };

    Ref<Collider2D> colliderToCheck;
    CheckType checkType = CheckType::Size;
    MathOperation operation = MathOperation::None;
    // The right-hand operand: size 3 and value 2 give 1 for Substract. Ignored with None.
    float valueForOperation = 0;

    WIRED void SetCollider(Collider2D* collider) { colliderToCheck = collider; }
    WIRED float GetXBounds() { return Measure(&Vector3::x); }
    WIRED float GetYBounds() { return Measure(&Vector3::y); }
    WIRED std::string GetXBoundsString() { return Engine::ToText(GetXBounds()); }
    WIRED std::string GetYBoundsString() { return Engine::ToText(GetYBounds()); }

private:
    float Measure(float Vector3::*axis) const;
};

}  // namespace Framework::Custom
