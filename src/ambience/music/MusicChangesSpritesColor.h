#pragma once

#include "ambience/music/LoudnessAudioControlBase.h"
#include "engine/graphics/SpriteRenderer.h"

namespace Framework::Custom {

/// Colours a row of lights by how loud its music is: one colour for each band, and another one for those in between.
///
/// It writes the colours of the pictures themselves, so nothing else may light them.
class MusicChangesSpritesColor final : public LoudnessAudioControlBase {
public:
    /// So many lights between two that take the colour of the band.
    int32_t renderersToSkip = 0;
    /// How much further on in the palette those in between find theirs.
    int32_t skippedRenderersColorOffset = 0;
    std::vector<Ref<SpriteRenderer>> lightSpritesArray;
    /// One for each band. A shorter one begins again.
    std::vector<Color> colorsArray;
    Color silentSoundColor;

protected:
    void LoudnessSorted(int index) override;
    void LoudnessIsZero() override;
};

}  // namespace Framework::Custom
