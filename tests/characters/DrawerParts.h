#pragma once

#include "characters/drawer/IMenuCharacterElementProvider.h"
#include "engine/core/Copy.h"

namespace Framework::Custom {

/// Brings a picture of its own, which is known by its spacing.
class OwnPicture : public Component, public IMenuCharacterElementProvider {
public:
    Ref<GameObject> sample;
    MenuCharacterElement& GetInstance(Transform& elementsParent) override {
        auto& element = *Copy(*sample, elementsParent).GetComponent<MenuCharacterElement>();
        element.Spacing = 77;
        return element;
    }
};

}  // namespace Framework::Custom
