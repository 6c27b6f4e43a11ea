#pragma once

#include "engine/physics/CircleCollider2D.h"
#include "gadgets/food/KitchenFixture.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// The town's own animals and machines of the garden, above the floor at height 1.
class CreaturesFixture : public KitchenFixture {
protected:
    CreaturesFixture() { floor.GetGameObject().SetLayer(Layers::Floor); }

    /// The room is saved and entered again: only what is saved of the gadget is there.
    template <class T>
    T& Reenter(T& gadget) {
        BringEverythingToRest();
        T& again = Copy(gadget, *gadget.GetTransform().GetParent());
        Object::DestroyNow(&gadget.GetGameObject());
        world.StepFrames(2);
        return again;
    }
    /// As a finger does: not while it can't be felt.
    void Tap(Clickable& button, Vector2 place = {}) {
        if (!button.clickableCollider->IsEnabled()) return;
        button.PointerDown(place, 1, 0);
        button.PointerUp(place, 1, 0, false);
        world.Run(0.3f);
    }
    Clickable& ButtonOf(const Component& gadget) {
        return *gadget.GetComponentInChildren<Clickable>(Include::Inactive);
    }
};

}  // namespace Framework::Custom
