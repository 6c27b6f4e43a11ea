/*
 * Runs a wave of white through six rings of pictures, one ring after another. A tap starts a
 * routine, and several waves may be under way at once, counted in `_waves`. They share the colours
 * that were remembered when the first one set out. Coming to rest stops them all and gives the
 * pictures those colours back.
 */
#include "ambience/HalcyraRippleEffect.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

// Speed of each half of a flash: rising takes about 0.1 seconds and fading as long, so a ring
// needs about 0.2 and all six about 1.2.
constexpr float kFlashesPerSecond = 10;

void HalcyraRippleEffect::OnStart() {
    if (auto* clickable = GetComponent<Clickable>()) clickable->onPointerTap.Add(this, &HalcyraRippleEffect::Tapped);
}

void HalcyraRippleEffect::Tapped(UpInputData) {
    // A second wave finds pictures that are half white.
    if (_waves == 0) RememberColors();
    ++_waves;
    StartRoutine(SendWave());
}

void HalcyraRippleEffect::RememberColors() {
    // Only done while no wave runs, since running waves reach into this list by index. A ring
    // without pictures keeps its place and its time in the wave.
    _rings.clear();
    for (const Ring* ring :
         {&middle, &middleOuter1, &middleOuter2, &outterOutside1, &outterOutside2, &outterOutside3}) {
        std::vector<Picture>& pictures = _rings.emplace_back();
        for (const Ref<SpriteRenderer>& renderer : *ring)
            if (auto* tint = renderer ? renderer->GetComponent<Actions::ActionSpriteTint>() : nullptr)
                pictures.push_back({tint, renderer, GetDayColor(*renderer)});
    }
}

Routine HalcyraRippleEffect::SendWave() {
    for (size_t ring = 0; ring < _rings.size(); ++ring) co_await Flash(ring);
    --_waves;
}

Routine HalcyraRippleEffect::Flash(size_t ring) {
    for (const bool isRising : {true, false}) {
        for (float share = 0; share <= 1; share += Time::Delta() * kFlashesPerSecond) {
            Whiten(_rings[ring], isRising ? share : 1 - share);
            co_await NextFrame{};
        }
        // The loop's steps seldom end exactly on 1, so the end value is set by itself; otherwise a
        // trace of white could stay.
        Whiten(_rings[ring], isRising ? 1.f : 0.f);
    }
}

void HalcyraRippleEffect::Whiten(const std::vector<Picture>& ring, float share) {
    for (const Picture& picture : ring) {
        if (!picture.tint) continue;
        picture.tint->SetExecuteColor(Blend(picture.color, Color::white, share));
        picture.tint->Execute();
    }
}

void HalcyraRippleEffect::ComeToRest() {
    // Stopped routines never reach their own `--_waves`, so the count is cleared here.
    if (std::exchange(_waves, 0) == 0) return;
    StopAllRoutines();
    for (const auto& ring : _rings) {
        Whiten(ring, 0);
        // Set directly as well, which also reaches pictures whose tint is gone.
        for (const Picture& picture : ring)
            if (picture.renderer) SetDayColor(*picture.renderer, picture.color);
    }
}

}  // namespace Framework::Custom
