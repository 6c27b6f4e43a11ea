#include "rules/draggable/DraggableActionAudioControl.h"

namespace Framework::Actions {

void DraggableActionAudioControl::OnStart() {
    control.debugGO = &GetGameObject();
    if (!updateOnStart) return;
    if (isOn)
        Execute();
    else
        Revert();
}

void DraggableActionAudioControl::Execute() {
    if (!IsEnabled()) return;
    isOn = true;
    control.Execute(GetTarget());
    AudioController* controller = control.GetAudioController();
    if (!controller) return;
    controller->OnSoundEnd.RemoveOwner(this);
    controller->OnSoundEnd.Add(this, &DraggableActionAudioControl::SoundEnded);
}

void DraggableActionAudioControl::Revert() {
    if (!IsEnabled()) return;
    isOn = false;
    control.Revert(GetTarget());
}

void DraggableActionAudioControl::SoundEnded(AudioController* controller) {
    if (control.loop) return;  // it only begins anew
    controller->OnSoundEnd.RemoveOwner(this);
    control.ExecuteEnd();
    isOn = false;
}

}  // namespace Framework::Actions
