/*
 * Stores the given speed in the module, then reverts; disabled, it changes neither.
 */
#include "rules/actions/ActionTransformShake.h"

namespace Framework::Actions {

void ActionTransformShake::Revert(float revertSpeed) {
    if (!IsEnabled()) return;
    m_shake.revertSpeed = revertSpeed;
    Revert();
}

}  // namespace Framework::Actions
