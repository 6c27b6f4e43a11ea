#pragma once

#include "engine/core/GameObject.h"
#include "engine/graphics/Texture2D.h"
#include "framework/Namespaces.h"

namespace Framework::Extensions {

/// Takes photographs of single objects: a character for a menu, a toy in front of a camera.
class GameObjectCapture {
public:
    /// Where the camera stands, for those who set it.
    Vector2 cameraPosition;

    // With `autoResize` the object fills the picture. Else it stands at the offset from the middle, and `size` is half
    // the height that the picture shows. None (logged) where a picture of that size can't be made.

    /// On a clear background.
    Texture2D* Capture(int width, int height, GameObject& gameObject, bool autoResize = true, float size = 4,
                       float offsetX = 0, float offsetY = 0);
    /// From a place in the room: what stands around there is in the picture too.
    Texture2D* Capture(int width, int height, GameObject& gameObject, Vector2 position, bool autoResize = true,
                       float size = 4, float offsetX = 0, float offsetY = 0);
    Texture2D* Capture(int width, int height, GameObject& gameObject, Color bgColor, bool autoResize = true,
                       float size = 4, float offsetX = 0, float offsetY = 0, bool setCameraPosition = false);

    /// The area around all sprites of the object, from its lower left corner. All 0 where nothing is seen.
    static Rect CalculateSpritesView(const GameObject& gameObject);
};

}  // namespace Framework::Extensions
