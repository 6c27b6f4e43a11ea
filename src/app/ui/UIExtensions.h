#pragma once

#include "engine/ui/RawImage.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Makes a widget as large as fits into its parent with the proportions of its picture, except for a part of the parent
/// that stays free; without a picture it has no size. The answer is how much larger it is than the space between its
/// anchors.
Vector2 SizeToParent(const RawImage& image, float padding = 0);

/// Whether two widgets cover a common part of the screen. An edge in common is none.
bool WorldSpaceOverlaps(const RectTransform& first, const RectTransform& second);

}  // namespace Framework::UI
