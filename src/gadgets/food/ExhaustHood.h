#pragma once

#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionParticleSystemControl.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Draws the steam away from the stove. Each tap makes it stronger, with one light more, until the next one ends it.
class ExhaustHood : public Behaviour {
public:
    // The two looks of its switch.
    Ref<GameObject> onButton, offButton;
    /// One for each speed, the lowest first.
    std::vector<Ref<GameObject>> powerIndicators;
    /// The speed that the next tap brings.
    int32_t index = 0;
    /// It has reached the last one.
    bool isOn = false;
    /// Of its particles at the lowest speed, and how much longer they live with each further one.
    float defaultLifeTime = 0;
    float addLifeTime = 0.2f;
    Ref<Actions::ActionAudioControl> fanLoop;
    Ref<Actions::ActionAudioControl> fanSwitch;
    float defaultVolume = 0;
    float addVolume = 0.25f;

    void OnStart() override;

private:
    void OnTap(UpInputData);
    void SwitchOff();
    void SpeedUp();
    void SetButton(bool isRunning);
    ParticleSystem* FindParticles() const;

    Ref<Actions::ActionParticleSystemControl> _psController;
};

}  // namespace Framework::Custom
