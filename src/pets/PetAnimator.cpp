/*
 * Finds the Animator on its own object at creation, and logs an error without one.
 */
#include "pets/PetAnimator.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

void PetAnimator::OnCreate() {
    _animator = GetComponent<Animator>();
    if (!_animator) Debug::LogError(GetType().fullName + " Requires an animator component on it!", this);
}

}  // namespace Framework::Custom
