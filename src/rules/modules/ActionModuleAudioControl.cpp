/*
 * Plays and stops one sound through a controller that is allocated at first need and then kept.
 * `Execute` and `Revert` choose between `Play` and `Stop`, which `inversed` swaps, and call the
 * base for the events only if that worked. The end is told by `ExecuteToEnd`, which listens to the
 * controller.
 */
#include "rules/modules/ActionModuleAudioControl.h"

#include "engine/tween/TweenTrack.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"

namespace Framework::ActionModules {

bool ActionModuleAudioControl::Init(Transform* target) {
    // The fields and the target count only when the controller is allocated. While it lives,
    // another target or a new value in `clip` doesn't reach it.
    if (_controller) return true;
    if (auto* sounds = FindManager<SoundManager>()) {
        // One from the pool would be handed to others too, who would then stop this sound and change it.
        _controller = sounds->Allocate(clip.Get(), true, is3D, consistentPlay ? nullptr : target);
        if (_controller) {
            _controller->SetVolume(volume);
            _controller->SetLoop(loop);
        }
    }
    if (!_controller)
        Debug::LogError("You're trying to access an AudioController on a ActionModuleAudio before initialization.",
                        debugGO.Get());
    return static_cast<bool>(_controller);
}

void ActionModuleAudioControl::Execute(Transform* target, const ActionBasicProperty& property) {
    // Without sound the module stays at rest and tells nothing.
    if (!(inversed ? Stop(target) : Play(target))) return;
    ActionModule::Execute(target, property);
}

void ActionModuleAudioControl::ExecuteToEnd(const Object& owner, Transform* target, std::function<void()> ended) {
    Execute(target);
    if (!_controller) return;
    // Takes away the handler of an earlier call, or one sound would tell this owner twice.
    _controller->OnSoundEnd.RemoveOwner(&owner);
    _controller->OnSoundEnd.Add(&owner, [this, &owner, ended = std::move(ended)](AudioController* controller) {
        if (loop) return;  // it only begins anew
        // Gone before the owner is told, so that an `ExecuteToEnd` called from `ended` keeps its
        // new handler.
        controller->OnSoundEnd.RemoveOwner(&owner);
        ExecuteEnd();
        ended();
    });
}

void ActionModuleAudioControl::Revert(Transform* target, const ActionBasicProperty& property) {
    if (!(inversed ? Play(target) : Stop(target))) return;
    ActionModule::Revert(target, property);
}

bool ActionModuleAudioControl::Play(Transform* target) {
    if (!Init(target)) return false;
    // `delay` counts only without a fade, and `fadeDuration` only for coming up.
    if (fade)
        _controller->FadeIn(fadeDuration);
    else
        _controller->Play(delay);
    return true;
}

bool ActionModuleAudioControl::Stop(Transform* target) {
    // Where nothing has sounded yet, nothing has to be found to stop it.
    if (!_controller && FindManager<SoundManager>()) return true;
    if (!Init(target)) return false;
    if (fade)
        _controller->FadeOut(1);
    else
        _controller->Stop();
    return true;
}

void ActionModuleAudioControl::SetAudioClip(Transform* target, AudioClip* newClip) {
    if (!Init(target)) return;
    // Changes the source alone; `clip` keeps its value.
    if (AudioSource* source = _controller->GetSource()) source->SetClip(newClip);
}

void ActionModuleAudioControl::SetVolume(Transform* target, float newVolume, float duration) {
    if (!Init(target)) return;
    // The field takes the new volume at once, while the controller gets there over the duration.
    // One allocated later starts with it.
    volume = newVolume;
    TweenValue(*_controller, &AudioController::GetVolume, &AudioController::SetVolume, newVolume, duration);
}

}  // namespace Framework::ActionModules
