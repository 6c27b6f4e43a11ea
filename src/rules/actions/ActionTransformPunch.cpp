/*
 * Stores the given speed in the module, then reverts; disabled, it changes neither.
 */
#include "rules/actions/ActionTransformPunch.h"

namespace Framework::Actions {

void ActionTransformPunch::Revert(float revertSpeed) {
    if (!IsEnabled()) return;
    m_punch.revertSpeed = revertSpeed;
    Revert();
}

}  // namespace Framework::Actions
