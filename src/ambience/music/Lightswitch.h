#pragma once

#include "engine/reflection/Flag.h"
#include "framework/events/FrameworkEvent.h"
#include "rooms/Room.h"
#include "rules/ActionBase.h"
#include "rules/events/DynamicGetReference.h"

namespace Framework::Custom {

/// Switches lamps that are made of actions, also such as are on while their action is not. The room comes back with each
/// of them as it was left, whoever has switched it.
class Lightswitch final : public Behaviour {
public:
    /// Which of the actions below a lamp switch it. The numbers are stored.
    enum class LightType { Animator = 0, GameObjectSwap = 1, SpriteSwap = 2, GameObjectActivator = 3 };
    struct RECORD LightElement {
        LightType lightType = LightType::Animator;
        /// An animator tells of what the switch does with it.
        bool dispatchAnimatorEvents = false;
        /// Names the lamp.
        Ref<Actions::DynamicGetReference> lights;
        /// It shines until its actions are executed.
        bool isOnByDefault = false;
        /// Which of its actions stand executed.
        std::vector<Flag> isOn;
    };
    /// One action, with its place in the lists.
    struct LightActionElement {
        Ref<Actions::ActionBase> obj;
        int elemid = 0;
        int rowId = 0;
    };

    std::vector<LightElement> lights;
    bool isOn = false;
    Event<> OnTurnedOn, OnTurnedOff;
    FrameworkEvent turnedOn, turnedOff;
    /// Nobody has been here yet: the lamps follow the switch.
    bool firstLights = true;

    /// The other way.
    WIRED void SwitchLights();
    // Without telling anybody.
    WIRED void TurnOn();
    WIRED void TurnOff();
    WIRED void SetLights() { SetLights(isOn); }
    /// The switch stays as it is.
    WIRED void SetLights(bool on);

    void SetSingleLight(const LightActionElement& element, bool setOn);
    /// As it was left.
    void GetSingleLight(const LightActionElement& element);
    static void SetSingleLight(Actions::ActionBase& action, LightType type, bool setOn, bool onDefault,
                               bool sendEvents);

    void OnStart() override;

private:
    void SetIinitialStates();
    void BeforeSave(Room*);
    /// The flag of that action. The list grows as far as it is needed.
    Flag& FlagOf(const LightActionElement& element);

    std::vector<LightActionElement> elements;
};

}  // namespace Framework::Custom
