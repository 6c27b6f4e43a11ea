#include "characters/CharacterHair.h"

#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

static float GetLuma(Color color) {
    const Color clamped = color.Clamped();
    return 0.299f * clamped.r + 0.587f * clamped.g + 0.114f * clamped.b;
}

static void Paint(const Ref<SpriteRenderer>& renderer, Color color) {
    if (renderer) SetDayColor(*renderer, color);
}
static void SwitchPiece(const Ref<SpriteRenderer>& renderer, bool shown) {
    if (renderer) renderer->GetGameObject().SetActive(shown);
}

void CharacterHair::OnStart() {
    if (front && std::exchange(firstStart, false)) {
        originalHairColor = color;
        ResetColor();
    }
    const std::pair<const Ref<SpriteRenderer>&, int> pieces[] = {{front, SORTING_FRONT},
                                                                 {back, SORTING_BACK},
                                                                 {shine, SORTING_SHINE},
                                                                 {facialHair, SORTING_FACIAL},
                                                                 {facialShine, SORTING_FACIAL_SHINE}};
    for (const auto& [renderer, order] : pieces)
        if (renderer) renderer->SetSortingOrder(order);
}

void CharacterHair::ResetColor() {
    SetColor(originalHairColor, 1);
    // What hangs behind lies in the shadow of the head, however dark the hair is.
    const Color shadow(0.8f, 0.76f, 0.81f, 1);
    Paint(back, color * shadow);
    for (const OtherRenderer& other : otherRenderers)
        if (other.colorMode == ColorMode::Dark) Paint(other.renderer, color * shadow);
}

void CharacterHair::SetColor(Color newColor, float) {
    color = newColor;
    HueSaturationValue shade = ToHueSaturationValue(color);
    shade.value += contrast;
    Color light = ToColor(shade);
    shade.value -= contrast + contrast * 1.5f;
    const Color dark = ToColor(shade);
    // On dark hair the shine would hardly be seen.
    const float gain = GetLuma(light) - GetLuma(color);
    if (gain < 0.2f) {
        const float more = 4 * (0.2f - gain) * (0.2f - gain);
        light = light + Color(more, more, more, more);
    }
    Paint(front, color);
    Paint(facialHair, color);
    Paint(back, dark);
    Paint(shine, light);
    Paint(facialShine, light);
    for (const OtherRenderer& other : otherRenderers)
        Paint(other.renderer, other.colorMode == ColorMode::Normal  ? color
                              : other.colorMode == ColorMode::Light ? light
                              : other.colorMode == ColorMode::Dark  ? dark
                                                                    : Color());
}

void CharacterHair::TakeOver(const CharacterHair& style) {
    normalSprite = style.normalSprite;
    safeSprite = style.safeSprite;
    front = style.front;
    back = style.back;
    shine = style.shine;
    otherRenderers = style.otherRenderers;
    color = style.color;
    originalHairColor = style.originalHairColor;
}

void CharacterHair::SetSafeHair(bool safe) {
    if (front) front->SetSprite(safe ? safeSprite : normalSprite);
    SwitchPiece(back, !safe);
    SwitchPiece(shine, !safe);
}

void CharacterHair::SetSafeFacial(bool safe) {
    SwitchPiece(facialHair, !safe);
    SwitchPiece(facialShine, !safe);
}

void CharacterHair::SetSafeHairAndFacial(bool safe) {
    SetSafeHair(safe);
    SetSafeFacial(safe);
}

}  // namespace Framework::Custom
