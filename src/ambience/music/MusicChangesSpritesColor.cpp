#include "ambience/music/MusicChangesSpritesColor.h"

namespace Framework::Custom {

void MusicChangesSpritesColor::LoudnessSorted(int index) {
    LoudnessAudioControlBase::LoudnessSorted(index);
    if (colorsArray.empty()) return;
    const size_t colors = colorsArray.size(), period = static_cast<size_t>(std::max(renderersToSkip, 0)) + 1;
    const size_t offset = static_cast<size_t>(std::max(skippedRenderersColorOffset, 0));
    for (size_t i = 0; i < lightSpritesArray.size(); ++i)
        if (lightSpritesArray[i])
            lightSpritesArray[i]->SetColor(colorsArray[(i % period == 0 ? index : index + offset) % colors]);
}

void MusicChangesSpritesColor::LoudnessIsZero() {
    LoudnessAudioControlBase::LoudnessIsZero();
    for (const auto& light : Live(lightSpritesArray)) light->SetColor(silentSoundColor);
}

}  // namespace Framework::Custom
