#pragma once

#include "engine/graphics/Sprite.h"
#include "menus/BaseMenuItem.h"

namespace Framework::Custom {

class MenuManager;

/// The drawer full of people, as the other menus know it. It opens on one of eight categories: seven by gender and age,
/// and the favourites.
class MenuCharacterBase : public BaseMenuItem {
public:
    /// They tell the category.
    Event<int32_t> OnOpened, OnClosed;
    UNSAVED bool isOpen = false;
    /// On the button beside each person.
    Ref<Sprite> favOnSprite, favOffSprite;

    virtual void Init(MenuManager& menuManager) = 0;
    using BaseMenuItem::Show;
    /// Opens it on that category; closes it when it is open there already.
    virtual void Show(int32_t index, bool force) = 0;
    virtual void HideInstant(bool force) = 0;
};

}  // namespace Framework::Custom
