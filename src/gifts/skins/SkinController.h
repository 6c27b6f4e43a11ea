#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// The strip in which a child leafs through the looks of a thing and takes one. Behind the last one comes the first.
class SkinController : public Behaviour {
public:
    /// Looks and their pictures, in order.
    using ItemSkins = std::vector<std::pair<Ref<SkinTag>, Ref<Sprite>>>;
    struct RECORD SkinEvent : FrameworkEventOf<SkinTag*> {};

    Ref<Clickable> previousSkinButton, nextSkinButton, applySkinButton;
    /// Below the place that it fills: small pictures are shown as they are, large ones smaller.
    Ref<SpriteRenderer> skinPreviewIcon;
    Event<> OnShowNextSkin, OnShowPreviousSkin;
    Event<SkinTag*> OnSkinSelected;
    FrameworkEvent ShowNextSkin, ShowPreviousSkin;
    SkinEvent SkinSelected;

    /// Begins with the one that the thing has.
    void SetItemSkins(ItemSkins skins, int32_t currentlyActiveSkin = 0);
    void ShowNext();
    void ShowPrevious();
    void Show();

private:
    void ShowPicture(const Ref<Sprite>& picture);
    void Apply();

    ItemSkins _itemSkins;
    int32_t _currentIndex = 0;
};

}  // namespace Framework::Custom
