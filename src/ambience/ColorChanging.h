#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/graphics/SpriteRenderer.h"
#include "framework/sound/AudioController.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Each tap gives its pictures the next colour of a list.
class ColorChanging : public Behaviour {
public:
    /// They all change together.
    std::vector<Ref<SpriteRenderer>> renderers;
    std::vector<Color> colors;
    Ref<AudioClip> tapSound;
    /// The one that is shown. A room that opens anew shows what it was left with, and goes on with the second.
    UNSAVED int32_t currentcolorIndex = 0;

    void OnStart() override;

private:
    void Clickable_onPointerTap(UpInputData data);

    Ref<AudioController> _audioController;
};

}  // namespace Framework::Custom
