#pragma once

#include "framework/events/FrameworkEvent.h"
#include "rules/ActionBase.h"
#include "rules/conditions/RawConditions.h"

namespace Framework::Core::Rooms {
class Room;
}

namespace Framework::Actions {

/// Reacts differently to different targets: a plate to food, but not to a toy. Each of its modules has conditions; all
/// whose conditions hold tell their events and point another component at what they have found.
class ActionConditions final : public ActionBase {
public:
    // The numbers of all these are stored.
    enum class ModuleType { Execute = 0, Revert = 1, ExecuteAndRevert = 2 };
    /// Who is the source of the conditions. Their target is the action's.
    enum class SourceType { None = 0, Self = 1, General = 2, Custom = 3 };
    /// Kept with the modules for designers; the wiring decides.
    enum class TriggerType {
        None = 0,
        DraggableTap = 1,
        DraggablePointerDown = 2,
        DraggablePointerUp = 3,
        DraggableSocketEnter = 4,
        DraggableSocketExit = 5
    };
    struct RECORD FrameworkTransformDelegate : FrameworkEventOf<Transform*> {};

    struct RECORD Module {
        bool enabled = true;
        ModuleType type = ModuleType::Execute;
        SourceType sourceType = SourceType::None;
        /// They tell the action's target.
        FrameworkTransformDelegate executeEvents, revertEvents;
        /// For `Custom`.
        Ref<GameObject> source;
        RawConditions::Block block;
        /// Gets what the conditions were about as its target: another action, or anything with a field of that name.
        Ref<Component> component;
        std::vector<TriggerType> triggerEvents;
    };

    /// For `General`.
    Ref<GameObject> source;
    /// What the last conditions were about.
    Ref<Transform> result;
    std::vector<Module> modules;

    void Execute() override;
    void Revert() override;
    // The same for another target from now on.
    WIRED void Execute(Component* component);
    WIRED void Revert(Component* component);

    // Modules by their place; one that doesn't exist is ignored.
    WIRED void ModuleSetActive(int32_t index, bool active);
    /// Gets the OPPOSITE.
    WIRED void ModuleToggleActive(int32_t index, bool active);
    /// Switches all others off.
    WIRED void ModuleExclusiveActive(int32_t index);
    /// All get the OPPOSITE.
    WIRED void ModuleSetActiveAll(bool active);

    GameObject* GetSource(const Module& module) const;
    bool CheckModule(const Module& module);
    WIRED void SetComponentTarget(Component* component);
    WIRED void SetNullComponentTarget(Component* component);
    /// Reports a field that doesn't exist or refuses the value.
    void SetComponentFieldValue(Component& component, const std::string& field, const Value& value) const;

    void ForgetTarget(const Transform& forgotten) override;
    void OnStart() override;

private:
    struct Pointed {
        Ref<Component> component;
        Ref<Transform> target;
    };

    void RunModules(ModuleType command);
    /// No target goes into the room's file: what was found in this visit means nothing in the next.
    void BeforeSave(Rooms::Room* room);
    /// The room was only saved and goes on.
    void TakeTargetsBack();

    std::vector<Pointed> _beforeSave;
    Ref<Transform> _resultBeforeSave;
};

}  // namespace Framework::Actions
