#pragma once

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Plays one of three records for a coin. Two arrows turn the plate with the records; whoever stops the music or turns
/// the plate while it plays needs another coin.
class JukeBox final : public Behaviour, public IComeToRest {
public:
    Ref<Clickable> rightArrow, leftArrow, buttonToggle;
    std::vector<Ref<AudioClip>> audioClips;
    /// Degrees by which the arrows turn the plate.
    float leftRotation = 0, rightRotation = 0;
    Ref<Transform> cdsTransform;
    /// Takes the coin, unless one is paid already.
    Ref<Socket> coinSocket;
    Ref<Actions::ActionAudioControl> actionAudioControl;
    /// The record, from 0 to 2.
    int32_t audioIndex = 0;
    /// A coin is paid.
    bool isCanPlay = false;
    FrameworkEvent isOn, isOff;

    WIRED void StartMusic();
    WIRED void StopMusic();
    /// The coin has gone in.
    WIRED void TransformExecuteEnd();

    void OnStart() override;
    void ComeToRest() override { _turn.Kill(KillMode::Complete); }

private:
    void ButtonToggle(UpInputData);
    void LeftArrowTap(UpInputData) { ChangeRecord(-1, leftRotation); }
    void RightArrowTap(UpInputData) { ChangeRecord(1, rightRotation); }
    void ChangeRecord(int step, float degrees);
    void SetAudioClip();
    void SetCoinSocketOpen(bool open);

    Tween _turn;
};

}  // namespace Framework::Custom
