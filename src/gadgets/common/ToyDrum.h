#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// A drum to beat with a finger. It knows a rhythm, and who has played it to its end gets an answer: a lamp that blinks,
/// a bear that dances.
class ToyDrum : public Behaviour {
public:
    // Public fields are set in scenes and saved with the room.
    std::vector<Ref<AudioClip>> rhythm;
    Ref<Transform> look;      // gives way under the finger
    FrameworkEvent answered;  // scenes wire it to operations such as this one:

    WIRED void Beat();

    void OnStart() override;

private:
    SAVED int _beats = 0;  // a child that comes back later goes on where it left off
};

}  // namespace Framework::Custom
