#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/math/Rect.h"
#include "serializer/format/OpenTable.h"
#include "serializer/providers/AtlassBuilder.h"
#include "serializer/streams/InstanceProvider.h"

namespace FastSerializer {

/// Sprites: the app's own, or one that was made at run time over a texture in the disk store. While a room loads, small
/// ones of these are drawn into shared atlas pages; the provider remembers what they stand for, so that saving them
/// again writes the same.
class SpriteProvider : public InstanceProvider {
public:
    /// Collects small sprites while a room loads; none at other times.
    AtlassBuilder* Builder = nullptr;

    bool CanProvide(const Type& type) const override { return &type == &TypeOf<Sprite>(); }
    int32_t GetOrder() const override { return 10; }
    bool SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) override;
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;

    /// Forgets what the atlas sprites stand for.
    static void ResetCache();
    /// Drops the entries of sprites that are gone.
    static void CleanUnusedCacheEntries();

private:
    /// The sprite that an atlas sprite stands for.
    struct OriginalData {
        int32_t SpriteInstanceId = 0;
        int32_t TextureIdentifier = 0;
        uint8_t IsBig = 0;
        Engine::Rect Rect;
    };
    struct Saved;

    static IntDictionary<OriginalData>& GetOriginals();
    Object* Rebuild(DeserializationTree& tree, int32_t runtimeIdentifier, const Saved& saved);
};

}  // namespace FastSerializer
