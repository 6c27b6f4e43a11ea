#include "rules/actions/ActionConditions.h"

#include "engine/reflection/Members.h"
#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"
#include "rules/ValueText.h"

namespace Framework::Actions {

void ActionConditions::Execute() {
    RunModules(ModuleType::Execute);
    ActionBase::Execute();
}

void ActionConditions::Revert() {
    RunModules(ModuleType::Revert);
    ActionBase::Revert();
}

void ActionConditions::RunModules(ModuleType command) {
    // Whoever is told may change the list.
    for (size_t i = 0; i < modules.size(); ++i) {
        const Module& module = modules[i];
        if (!module.enabled || (module.type != command && module.type != ModuleType::ExecuteAndRevert)) continue;
        if (!CheckModule(module)) continue;
        const Ref<Component> component = module.component;
        const Ref<Transform> found = result;
        const auto events = command == ModuleType::Execute ? module.executeEvents : module.revertEvents;
        events.Invoke(target.Get());
        result = found;
        SetComponentTarget(component.Get());
    }
}

void ActionConditions::Execute(Component* component) {
    target = component ? &component->GetTransform() : nullptr;
    Execute();
}

void ActionConditions::Revert(Component* component) {
    target = component ? &component->GetTransform() : nullptr;
    Revert();
}

GameObject* ActionConditions::GetSource(const Module& module) const {
    switch (module.sourceType) {
        case SourceType::Self:
            return &GetGameObject();
        case SourceType::General:
            return source.Get();
        case SourceType::Custom:
            return module.source.Get();
        default:
            return nullptr;
    }
}

bool ActionConditions::CheckModule(const Module& module) {
    Transform* found = nullptr;
    const bool holds = module.block.Check(GetSource(module), target ? &target->GetGameObject() : nullptr, found);
    result = found;
    return holds;
}

// Modules ------------------------------------------------------------------------------------------------------------

void ActionConditions::ModuleSetActive(int32_t index, bool active) {
    if (index >= 0 && index < static_cast<int32_t>(modules.size())) modules[index].enabled = active;
}

void ActionConditions::ModuleToggleActive(int32_t index, bool active) { ModuleSetActive(index, !active); }

void ActionConditions::ModuleExclusiveActive(int32_t index) {
    if (index < 0 || index >= static_cast<int32_t>(modules.size())) return;
    for (Module& module : modules) module.enabled = &module == &modules[index];
}

void ActionConditions::ModuleSetActiveAll(bool active) {
    for (Module& module : modules) module.enabled = !active;
}

// Targets of others --------------------------------------------------------------------------------------------------

void ActionConditions::SetComponentTarget(Component* component) {
    if (auto* action = Cast<ActionBase>(component))
        action->target = result;
    else if (component)
        SetComponentFieldValue(*component, "target", result.Get());
}

void ActionConditions::SetNullComponentTarget(Component* component) {
    if (!component) return;
    result = nullptr;
    SetComponentTarget(component);
}

void ActionConditions::SetComponentFieldValue(Component& component, const std::string& field,
                                              const Value& value) const {
    const std::string where = " on <b>" + GetName() + "</b>";
    const Field* found = FindPublicField(component.GetType(), field);
    if (!found)
        Debug::LogError(component.GetType().name + " has no field with the name " + field + where, this);
    else if (!WriteField(*found, component, value))
        Debug::LogError(component.GetType().name + "." + field + "could not be set to " + GetValueText(value) + where,
                        this);
}

void ActionConditions::ForgetTarget(const Transform& forgotten) {
    if (target == &forgotten) result = nullptr;
    ActionBase::ForgetTarget(forgotten);
}

// Saving -------------------------------------------------------------------------------------------------------------

void ActionConditions::OnStart() {
    ActionBase::OnStart();
    auto* rooms = FindManager<RoomManager>();
    if (!rooms) return;
    rooms->OnRoomBeforeSave.Add(this, &ActionConditions::BeforeSave);
    // Comes after a save that leads nowhere: the app was only put aside, or the switch to another room has failed.
    rooms->OnLoadingScreenHide.Add(this, &ActionConditions::TakeTargetsBack);
}

void ActionConditions::BeforeSave(Rooms::Room*) {
    TakeTargetsBack();
    _resultBeforeSave = result;
    _beforeSave.push_back({this, target});
    for (const Module& module : modules) {
        const Component* component = module.component.Get();
        const Field* field = component ? FindPublicField(component->GetType(), "target") : nullptr;
        if (field) _beforeSave.push_back({module.component, ReadField(*field, *component).As<Transform*>()});
        SetNullComponentTarget(module.component.Get());
    }
    target = nullptr;
    result = nullptr;
}

void ActionConditions::TakeTargetsBack() {
    // The first one that was noted is what it was at first.
    for (size_t i = _beforeSave.size(); i-- > 0;) {
        Component* component = _beforeSave[i].component.Get();
        if (auto* action = Cast<ActionBase>(component))
            action->target = _beforeSave[i].target;
        else if (component)
            SetComponentFieldValue(*component, "target", _beforeSave[i].target.Get());
    }
    if (!_beforeSave.empty()) result = _resultBeforeSave;
    _beforeSave.clear();
}

}  // namespace Framework::Actions
