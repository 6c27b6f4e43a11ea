#include "rules/ActionBase.h"

namespace Framework::Actions {

void ActionBase::OnCreate() {
    if (!target) target = &GetTransform();
}

void ActionBase::ExecuteRevert() {
    if (_isOn)
        Revert();
    else
        Execute();
}

void ActionBase::ForgetTarget(const Transform& forgotten) {
    if (target == &forgotten) target = nullptr;
}

}  // namespace Framework::Actions
