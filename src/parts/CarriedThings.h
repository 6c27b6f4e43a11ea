#pragma once

#include "engine/core/GameObject.h"
#include "engine/physics/Collision2D.h"
#include "framework/Namespaces.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// The things that stand on an object or sit in its sockets. What those carry themselves is theirs.
std::vector<Draggable*> GetCarriedThings(const GameObject& carrier);

/// They leave it and fall. To be called before something breaks or vanishes: the child's apple must not go with it.
void LetGoOfCarriedThings(const GameObject& carrier);
/// One that is carried leaves what carries it, and falls.
void LetFall(Draggable& thing);

/// Whether it is in a socket or in a pile.
bool IsHeld(const GameObject& object);

/// The thing that has landed, or none where it is something else.
Draggable* GetLandedThing(const Collision2D& collision);

}  // namespace Framework::Custom
