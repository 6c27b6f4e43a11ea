#pragma once

#include "framework/sound/AudioController.h"
#include "rules/modules/ActionModule.h"

namespace Framework::ActionModules {

/// Plays a sound, and stops it on the way back. It only ends with the sound when its owner asks for it.
class RECORD ActionModuleAudioControl : public ActionModule {
public:
    Ref<AudioClip> clip;
    float volume = 1;
    bool loop = false;
    /// Kept for content: what the module plays with is always its own.
    bool lockController = false;
    /// Sounds from where the target is...
    bool is3D = true;
    /// Stops on the way forward and plays on the way back.
    bool inversed = false;
    /// Comes up little by little, and dies away within a second.
    bool fade = false;
    float fadeDuration = 0;
    float delay = 0;
    /// ...unless it doesn't follow it.
    bool consistentPlay = false;

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property = {}) override;
    void Revert(Transform* target, const ActionBasicProperty& property = {}) override;

    /// Ends when the sound does, and tells the owner. One that is repeated never does.
    void ExecuteToEnd(const Object& owner, Transform* target, std::function<void()> ended);
    /// Finds what it plays with. False, and an error, where the game has no sound.
    bool Init(Transform* target);
    /// The sound that comes next.
    void SetAudioClip(Transform* target, AudioClip* newClip);
    void SetVolume(Transform* target, float newVolume, float duration);
    /// None before the first call.
    AudioController* GetAudioController() const { return _controller.Get(); }

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleAudioControl>().fullName; }

private:
    // False where the game has no sound.
    bool Play(Transform* target);
    bool Stop(Transform* target);

    Ref<AudioController> _controller;
};

}  // namespace Framework::ActionModules
