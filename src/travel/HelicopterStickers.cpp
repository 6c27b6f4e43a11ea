#include "travel/HelicopterStickers.h"

namespace Framework::Custom {

void HelicopterStickers::SetSprites() const {
    const auto show = [](const Ref<SpriteRenderer>& renderer, const Ref<Sprite>& sticker, Vector2 place) {
        if (!renderer) return;
        renderer->SetSprite(sticker);
        renderer->GetTransform().SetLocalPosition(place);
    };
    show(body, bodySticker, bodyPosition);
    show(backDoorClosed, backDoorClosedSticker, backDoorClosedPosition);
    show(backDoorOpen, backDoorOpenSticker, backDoorOpenPosition);
    show(frontDoorClosed, frontDoorClosedSticker, frontDoorClosedPosition);
    show(frontDoorOpen, frontDoorOpenSticker, frontDoorOpenPosition);
}

}  // namespace Framework::Custom
