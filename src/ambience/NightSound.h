#pragma once

#include "engine/audio/AudioSource.h"
#include "lighting/FlatLightBase.h"

namespace Framework::Custom {

/// Lets the sound on its object be heard at some times only: rain, wind, crickets at night, and the music of a room. It
/// comes softly, and goes on as if it had never stopped: next door the same tune is not at its beginning again.
class NightSound : public FlatLightBase {
public:
    /// How loud it is in sunny weather, in rain and in snow.
    Vector3 day, night{1, 1, 1};
    /// Is silent while somebody plays music: a record, the jukebox.
    bool makesWay = false;

    /// Whether somebody plays music now, other than that of the room itself.
    static bool IsMusicPlayed();

    void OnLightChange(Color light) override;
    void OnUpdate() override;

private:
    float _share = 0;     // of its volume, at this time of the day
    float _presence = 0;  // 0 to 1: it comes and makes way softly
};

}  // namespace Framework::Custom
