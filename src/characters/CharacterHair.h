#pragma once

#include <vector>

#include "engine/graphics/SpriteRenderer.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Colours all of a person's hair from one colour, with a darker shade behind and a lighter one where it shines. Under a
/// hat the hair lies flat.
class CharacterHair : public Behaviour {
public:
    enum class ColorMode { Normal = 0, Light = 1, Dark = 2 };
    struct RECORD OtherRenderer {
        Ref<SpriteRenderer> renderer;
        ColorMode colorMode = ColorMode::Normal;
    };

    static constexpr float contrast = 0.15f;
    static constexpr int SORTING_FRONT = 200, SORTING_BACK = -200, SORTING_SHINE = 201;
    static constexpr int SORTING_FACIAL = 198, SORTING_FACIAL_SHINE = 199;

    /// The front hair when nothing is on the head, and when something is.
    Ref<Sprite> normalSprite, safeSprite;
    Ref<SpriteRenderer> front, back, shine, facialHair, facialShine;
    /// Plaits, buns and the like.
    std::vector<OtherRenderer> otherRenderers;
    /// Covers the hair: nobody washes or cuts it.
    bool isHeadscarf = false;
    bool firstStart = true;
    /// That of the front; the other pieces take their shades from it.
    Color color;
    /// What it had when the person was new.
    Color originalHairColor;

    /// It takes effect at once, whatever the duration.
    WIRED void SetColor(Color newColor, float duration);
    WIRED void ResetColor();
    Color GetColor() const { return color; }
    /// Its pieces and colours are those of the other one from now on. The beard stays.
    void TakeOver(const CharacterHair& style);

    /// Flat under a hat, and full again without.
    WIRED void SetSafeHair(bool safe);
    WIRED void SetSafeFacial(bool safe);
    WIRED void SetSafeHairAndFacial(bool safe);

    void OnStart() override;
};

}  // namespace Framework::Custom
