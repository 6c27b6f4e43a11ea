/*
 * Finds curve channels by type with a linear search, or by index, and overwrites their values in
 * place. This works while disabled too, as nothing here asks IsEnabled.
 */
#include "rules/actions/ActionTransformCurves.h"

#include "framework/core/Debug.h"

namespace Framework::Actions {

ActionModuleTransformCurves::Module* ActionTransformCurves::GetModule(AnimationType type) {
    for (auto& module : curves.modules)
        if (module.type == type) return &module;
    return nullptr;
}

void ActionTransformCurves::SetValue(AnimationType type, Vector2 value) {
    if (auto* module = GetModule(type)) module->value = value;
}

void ActionTransformCurves::SetValue(AnimationType type, float value) {
    // A single number goes to x; y keeps its old value.
    if (auto* module = GetModule(type)) module->value.x = value;
}

void ActionTransformCurves::SetValueForModule(int32_t index, Vector2 value) {
    if (index < 0) return;
    // With 2 channels, index 2 already warns, while a negative one is dropped silently.
    if (index >= static_cast<int32_t>(curves.modules.size()))
        return Debug::LogWarning(
            GetType().name + " You're trying to set a value to a module with an index higher than max on ", this);
    curves.modules[index].value = value;
}

}  // namespace Framework::Actions
