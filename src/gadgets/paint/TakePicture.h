#pragma once

#include "engine/graphics/Sprite.h"
#include "framework/Namespaces.h"

namespace Engine {
class GameObject;
}

namespace Framework::Custom {

/// Photographs are called so, and a blank one that is not can be used.
inline constexpr std::string_view kCapturedImage = "capturedImage";

/// A photograph of a place in the room. It covers `size` hundredths of a unit, with so many pixels for each of them as the
/// quality says, and shows the way up to `halfHeight` above and below the place. The target stands before the camera for
/// that moment, if it is to be seen. None (logged) where it can't be taken.
Sprite* TakePicture(GameObject& target, Vector2 place, Vector2Int size, int quality, float halfHeight);

}  // namespace Framework::Custom
