// The link between sprites and the town's baked pictures.
#include <future>

#include "engine/content/BakedContent.h"
#include "engine/core/Log.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture2D.h"

namespace Engine {
namespace {

/// Makes each page and each sprite once, when it is first asked for. A page's pixels are loaded when it is first
/// drawn.
class PictureStore {
public:
    Sprite* Find(std::string_view name) {
        if (!_content) return nullptr;
        const BakedPicture* picture = _content->FindPicture(name);
        if (!picture) return nullptr;
        Ref<Sprite>& sprite = _sprites[picture - _content->Pictures().data()];
        if (!sprite) sprite = Make(*picture);
        return sprite.Get();
    }

private:
    Sprite* Make(const BakedPicture& picture) {
        const Object::StoredContentScope stored;
        const BakedPage& page = _content->Pages()[picture.page];
        // The baker counts from the top, textures from the bottom.
        const RectInt& r = picture.rectangle;
        const Rect area{float(r.x), float(page.height - r.y - r.height), float(r.width), float(r.height)};
        const Vector2 pivot(picture.pivot.x / r.width, 1 - picture.pivot.y / r.height);
        const BakedPicture::Border& border = picture.border;
        Sprite* sprite = Sprite::Create(GetPage(picture.page), area, pivot, picture.pixelsPerUnit,
                                        {border.left, border.bottom, border.right, border.top});
        if (sprite) sprite->SetName(picture.name);
        return sprite;
    }

    Texture2D* GetPage(size_t index) {
        Ref<Texture2D>& texture = _pages[index];
        if (texture) return texture.Get();
        const BakedPage& page = _content->Pages()[index];
        // Unpacking takes longer than all else that a room needs to be seen, so it begins at once, page beside page.
        auto early = std::make_shared<std::future<std::vector<uint8_t>>>();
        if (Display::Get()) *early = std::async(std::launch::async, [this, &page] { return LoadPage(page); });
        texture = Texture2D::Create({page.width, page.height},
                                    [=, this, &page] { return early->valid() ? early->get() : LoadPage(page); });
        if (texture) texture->SetName(page.name);
        return texture.Get();
    }

    std::vector<uint8_t> LoadPage(const BakedPage& page) const {
        const size_t stride = static_cast<size_t>(page.width) * 4;
        std::vector<uint8_t> rows(stride * page.height);
        if (const auto fromTop = _content->LoadPage(page))
            for (int y = 0; y < page.height; ++y)
                std::memcpy(&rows[(page.height - 1 - y) * stride], &fromTop[y * stride], stride);
        return rows;
    }

    std::optional<BakedContent> _content = BakedContent::Open();
    std::vector<Ref<Sprite>> _sprites{_content ? _content->Pictures().size() : 0};
    std::vector<Ref<Texture2D>> _pages{_content ? _content->Pages().size() : 0};
};

}  // namespace

Sprite* Sprite::Find(std::string_view name) {
    static PictureStore& store = *new PictureStore;
    return store.Find(name);
}

}  // namespace Engine
