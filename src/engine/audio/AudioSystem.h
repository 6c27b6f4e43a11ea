#pragma once

#include <algorithm>
#include <future>
#include <memory>
#include <vector>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"

namespace Engine {

/// Lets the device follow what the sources of the world play. Until a device is open, and without one, all goes on
/// silently.
class AudioSystem : public FrameSystem {
public:
    AudioSystem() : FrameSystem({FramePhase::Draw}) {}

    /// Opens the sound device in the background; what is playing then is heard from there on.
    void OpenSpeakers();
    void SetDevice(std::unique_ptr<AudioDevice> device);
    /// Holds all sounds where they are, while the app is in the background.
    void SetPaused(bool isPaused);
    /// Short sounds go on by themselves to their ends, even where their objects and the listener go: a door falls shut
    /// behind whoever leaves.
    void LetShortSoundsRing();

    /// How loud everything is together, 0 to 1.
    float volume = 1;

    // Called by the components.
    void Begin(AudioSource& source);
    /// What it plays goes on by itself to the end of the clip, as a struck bell does when it is struck again.
    void LetRing(const AudioSource& source);
    /// A pitch by chance, near 1.
    float Vary(const AudioClip& clip);
    void End(const AudioSource& source);
    void AddListener(AudioListener& listener) { _listeners.push_back(&listener); }
    void RemoveListener(AudioListener& listener) { std::erase(_listeners, &listener); }

    /// Whether any source of that kind plays now.
    template <class Condition>
    bool IsAnyPlaying(Condition isMeant) const {
        return std::ranges::any_of(_playing, [&](const Playing& playing) {
            return playing.source && playing.source->IsPlaying() && isMeant(*playing.source);
        });
    }

    void Run(FramePhase phase) override;

private:
    struct Playing {
        Ref<AudioSource> source;
        std::unique_ptr<AudioVoice> voice;  // none while the device or the samples are not ready
        float share;                        // of its volume, when many sounds begin at once
    };
    struct Ending {
        std::unique_ptr<AudioVoice> voice;
        int64_t stopFrame;
        AudioVoice::Mix fading{.volume = 0};
    };

    /// When the device is gone, another one takes its place, or the same one as soon as it is back.
    void FollowDevice();
    void Refresh(Playing& playing);
    static void FadeOn(Ending& ending);
    AudioVoice::Mix Hear(const AudioSource& source, float share = 1) const;
    float ShareOfCrowd();

    std::future<std::unique_ptr<AudioDevice>> _opening;
    std::unique_ptr<AudioDevice> _device;
    double _nextSearch = 0;  // for a device in the place of a lost one
    std::vector<AudioListener*> _listeners;
    std::vector<Playing> _playing;
    std::vector<Ending> _ending;
    bool _isPaused = false;
    bool _isDeviceLost = false;
    Random _random{1};      // of its own: sounds must not change what happens in the town
    float _crowd = 0;       // how many sounds began in these moments...
    double _crowdTime = 0;  // ...up to this one
};

}  // namespace Engine
