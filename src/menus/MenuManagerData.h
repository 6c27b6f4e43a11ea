#pragma once

#include "menus/ContextMenu.h"
#include "menus/GiftMenuBase.h"

namespace Framework::Custom {

class MenuMain;

/// The pictures and sounds of all menus. There is one, the data asset of the class's own name.
class MenuManagerData : public DataAsset {
public:
    // The fan in the corner: its own button, then those in it.
    Ref<Sprite> mainMenuSprite;
    Ref<Sprite> charMaleAdult, charFemaleAdult, charMaleTeen, charFemaleTeen, charMaleChild, charFemaleChild, charBaby;
    Ref<Sprite> charFav, backSprite, hubSprite, giftSprite;
    /// Night can be had by day, and day at night.
    Ref<Sprite> darkSprite, lightSprite;
    /// Sunny, rain, snow.
    std::vector<Ref<Sprite>> weatherSprites;
    Ref<Sprite> phoneSystemSprite, phoneSystemNotificationSprite;
    Ref<AudioClip> mainMenuOpen, mainMenuClose, mainMenuClick;

    /// The gift book, and what shows off its new things: templates.
    Ref<GiftMenuBase> giftMenu;
    Ref<GameObject> giftShow;

    /// Beside each person in the drawer.
    Ref<Sprite> favOnSprite, favOffSprite;

    // The moods and clothes around a person: pictures for him and for her.
    Ref<AudioClip> characterMenuOpen, characterMenuClick;
    Ref<Sprite> laughSpriteM, smileSpriteM, normalSpriteM, wonderSpriteM, angrySpriteM, crySpriteM;
    Ref<Sprite> laughSpriteF, smileSpriteF, normalSpriteF, wonderSpriteF, angrySpriteF, crySpriteF;
    Ref<Sprite> babySprite, shirtSprite, jacketSprite, pantsSprite;

    void SetupMainMenu(MenuMain& menuMain) const;
    /// Puts a new gift book below the "Gift Menu Holder" of the menu's canvas. None (logged) where one of them is
    /// missing.
    GiftMenuBase* SetupGiftMenu(MenuMain& menuMain) const;

    /// None where content lacks it.
    static MenuManagerData* GetInstance();

    /// Dresses the fan on one of the person's children and answers it: six moods, then the buttons that take off a
    /// baby's clothes, a shirt, a jacket and trousers. None where there is no fan.
    ContextMenu* SetupCharacterContextMenu(Component& character) const;
};

}  // namespace Framework::Custom
