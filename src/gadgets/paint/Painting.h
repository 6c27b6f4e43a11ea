#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "framework/Namespaces.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

// What canvas and graffiti wall have in common: a picture that tools change pixel by pixel.

/// Gives the renderer a picture of its own in one colour, 100 pixels a unit, lit like the object that it is on. Rooms
/// don't save it.
Texture2D* ShowNewPicture(SpriteRenderer& renderer, Vector2Int size, Vector2 pivot, Color ground);
/// Ends such a picture with the gadget that it belongs to.
void DestroyPicture(SpriteRenderer* renderer, Texture2D* picture);

/// The pixel at a point, which is counted from the lower left corner of the area that the picture covers. On its right
/// and upper edge that is one behind the last.
Vector2Int FindPixel(const Texture2D& picture, Vector2 point, Vector2 area);
inline bool HasPixel(const Texture2D& picture, int x, int y) {
    return x >= 0 && y >= 0 && x < picture.GetWidth() && y < picture.GetHeight();
}
/// Brings a pixel nearer to a colour, all the way with a share of 1.
void BlendPixel(Texture2D& picture, int x, int y, Color color, float share);

/// Tools are known by a part of their name, in small letters.
bool IsTool(const Draggable* thing, std::string_view name);

}  // namespace Framework::Custom
