#pragma once

#include "engine/ui/LayoutGroup.h"
#include "framework/Namespaces.h"

namespace Framework::UI::UIUtils {

// For layouts that hardly ever change: the groups stay switched off and cost nothing, except while one of these runs.

/// Puts all groups at and below a widget in order, those further down first. Each becomes as wide or high as what is in
/// it, with its padding. Such groups don't fit themselves to their children.
void UpdateNestedLayoutOnce(RectTransform& rect, bool width, bool height);
/// The same for a single group.
void UpdateLayoutOnce(LayoutGroup& group, bool width, bool height);

/// Arranges what is below a widget, and makes that as large as its children together and a bonus. Without any it has no
/// size.
void UpdateSize(RectTransform& rect, float bonusWidth, float bonusHeight, bool width, bool height);

}  // namespace Framework::UI::UIUtils
