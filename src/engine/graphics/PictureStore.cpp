// The link between sprites and the town's baked pictures.
#include <future>
#include <set>

#include "engine/content/BakedContent.h"
#include "engine/core/World.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "engine/graphics/gpu/Gpu.h"

namespace Engine {
namespace {

/// Makes each page and each sprite once, when it is first asked for. A page's pixels are loaded when a camera first sees
/// one of its pictures.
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

    void RestUnused() {
        std::set<const Texture*> used;
        for (const SpriteRenderer* renderer : World::Get().scenes.FindAll<SpriteRenderer>(Include::Inactive))
            if (const Sprite* sprite = renderer->GetSprite().Get()) used.insert(sprite->GetTexture());
        for (size_t i = 0; i < _pages.size(); ++i) {
            Texture2D* page = _pages[i].Get();
            if (!page || page->IsShown() || used.contains(page)) continue;
            _early[i] = {};
            page->Rest();
        }
    }

private:
    /// Who walks through a wide room sees many pages: those seen longest ago make room for new ones. What the last frame
    /// showed is most likely still in view, drawn or not yet: it would have to be loaded again at once.
    void MakeRoom(int quarters) {
        while (Gpu::GetTextureMemory() > (quarters == 2 ? kMostMemory : 2 * kMostMemory)) {
            Texture2D* oldest = nullptr;
            for (const Ref<Texture2D>& page : Live(_pages))
                if (page->IsOnChip() && !page->IsShown() &&
                    (!oldest || page->GetLastShown() < oldest->GetLastShown()))
                    oldest = page.Get();
            if (!oldest || !oldest->Rest()) return;
        }
    }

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
        texture = Texture2D::Create(
            {page.width, page.height}, [this, &page] { return _content->LoadPage(page); },
            Texture2D::Colors::Multiplied);
        if (!texture) return nullptr;
        texture->SetName(page.name);
        Early& early = _early[index];
        auto load = [this, &page](int quarters) { return _content->LoadPage(page, static_cast<PageSize>(quarters)); };
        texture->SetChipLoader({[this, &early, load](int quarters) {
                                    MakeRoom(quarters);
                                    Early begun = std::exchange(early, {});
                                    return begun.pixels.valid() && begun.quarters == quarters ? begun.pixels.get()
                                                                                              : load(quarters);
                                },
                                [&early, load](int quarters) {
                                    if (!early.pixels.valid())
                                        early = {std::async(std::launch::async, load, quarters), quarters};
                                }});
        return texture.Get();
    }

    /// On the graphics chip, for pictures at half their size. A tablet with little memory closes apps that take much more;
    /// larger pictures take up to four times as much, but twice holds what nearly any view shows.
    static constexpr size_t kMostMemory = 36 << 20;

    struct Early {
        std::future<std::vector<uint8_t>> pixels;
        int quarters = 4;
    };

    const std::optional<BakedContent>& _content = BakedContent::GetTown();
    std::vector<Ref<Sprite>> _sprites{_content ? _content->Pictures().size() : 0};
    std::vector<Ref<Texture2D>> _pages{_content ? _content->Pages().size() : 0};
    std::vector<Early> _early{_content ? _content->Pages().size() : 0};  // loaded, but not drawn yet
};

PictureStore& GetStore() {
    static PictureStore& store = *new PictureStore;
    return store;
}

}  // namespace

Sprite* Sprite::Find(std::string_view name) { return GetStore().Find(name); }
void Sprite::RestUnused() { GetStore().RestUnused(); }

}  // namespace Engine
