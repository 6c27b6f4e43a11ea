/*
 * Turns a capture of the scene into a named sprite, or returns null if the capture fails.
 */
#include "gadgets/paint/TakePicture.h"

#include "framework/extensions/GameObjectCapture.h"

namespace Framework::Custom {

constexpr float kPhotographPixelsPerUnit = 100;

Sprite* TakePicture(GameObject& target, Vector2 place, Vector2Int size, int quality, float halfHeight) {
    Texture2D* picture =
        GameObjectCapture().Capture(size.x * quality, size.y * quality, target, place, false, halfHeight);
    // Quality adds pixels, not size: 200 at quality 2 gives 400 pixels at 200 per unit, still 2
    // units.
    Sprite* sprite = picture ? Sprite::Create(picture, {}, kPhotographPixelsPerUnit * quality) : nullptr;
    if (sprite) sprite->SetName(std::string(kCapturedImage));
    return sprite;
}

}  // namespace Framework::Custom
