#include "menus/MenuManagerData.h"

#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/ui/Canvas.h"
#include "framework/core/Debug.h"
#include "menus/MenuMain.h"
#include "touch/sockets/ItemTraits.h"

namespace Framework::Custom {

constexpr int kFirstClothesButton = 6, kButtonsOfPeople = 10;

MenuManagerData* MenuManagerData::GetInstance() { return Resources::Get().Load<MenuManagerData>("MenuManagerData"); }

void MenuManagerData::SetupMainMenu(MenuMain& menuMain) const {
    const Transform& own = menuMain.GetTransform();
    if (auto* image = own.GetChild(own.GetChildCount() - 1)->GetComponent<Image>()) image->sprite = mainMenuSprite;
    if (auto* fan = menuMain.GetComponent<ContextMenu>()) {
        fan->openClip = mainMenuOpen;
        fan->closeClip = mainMenuClose;
        fan->clickClip = mainMenuClick;
    }
    const std::array sprites = {charMaleAdult,
                                charFemaleAdult,
                                charMaleTeen,
                                charFemaleTeen,
                                charMaleChild,
                                charFemaleChild,
                                charBaby,
                                charFav,
                                backSprite,
                                hubSprite,
                                giftSprite,
                                darkSprite,
                                weatherSprites.empty() ? Ref<Sprite>() : weatherSprites.front(),
                                phoneSystemSprite};
    for (size_t i = 0; i < sprites.size(); ++i) {
        const auto item = static_cast<MenuMain::Item>(i);
        if (sprites[i])
            menuMain.SetPicture(item, sprites[i].Get());
        else
            menuMain.RemoveItem(item);
    }
}

GiftMenuBase* MenuManagerData::SetupGiftMenu(MenuMain& menuMain) const {
    if (!giftMenu) {
        Debug::LogWarning("No GiftMenu found for this game group!");
        return nullptr;
    }
    const Canvas* canvas = Canvas::FindAbove(menuMain);
    Transform* holder = canvas ? canvas->GetTransform().FindChild("Gift Menu Holder") : nullptr;
    if (!holder) {
        Debug::LogWarning("Couldn't find parent folder for GiftMenu!");
        return nullptr;
    }
    while (holder->GetChildCount()) Object::DestroyNow(&holder->GetChild(0)->GetGameObject());
    GiftMenuBase& book = Copy(*giftMenu, *holder);
    book.Init(menuMain, giftShow.Get());
    return &book;
}

ContextMenu* MenuManagerData::SetupCharacterContextMenu(Component& character) const {
    ContextMenu* menu = nullptr;
    for (const Transform* child : character.GetTransform().GetChildren())
        if ((menu = child->GetComponent<ContextMenu>())) break;
    if (!menu) return nullptr;
    if (menu->modules.size() != kButtonsOfPeople) {
        Debug::LogWarning("Emotions ContextMenu not found or with incorrect number of modules on Character " +
                          character.GetName() + "!");
        return menu;
    }
    menu->openClip = characterMenuOpen;
    menu->clickClip = characterMenuClick;

    const auto* person = character.GetComponent<ICharacter>();
    const bool isFemale = person && person->GetGender() == CharacterGender::Female;
    const bool isBaby = person && person->GetAge() == CharacterAge::Baby;
    const std::array<Ref<Sprite>, kButtonsOfPeople> sprites = {isFemale ? laughSpriteF : laughSpriteM,
                                                               isFemale ? smileSpriteF : smileSpriteM,
                                                               isFemale ? normalSpriteF : normalSpriteM,
                                                               isFemale ? wonderSpriteF : wonderSpriteM,
                                                               isFemale ? angrySpriteF : angrySpriteM,
                                                               isFemale ? crySpriteF : crySpriteM,
                                                               babySprite,
                                                               shirtSprite,
                                                               jacketSprite,
                                                               pantsSprite};
    for (int i = 0; i < kButtonsOfPeople; ++i) {
        ContextMenuModule& module = menu->modules[i];
        if (!module.interactionBase) continue;
        if (auto* renderer = module.interactionBase->GetComponent<SpriteRenderer>()) renderer->SetSprite(sprites[i]);
        if (i >= kFirstClothesButton) module.enabled = module.active = isBaby == (i == kFirstClothesButton);
    }
    return menu;
}

}  // namespace Framework::Custom
