// Pictures, sounds and shaders for the resources store: each kind knows its own by name.
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentFiles.h"
#include "engine/content/Resources.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture2D.h"
#include "engine/text/Font.h"

namespace Engine {
namespace {

template <class T>
Object* FindByName(const Type&, const std::string& path) {
    if constexpr (requires { T::Find(std::string_view()); })
        return T::Find(ContentFiles::BareName(path));
    else
        return nullptr;
}

/// The part of a page that a picture covers.
std::vector<uint8_t> CutOut(Texture2D& page, const Rect& area) {
    const auto width = static_cast<size_t>(area.width), height = static_cast<size_t>(area.height);
    const std::span<const uint8_t> pixels = page.GetRawData();
    std::vector<uint8_t> rows(width * height * 4);
    for (size_t y = 0; y < height && !pixels.empty(); ++y) {
        const size_t start = ((static_cast<size_t>(area.y) + y) * page.GetWidth() + static_cast<size_t>(area.x)) * 4;
        std::memcpy(&rows[y * width * 4], &pixels[start], width * 4);
    }
    page.ReleasePixels();
    return rows;
}

/// A picture as a texture of its own, for those who need all of one.
Object* LoadTexture(const Type&, const std::string& path) {
    const Sprite* sprite = Sprite::Find(ContentFiles::BareName(path));
    const Ref<Texture2D> page = sprite ? Cast<Texture2D>(sprite->GetTexture()) : nullptr;
    if (!page) return nullptr;
    const Rect area = sprite->GetRectangle();
    const Vector2Int size{static_cast<int>(area.width), static_cast<int>(area.height)};
    Texture2D* texture = Texture2D::Create(size, [=] { return page ? CutOut(*page, area) : std::vector<uint8_t>(); });
    if (texture) texture->SetName(std::string(ContentFiles::BareName(path)));
    return texture;
}

}  // namespace

void Resources::SetMediaLoaders() {
    SetLoader(TypeOf<Sprite>(), &FindByName<Sprite>);
    SetLoader(TypeOf<Texture2D>(), &LoadTexture);
    SetLoader(TypeOf<AudioClip>(), &FindByName<AudioClip>);
    SetLoader(TypeOf<Shader>(), &FindByName<Shader>);
    SetLoader(TypeOf<Font>(), &FindByName<Font>);
}

}  // namespace Engine
