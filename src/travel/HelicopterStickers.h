#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// One set of stickers for a helicopter: which picture goes where.
struct RECORD HelicopterStickers {
    Ref<SpriteRenderer> body;
    Ref<Sprite> bodySticker;
    Vector2 bodyPosition;
    Ref<SpriteRenderer> backDoorClosed;
    Ref<Sprite> backDoorClosedSticker;
    Vector2 backDoorClosedPosition;
    Ref<SpriteRenderer> backDoorOpen;
    Ref<Sprite> backDoorOpenSticker;
    Vector2 backDoorOpenPosition;
    Ref<SpriteRenderer> frontDoorClosed;
    Ref<Sprite> frontDoorClosedSticker;
    Vector2 frontDoorClosedPosition;
    Ref<SpriteRenderer> frontDoorOpen;
    Ref<Sprite> frontDoorOpenSticker;
    Vector2 frontDoorOpenPosition;

    void SetSprites() const;
    /// Takes over where the pictures are, for those who move them about until they fit.
    void SetPositions();
};

}  // namespace Framework::Custom
