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

void HelicopterStickers::SetPositions() {
    const auto take = [](const Ref<SpriteRenderer>& renderer, Vector2& place) {
        if (renderer) place = renderer->GetTransform().GetLocalPosition();
    };
    take(body, bodyPosition);
    take(backDoorClosed, backDoorClosedPosition);
    take(backDoorOpen, backDoorOpenPosition);
    take(frontDoorClosed, frontDoorClosedPosition);
    take(frontDoorOpen, frontDoorOpenPosition);
}

}  // namespace Framework::Custom
