#include "serializer/providers/SpriteProvider.h"

#include "engine/graphics/Texture2D.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {
namespace {
/// A texture with a longer side than this is not worth a place on an atlas page.
constexpr int kLongestSmallSide = 512;
}  // namespace

/// What stands in a sprite's record behind the identifier of its texture.
struct SpriteProvider::Saved {
    int32_t textureIdentifier;
    std::string name;
    uint8_t isBig;
    float pixelsPerUnit;
    SpriteBorder border;
    Rect rectangle;
    Vector2 pivot;  // 0 to 1 over the rectangle

    Saved(int32_t textureIdentifier, SerializationReader& reader) : textureIdentifier(textureIdentifier) {
        name = reader.ReadString();
        isBig = reader.ReadByte();
        pixelsPerUnit = reader.ReadFloat();
        const Vector4 b = reader.ReadVector4();
        border = {b.x, b.y, b.z, b.w};
        rectangle = reader.ReadRect();
        pivot = reader.ReadVector2();
    }
};

IntDictionary<SpriteProvider::OriginalData>& SpriteProvider::GetOriginals() {
    static IntDictionary<OriginalData> originals(64);
    return originals;
}

void SpriteProvider::ResetCache() { GetOriginals().Clear(); }

void SpriteProvider::CleanUnusedCacheEntries() {
    GetOriginals().RemoveItems(
        [](int32_t, const OriginalData& data) { return !Object::IsAlive(data.SpriteInstanceId); });
    Engine::Log::Info("New count " + std::to_string(GetOriginals().GetCount()));
}

bool SpriteProvider::SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool) {
    const auto& sprite = static_cast<const Sprite&>(object);
    const Texture* texture = sprite.GetTexture();
    OriginalData data;
    if (const OriginalData* original = GetOriginals().Find(runtimeIdentifier)) {
        data = *original;
    } else if (texture && tree.GetAssetDatabase().TryGetIdentifier(texture->GetInstanceId(), data.TextureIdentifier)) {
        data.IsBig = std::max(texture->GetWidth(), texture->GetHeight()) > kLongestSmallSide;
        data.Rect = sprite.GetRectangle();
    }
    SerializationWriter& writer = tree.writer;
    writer.WriteInt(data.TextureIdentifier);
    if (!data.TextureIdentifier) return false;
    const SpriteBorder& border = sprite.GetBorder();
    writer.WriteString(sprite.GetName());
    writer.WriteByte(data.IsBig);
    writer.WriteFloat(sprite.GetPixelsPerUnit());
    writer.WriteVector4({border.left, border.bottom, border.right, border.top});
    writer.WriteRect(data.Rect);
    writer.WriteVector2(sprite.GetPivot() / data.Rect.Size());
    return false;
}

InstanceProvider::Provided SpriteProvider::GetInstance(DeserializationTree& tree, const Type&,
                                                       int32_t runtimeIdentifier, int32_t) {
    RuntimeAssetDatabase& database = tree.AssetDatabase;
    if (Object* cached = database.GetCachedAsset(runtimeIdentifier)) return {cached};
    const int32_t textureIdentifier = tree.reader.ReadInt();
    Object* sprite =
        textureIdentifier ? Rebuild(tree, runtimeIdentifier, Saved(textureIdentifier, tree.reader)) : nullptr;
    return {sprite ? sprite : Cast<Sprite>(database.GetLocalAsset(runtimeIdentifier))};
}

Object* SpriteProvider::Rebuild(DeserializationTree& tree, int32_t runtimeIdentifier, const Saved& saved) {
    RuntimeAssetDatabase& database = tree.AssetDatabase;
    if (Builder && !saved.isBig) {
        auto* texture = Cast<Texture2D>(database.ReadDiskAsset(saved.textureIdentifier));
        if (!texture) return nullptr;
        Sprite* sprite = Builder->CreateSprite(*texture, saved.name, saved.pivot, saved.pixelsPerUnit, saved.border);
        Object::DestroyNow(texture);
        if (sprite) {
            database.SetCachedAsset(runtimeIdentifier, sprite->GetInstanceId());
            GetOriginals().Set(runtimeIdentifier,
                               {sprite->GetInstanceId(), saved.textureIdentifier, saved.isBig, saved.rectangle});
            return sprite;
        }
    } else if (Object* packaged = database.GetLocalAsset(runtimeIdentifier)) {
        return Cast<Sprite>(packaged);
    }
    auto* texture = Cast<Texture2D>(database.GetCachedDiskAsset(saved.textureIdentifier));
    if (!texture) return nullptr;
    Sprite* sprite = Sprite::Create(texture, saved.rectangle, saved.pivot, saved.pixelsPerUnit, saved.border);
    if (!sprite) return nullptr;
    sprite->SetName(saved.name);
    database.SetCachedAsset(runtimeIdentifier, sprite->GetInstanceId());
    return sprite;
}

}  // namespace FastSerializer
