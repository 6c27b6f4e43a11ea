#pragma once

#include "engine/core/Ref.h"

namespace Engine {

class Collider2D;
class GameObject;
class Rigidbody2D;

/// What a component hears when solid things meet. It may be kept: what is gone by then reads as none.
struct Collision2D {
    /// The collider that was hit. Its own object may be a part of the thing.
    Ref<Collider2D> collider;
    /// The thing as a whole: the object with the body, or that of the collider where there is none.
    Ref<GameObject> gameObject;
    Ref<Rigidbody2D> body;
};

}  // namespace Engine
