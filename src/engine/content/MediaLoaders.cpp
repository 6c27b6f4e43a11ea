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

/// A picture as a texture of its own, for those who need all of one.
Object* LoadTexture(const Type&, const std::string& path) {
    const Sprite* sprite = Sprite::Find(ContentFiles::BareName(path));
    const Ref<Texture2D> page = sprite ? Cast<Texture2D>(sprite->GetTexture()) : nullptr;
    if (!page) return nullptr;
    const Rect r = sprite->GetRectangle();
    const RectInt area{static_cast<int>(r.x), static_cast<int>(r.y), static_cast<int>(r.width),
                       static_cast<int>(r.height)};
    Texture2D* texture = Texture2D::Create({area.width, area.height},
                                           [=] { return page ? page->CutOut(area) : std::vector<uint8_t>(); });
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
