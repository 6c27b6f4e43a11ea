#include "rules/actions/ActionAudioControl.h"

namespace Framework::Actions {

void ActionAudioControl::OnStart() {
    control.debugGO = &GetGameObject();
    if (IsOn())
        Execute();
    else
        Revert();
}

void ActionAudioControl::Execute() {
    if (!IsEnabled()) return;
    SetOn(true);
    control.Execute(target.Get());
    AudioController* controller = control.GetAudioController();
    if (!controller) return;
    controller->OnSoundEnd.RemoveOwner(this);
    controller->OnSoundEnd.Add(this, &ActionAudioControl::SoundEnded);
}

void ActionAudioControl::Revert() {
    if (!IsEnabled()) return;
    SetOn(false);
    control.Revert(target.Get());
}

void ActionAudioControl::SoundEnded(AudioController* controller) {
    if (control.loop) return;  // it only begins anew
    controller->OnSoundEnd.RemoveOwner(this);
    control.ExecuteEnd();
    SetOn(false);
}

}  // namespace Framework::Actions
