#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// A drum to beat with a finger. Every fourth beat is worth an answer: a lamp that blinks, a bear that dances.
class ToyDrum : public Behaviour {
public:
    // Public fields are set in scenes and saved with the room.
    Ref<AudioClip> sound;
    Ref<Transform> look;  // gives way under the finger
    int beatsToAnswer = 4;
    FrameworkEvent answered;  // scenes wire it to operations such as this one:

    WIRED void Beat();

    void OnStart() override;

private:
    void Touched(DownInputData data);

    SAVED int _beats = 0;  // since the last answer: it goes on counting in a room that is entered again
};

}  // namespace Framework::Custom
