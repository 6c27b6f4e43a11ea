#include "ambience/music/Lightswitch.h"

#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionGameObjectActivator.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "rules/actions/ActionSpriteSwap.h"
#include "rules/animators/ActionBaseAnimator.h"

namespace Framework::Custom {

using namespace Actions;

template <class Action>
static std::vector<ActionBase*> FindLightActions(const GameObject& lamp) {
    const auto found = lamp.GetComponentsInChildren<Action>();
    return {found.begin(), found.end()};
}

static std::vector<ActionBase*> FindLightActions(const GameObject& lamp, Lightswitch::LightType type) {
    switch (type) {
        case Lightswitch::LightType::Animator:
            return FindLightActions<ActionBaseAnimator>(lamp);
        case Lightswitch::LightType::GameObjectSwap:
            return FindLightActions<ActionGameObjectSwap>(lamp);
        case Lightswitch::LightType::SpriteSwap:
            return FindLightActions<ActionSpriteSwap>(lamp);
        case Lightswitch::LightType::GameObjectActivator:
            return FindLightActions<ActionGameObjectActivator>(lamp);
    }
    return {};
}

void Lightswitch::OnStart() {
    ManagerRunner* runner = ManagerRunner::FindManagerRunner();
    if (!runner) Debug::LogError("MannagerRunner not found on lighswitch " + GetName(), this);
    SetIinitialStates();
    if (auto* manager = runner ? runner->GetManager<RoomManager>() : nullptr)
        manager->OnRoomBeforeSave.Add(this, &Lightswitch::BeforeSave);
    else
        Debug::LogError("RoomManager not found on lighswitch " + GetName(), this);
}

void Lightswitch::SetIinitialStates() {
    elements.clear();
    for (size_t number = 0; number < lights.size(); ++number) {
        LightElement& light = lights[number];
        const GameObject* lamp = light.lights ? light.lights->crossSceneReference.GetGameObject() : nullptr;
        if (!lamp) {
            Debug::LogError("ERROR the " + std::to_string(number) + "nd light reference is null", this);
            continue;
        }
        const std::vector<ActionBase*> actions = FindLightActions(*lamp, light.lightType);
        // What was kept of other actions says nothing about these.
        if (light.isOn.size() != actions.size()) light.isOn.assign(actions.size(), false);
        for (size_t row = 0; row < actions.size(); ++row) {
            elements.push_back({actions[row], static_cast<int>(number), static_cast<int>(row)});
            firstLights ? SetSingleLight(elements.back(), isOn) : GetSingleLight(elements.back());
        }
    }
}

void Lightswitch::BeforeSave(Room*) {
    firstLights = false;
    for (const LightActionElement& element : elements)
        if (element.obj) FlagOf(element) = element.obj->IsOn();
}

Flag& Lightswitch::FlagOf(const LightActionElement& element) {
    auto& flags = lights[element.elemid].isOn;
    if (static_cast<int>(flags.size()) <= element.rowId) flags.resize(element.rowId + 1, false);
    return flags[element.rowId];
}

// Switching -----------------------------------------------------------------------------------------------------------

void Lightswitch::SwitchLights() {
    isOn = !isOn;
    SetLights();
    (isOn ? turnedOn : turnedOff).Invoke();
    (isOn ? OnTurnedOn : OnTurnedOff)();
}

void Lightswitch::TurnOn() {
    isOn = true;
    SetLights();
}

void Lightswitch::TurnOff() {
    isOn = false;
    SetLights();
}

void Lightswitch::SetLights(bool on) {
    for (const LightActionElement& element : elements) SetSingleLight(element, on);
}

void Lightswitch::SetSingleLight(const LightActionElement& element, bool setOn) {
    const LightElement& light = lights[element.elemid];
    FlagOf(element) = setOn != light.isOnByDefault;
    if (element.obj)
        SetSingleLight(*element.obj, light.lightType, setOn, light.isOnByDefault, light.dispatchAnimatorEvents);
}

void Lightswitch::GetSingleLight(const LightActionElement& element) {
    const LightElement& light = lights[element.elemid];
    if (element.obj)
        SetSingleLight(*element.obj, light.lightType, FlagOf(element), false, light.dispatchAnimatorEvents);
}

void Lightswitch::SetSingleLight(ActionBase& action, LightType type, bool setOn, bool onDefault, bool sendEvents) {
    auto* animator = type == LightType::Animator ? Cast<ActionBaseAnimator>(&action) : nullptr;
    if (animator) animator->dispatchEvents = sendEvents;
    setOn == onDefault ? action.Revert() : action.Execute();
    if (animator) animator->dispatchEvents = true;
}

}  // namespace Framework::Custom
