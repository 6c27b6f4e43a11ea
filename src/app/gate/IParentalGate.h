#pragma once

#include "engine/audio/AudioMixerGroup.h"
#include "engine/core/Task.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A puzzle that young children can't solve, on a template of its own.
class IParentalGate {
public:
    virtual ~IParentalGate() = default;
    /// Whether a grown-up has passed. Ends as cancelled with the token, and when the gate's object goes.
    virtual Task<bool> ShowAsync(CancellationToken token) = 0;
};

/// A gate whose sounds the app may lead to a group of its own.
class ICustomAudioMixer {
public:
    virtual ~ICustomAudioMixer() = default;
    virtual void SetCustomAudioMixerGroup(AudioMixerGroup* mixerGroup) = 0;
};

}  // namespace Framework::Custom
