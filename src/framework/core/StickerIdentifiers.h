#pragma once

#include "engine/core/DataAsset.h"
#include "engine/core/Ref.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// How rare a sticker is.
class StickerRarity {
public:
    enum RarityType : int32_t { NONE = 0, COMMON = 1, RARE = 2, ULTRA_RARE = 3 };
};

/// A sticker of the album.
class StickerIdentifier : public DataAsset {
public:
    bool isSticked = false;
};

/// All stickers, and the same grouped by rarity.
class IdentifiersHolder : public DataAsset {
public:
    struct RECORD RaritySortedIdentifiers {
        StickerRarity::RarityType Rarity = StickerRarity::NONE;
        std::vector<Ref<StickerIdentifier>> identifiers;
    };
    std::vector<Ref<StickerIdentifier>> identifiers;
    std::vector<RaritySortedIdentifiers> SortedIdentifiers;

    /// None where there is no group of that rarity.
    const std::vector<Ref<StickerIdentifier>>* GetIdentifierByRarity(StickerRarity::RarityType rarity) const {
        for (const RaritySortedIdentifiers& group : SortedIdentifiers)
            if (group.Rarity == rarity) return &group.identifiers;
        return nullptr;
    }
};

}  // namespace Framework::Core
