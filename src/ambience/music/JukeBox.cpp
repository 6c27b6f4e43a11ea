#include "ambience/music/JukeBox.h"

#include "engine/physics/BoxCollider2D.h"
#include "engine/tween/TransformTweens.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr int kRecords = 3;

void JukeBox::OnStart() {
    if (buttonToggle) buttonToggle->onPointerTap.Add(this, &JukeBox::ButtonToggle);
    if (leftArrow) leftArrow->onPointerTap.Add(this, &JukeBox::LeftArrowTap);
    if (rightArrow) rightArrow->onPointerTap.Add(this, &JukeBox::RightArrowTap);
    SetAudioClip();
    // A record that was playing when the room was left begins anew.
    if (actionAudioControl && actionAudioControl->IsOn()) StartMusic();
}

void JukeBox::SetAudioClip() {
    if (actionAudioControl && audioIndex >= 0 && audioIndex < static_cast<int>(audioClips.size()))
        actionAudioControl->SetAudioClip(audioClips[audioIndex].Get());
}

void JukeBox::SetCoinSocketOpen(bool open) {
    if (auto* area = coinSocket ? coinSocket->GetComponent<BoxCollider2D>() : nullptr) area->SetEnabled(open);
}

void JukeBox::TransformExecuteEnd() {
    SocketHandlerBase* item = coinSocket && coinSocket->GetCount() > 0 ? coinSocket->ElementAt(0) : nullptr;
    auto* coin = item ? item->GetComponent<Draggable>() : nullptr;
    if (!coin) return;
    coin->DestroyMe(false, false, true);
    SetCoinSocketOpen(false);
    isCanPlay = true;
}

void JukeBox::ButtonToggle(UpInputData) {
    if (!isCanPlay || !actionAudioControl) return;
    actionAudioControl->IsOn() ? StopMusic() : StartMusic();
}

void JukeBox::StartMusic() {
    if (!actionAudioControl) return;
    actionAudioControl->Execute();
    isOn.Invoke();
}

void JukeBox::StopMusic() {
    if (!actionAudioControl || !actionAudioControl->IsOn()) return;
    actionAudioControl->Revert();
    isCanPlay = false;
    SetCoinSocketOpen(true);
    isOff.Invoke();
}

void JukeBox::ChangeRecord(int step, float degrees) {
    StopMusic();
    audioIndex = (audioIndex + step + kRecords) % kRecords;
    if (cdsTransform) {
        // A turn that starts half-way through another one would leave the records askew.
        _turn.Kill(KillMode::Complete);
        _turn = TweenLocalRotation(*cdsTransform, {0, 0, degrees}, 1, TurnMode::AddAboutObject);
    }
    SetAudioClip();
}

}  // namespace Framework::Custom
