#pragma once

#include <unordered_map>
#include <vector>

#include "engine/audio/AudioListener.h"
#include "framework/managers/ManagerBase.h"
#include "framework/sound/AudioController.h"

namespace Framework::Core {
class SoundManagerData;
}

namespace Framework::Core::Managers {

/// Plays all sounds of the game. It keeps the objects that play a clip, so a sound that comes often costs no new ones.
/// Most of the town only needs the functions below:
///
///     PlaySoundAt(*this, dropSound);                     // from a thing of the town
///     PlayEverywhere(click);                             // what has no place, such as a menu
///     _hum = ReserveSoundAt(*this, engineSound, true);   // one that is to be stopped again
class SoundManager : public ManagerBase {
public:
    /// What a thing sounds like when it is put down. `Custom` and `None` are for those that carry such a value.
    enum class DefaultDropSounds {
        Default = 0,
        Glass = 10,
        Heavy = 15,
        Wood = 20,
        Clothes = 25,
        Paper = 30,
        Food = 35,
        Plastic = 40,
        Metal = 45,
        LightMetal = 50,
        Ball = 55,
        Custom = 99,
        None = 100
    };
    enum class DefaultConsumeSounds { Default = 0, Bite = 10, Drink = 15, Custom = 99, None = 100 };
    /// The voice of a sleeping character.
    enum class SnoringSoundType {
        AdultMale = 0,
        AdultFemale = 1,
        TeenMale = 2,
        TeenFemale = 3,
        ChildMale = 4,
        ChildFemale = 5,
        Babies = 6
    };

    struct RECORD DropData {
        DefaultDropSounds type = DefaultDropSounds::Default;
        Ref<AudioClip> clip;
        float volume = 1;
    };
    struct RECORD ConsumeData {
        DefaultConsumeSounds type = DefaultConsumeSounds::Default;
        std::vector<Ref<AudioClip>> clips;
        float volume = 1;

        /// Any of them; none where there are none.
        AudioClip* GetClip() const;
    };
    struct RECORD SnoreSoundData {
        SnoringSoundType type = SnoringSoundType::AdultMale;
        Ref<AudioClip> clip;
    };
    struct RECORD FartingSoundData {
        Ref<AudioClip> audioClip;
    };

    Ref<SoundManagerData> soundManagerData;

    /// Plays a clip: with a target from where that stands, with one of the fades over a second and without the delay.
    /// `distance` is how far a positional sound is at its loudest. None without a clip.
    AudioController* Play(AudioClip* clip, float volume = 1, float delay = 0, bool loop = false, bool is3D = false,
                          Transform* target = nullptr, bool fadeIn = false, bool fadeOut = false, float distance = 1);
    // The same with the table's clip for that type, at the table's volume times the given one. Without a volume it is
    // the table's. None (logged) where the table lacks the type.
    AudioController* Play(DefaultConsumeSounds type, float volume = -1, float delay = 0, bool loop = false,
                          bool is3D = false, Transform* target = nullptr, bool fadeIn = false, bool fadeOut = false,
                          float distance = 1);
    AudioController* Play(DefaultDropSounds type, float volume = -1, float delay = 0, bool loop = false,
                          bool is3D = false, Transform* target = nullptr, bool fadeIn = false, bool fadeOut = false,
                          float distance = 1);

    /// For wiring: any object may call it, such as a drum that is tapped.
    WIRED void PlaySound(Ref<AudioClip> clip) { Play(clip.Get()); }

    /// A controller that does not play yet. With `lockController` it belongs to the caller, and is never handed out
    /// again; so does one without a clip.
    AudioController* Allocate(AudioClip* clip, bool lockController, bool is3D, Transform* target = nullptr);
    /// One that is ready as `Play` would start it.
    AudioController* Get(AudioClip* clip, float volume = 1, float delay = 0, bool loop = false, bool is3D = false,
                         Transform* target = nullptr, float distance = 1);
    /// Leaves all controllers of the clip to whoever uses them now.
    void LockAudio(const AudioClip* clip);

    // The tables. None where they lack the type.
    const DropData* GetDropData(DefaultDropSounds type) const;
    const ConsumeData* GetFoodSoundData(DefaultConsumeSounds type) const;
    std::vector<SnoreSoundData> GetSnoreSoundData(SnoringSoundType type) const;
    FartingSoundData GetFartingSoundData() const;

    AudioListener* GetListener();

    int32_t GetOrder() const override { return ManagerOrder::SOUND_MANAGER; }
    void HandleAwake(ManagerRunner& runner) override;
    void HandleStart(ManagerRunner& runner) override;

private:
    AudioController& CreateController(AudioClip* clip);
    /// One of the clip's that is silent at the moment, or a new one.
    AudioController& GetControllerFromDictionary(AudioClip& clip);
    /// Puts it where the target is, if both are active.
    static bool Attach(AudioController& controller, Transform* target);
    static void Prepare(AudioController& controller, float volume, bool loop, bool is3D, Transform* target,
                        float distance);

    Ref<AudioController> _instanceExample;  // all others are its copies
    Ref<AudioListener> _listener;
    std::unordered_map<Ref<AudioClip>, std::vector<Ref<AudioController>>> _controllers;
};

}  // namespace Framework::Core::Managers

namespace Framework::Core {

/// Plays a clip from where the component's object stands, and goes along with it. None where there is no clip, and none
/// without sounds.
AudioController* PlaySoundAt(const Component& from, const Ref<AudioClip>& clip, float volume = 1);
/// The same, but equally loud wherever the view is.
AudioController* PlayEverywhere(const Ref<AudioClip>& clip, float volume = 1);
/// From where the object stands, but silent until somebody plays it, and nobody else gets it.
AudioController* ReserveSoundAt(const Component& from, const Ref<AudioClip>& clip, bool loops = false);

}  // namespace Framework::Core
