#include "gadgets/food/ExhaustHood.h"

#include "engine/core/GameObject.h"
#include "engine/particles/ParticleSystem.h"

namespace Framework::Custom {

void ExhaustHood::OnStart() {
    _psController = GetComponent<Actions::ActionParticleSystemControl>();
    if (auto* click = GetComponent<Clickable>()) click->onPointerTap.Add(this, &ExhaustHood::OnTap);
    if (fanLoop) fanLoop->control.volume = defaultVolume;
}

void ExhaustHood::OnTap(UpInputData) {
    if (fanSwitch) fanSwitch->Execute();
    SetButton(!isOn);
    if (isOn)
        SwitchOff();
    else
        SpeedUp();
}

void ExhaustHood::SetButton(bool isRunning) {
    if (onButton) onButton->SetActive(isRunning);
    if (offButton) offButton->SetActive(!isRunning);
}

ParticleSystem* ExhaustHood::FindParticles() const {
    const Transform* target = _psController ? _psController->target.Get() : nullptr;
    return target ? target->GetComponentInChildren<ParticleSystem>(Include::Inactive) : nullptr;
}

void ExhaustHood::SwitchOff() {
    for (const Ref<GameObject>& light : Live(powerIndicators)) light->SetActive(false);
    index = 0;
    isOn = false;
    if (auto* particles = FindParticles()) particles->startLifetime = defaultLifeTime;
    if (_psController) _psController->Revert();
    if (!fanLoop) return;
    if (auto* fan = fanLoop->control.GetAudioController()) fan->SetVolume(defaultVolume);
    fanLoop->Revert();
}

void ExhaustHood::SpeedUp() {
    const int last = static_cast<int>(powerIndicators.size()) - 1;
    if (index <= last && powerIndicators[index]) powerIndicators[index]->SetActive(true);
    if (index == 0) {
        if (_psController) _psController->Execute();
        if (fanLoop) fanLoop->Execute();
    } else {
        if (auto* particles = FindParticles()) particles->startLifetime = particles->startLifetime.max + addLifeTime;
        auto* fan = fanLoop ? fanLoop->control.GetAudioController() : nullptr;
        if (fan && fanLoop->control.volume + addVolume <= 1) fan->SetVolume(fan->GetVolume() + addVolume);
    }
    if (index < last)
        ++index;
    else
        isOn = true;
}

}  // namespace Framework::Custom
