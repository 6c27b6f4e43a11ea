/*
 * Moves a list of pictures to the next colour at each tap and plays a sound. `OnStart` connects
 * the tap, if there is a `Clickable`, and reserves the sound.
 */
#include "ambience/ColorChanging.h"

#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

void ColorChanging::OnStart() {
    if (auto* clickable = GetComponent<Clickable>())
        clickable->onPointerTap.Add(this, &ColorChanging::Clickable_onPointerTap);
    _audioController = ReserveSoundAt(*this, tapSound);
}

void ColorChanging::Clickable_onPointerTap(UpInputData) {
    // An empty list would mean a division by zero. With three colours the index goes 0, 1, 2, 0.
    if (!colors.empty()) {
        currentcolorIndex = (currentcolorIndex + 1) % static_cast<int32_t>(colors.size());
        for (const Ref<SpriteRenderer>& renderer : Live(renderers)) SetDayColor(*renderer, colors[currentcolorIndex]);
    }
    if (_audioController) _audioController->Play();
}

}  // namespace Framework::Custom
