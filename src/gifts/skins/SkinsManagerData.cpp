#include "gifts/skins/SkinsManagerData.h"

#include <ranges>

#include "framework/core/Debug.h"

namespace Framework::Custom {

SkinTag* SkinsManagerData::GetSkinTagByIndex(int32_t index) const {
    return index >= 0 && index < static_cast<int32_t>(skins.size()) ? skins[index].skinTag.Get() : nullptr;
}

int32_t SkinsManagerData::GetSkinIndex(const SkinTag* tag) const {
    for (int32_t i = static_cast<int32_t>(skins.size()); i-- > 0;)
        if (skins[i].skinTag == tag) return i;
    return -1;
}

Sprite* SkinsManagerData::GetIcon(const SkinTag* tag) const {
    const auto found = std::ranges::find_if(skins, [&](const SkinData& skin) { return skin.skinTag == tag; });
    return found == skins.end() ? nullptr : found->previewIcon.Get();
}

const std::vector<Ref<Sprite>>& SkinsManagerData::GetSprites(const SkinTag* tag) const {
    static const std::vector<Ref<Sprite>> none;
    const int32_t index = GetSkinIndex(tag);
    return index < 0 ? none : skins[index].sprites;
}

SkinData* SkinsManagerData::GetSkin(const SkinTag* tag) {
    const int32_t index = GetSkinIndex(tag);
    return index < 0 ? nullptr : &skins[index];
}

SkinData* SkinsManagerData::GetSkin(const std::string& tagName) {
    for (SkinData& skin : skins | std::views::reverse)
        if (skin.skinTag && skin.skinTag->GetName() == tagName) return &skin;
    return nullptr;
}

SkinData* SkinsManagerData::GetSkinByTag(const std::string& tagName) {
    for (SkinData& skin : skins)
        if (skin.skinTag && skin.skinTag->GetName() == tagName) return &skin;
    Debug::LogWarning("## Could not find tag with " + tagName + " in skin data!", this);
    return nullptr;
}

std::vector<SkinData*> SkinsManagerData::GetSkinDataByGameBundleID(const std::string& bundleId) {
    std::vector<SkinData*> found;
    for (SkinData& skin : skins)
        if (skin.gameBundleID == bundleId) found.push_back(&skin);
    if (found.empty() && !bundleId.empty() && bundleId.find("hearthstead") == std::string::npos)
        Debug::LogWarning("Skin not found in the SkinsManagerData with the game bundle id of <b>" + bundleId + "</b>!",
                          this);
    return found;
}

}  // namespace Framework::Custom
