#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/ui/Button.h"
#include "framework/core/Tags.h"

namespace Framework::Custom {

/// One look that things of the town can have.
struct RECORD SkinData {
    Ref<SkinTag> skinTag;
    /// Of the look in panels and parcels.
    Ref<Sprite> previewIcon;
    /// One for each renderer of a thing that has it.
    std::vector<Ref<Sprite>> sprites;
    /// The sibling app that gives it away. Bought ones get the app that sold them.
    std::string gameBundleID;
    /// Where the things stand that take it. Bought ones get the room that the shop names.
    std::string originalRoomName;
};

/// All looks, and the button that shows the brushes.
class SkinsManagerData : public DataAsset {
public:
    Ref<Button> menuButton;  // a template; its first child is the badge
    Ref<Sprite> skinsAreHiddenSprite, skinsAreVisibleSprite;
    Ref<AudioClip> buttonSound;
    Ref<Sprite> notificationSprite;
    std::vector<SkinData> skins;

    // None, or nothing, for what isn't listed. Of several with one tag `GetSkinByTag` and `GetIcon` take the first, the
    // others the last. ------------------------------------------------------------------------------------------------
    SkinTag* GetSkinTagByIndex(int32_t index) const;
    int32_t GetSkinIndex(const SkinTag* tag) const;  // or -1
    Sprite* GetIcon(const SkinTag* tag) const;
    const std::vector<Ref<Sprite>>& GetSprites(const SkinTag* tag) const;
    SkinData* GetSkin(const SkinTag* tag);
    SkinData* GetSkin(const std::string& tagName);
    /// The same by name, and logged where there is none.
    SkinData* GetSkinByTag(const std::string& tagName);
    std::vector<SkinData*> GetSkinDataByGameBundleID(const std::string& bundleId);
};

}  // namespace Framework::Custom
