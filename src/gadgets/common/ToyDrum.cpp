#include "gadgets/common/ToyDrum.h"

#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void ToyDrum::OnStart() {
    // Ends by itself with this component.
    if (auto* thing = GetComponent<Draggable>()) thing->onPointerDown.Add(this, &ToyDrum::Beat);
}

void ToyDrum::Beat() {
    if (rhythm.empty()) return;
    const size_t beat = size_t(_beats++) % rhythm.size();
    PlaySoundAt(*this, rhythm[beat]);
    // A room that is left in the middle of it is saved as it looks at rest.
    if (look) PunchScale(*look, {0.1f, -0.14f, 0}, 0.3f, 4, 0.5f);
    if (beat + 1 == rhythm.size()) answered.Invoke();
}

}  // namespace Framework::Custom
