#pragma once

#include <vector>

#include "engine/core/GameObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/math/Color.h"
#include "framework/core/Tags.h"

namespace Framework::Custom::CarParts {

// The parts of the garage's cars are known by key tags in a `DataHolderKeyTag`. Each of these also finds what is
// switched off, on the car and below it.

/// The parts with the tag.
std::vector<GameObject*> Find(const GameObject& car, const Ref<KeyTag>& tag);
/// The picture of a fault below the part that has all of them, or none.
GameObject* FindFault(const GameObject* faults, int fault);

/// The car's own flag: hidden faults are not mended.
void HideFaults(const GameObject& car, bool isHidden);

/// Whether tools can paint the parts.
void SetPaintable(const GameObject& car, const Ref<KeyTag>& tag, bool isPaintable);
void Paint(const GameObject& car, const Ref<KeyTag>& tag, Color color);
void SetSprite(const GameObject& car, const Ref<KeyTag>& tag, Sprite* sprite);

}  // namespace Framework::Custom::CarParts
