#include "serializer/providers/AtlassBuilder.h"

#include <set>

#include "engine/core/Log.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/gpu/Batcher.h"
#include "engine/reflection/References.h"

namespace FastSerializer {
namespace {

constexpr char AtlasTextureName[] = "RuntimeGeneratedAtlass";

/// Draws the whole texture over an area of the current target, colours and opacity unchanged.
void DrawTexture(Texture2D& texture, const Rect& area, Vector2Int targetSize) {
    static Shader* const shader = Shader::Find("Hidden/AtlasShader");
    static Batcher batcher;
    batcher.Begin(Projection::Flat({0, 0, static_cast<float>(targetSize.x), static_cast<float>(targetSize.y)}, -1, 1));
    const Color32 white{255, 255, 255, 255};
    for (const Shader::Pass& pass : shader->GetPasses()) {
        QuadVertex* corner = batcher.Add({texture.Prepare(), pass.program, pass.blend}, 1);
        corner[0] = {area.Min(), {0, 0}, white};
        corner[1] = {{area.Max().x, area.y}, {1, 0}, white};
        corner[2] = {area.Max(), {1, 1}, white};
        corner[3] = {{area.x, area.Max().y}, {0, 1}, white};
    }
    batcher.End();
}

/// Until they are destroyed.
std::vector<Ref<Texture2D>>& GetFinishedPages() {
    static std::vector<Ref<Texture2D>> pages;
    return pages;
}

}  // namespace

RuntimeAtlass::RuntimeAtlass(int width, int height)
    : _atlasTexture(Texture2D::Create({width, height})),
      _renderTexture(RenderTarget::Create({width, height}, AtlasTextureName)),
      _packer(width, height) {
    _atlasTexture->SetName(AtlasTextureName);
    if (const auto drawing = _renderTexture->Use()) DrawingInto::Clear(Color::clear);
}

Sprite* RuntimeAtlass::TryAddToAtlass(Texture2D& texture, const std::string& name, Vector2 pivot, float pixelsPerUnit,
                                      const SpriteBorder& border) {
    const int width = texture.GetWidth(), height = texture.GetHeight();
    const RectInt place =
        _packer.Insert(width + DoublePadding, height + DoublePadding, FreeRectChoiceHeuristic::RectBestAreaFit,
                       GuillotineSplitHeuristic::SplitMinimizeArea);
    if (place.height == 0) return nullptr;
    const Rect area{static_cast<float>(place.x + Padding), static_cast<float>(place.y + Padding),
                    static_cast<float>(width), static_cast<float>(height)};
    if (const auto drawing = _renderTexture->Use()) DrawTexture(texture, area, _renderTexture->GetSize());
    Sprite* sprite = Sprite::Create(_atlasTexture, area, pivot, pixelsPerUnit, border);
    if (sprite) sprite->SetName(name);
    return sprite;
}

void RuntimeAtlass::Apply() {
    _atlasTexture->TakeOver(*_renderTexture);
    Object::DestroyNow(_renderTexture);
    _renderTexture = nullptr;
    GetFinishedPages().emplace_back(_atlasTexture);
}

Sprite* AtlassBuilder::CreateSprite(Texture2D& texture, const std::string& name, Vector2 pivot, float pixelsPerUnit,
                                    const SpriteBorder& border) {
    // The size comes from a file: one that no page can take must not ask for ever more pages.
    if (texture.GetWidth() + RuntimeAtlass::DoublePadding > _width ||
        texture.GetHeight() + RuntimeAtlass::DoublePadding > _height)
        return nullptr;
    for (size_t i = 0;; ++i) {
        if (i == _atlasses.size()) _atlasses.push_back(std::make_unique<RuntimeAtlass>(_width, _height));
        if (Sprite* sprite = _atlasses[i]->TryAddToAtlass(texture, name, pivot, pixelsPerUnit, border)) return sprite;
    }
}

void AtlassBuilder::Complete() {
    for (const auto& page : _atlasses) page->Apply();
    _atlasses.clear();
}

void AtlassBuilder::DestroyUnused() {
    std::vector<Ref<Texture2D>>& pages = GetFinishedPages();
    if (pages.empty()) return;
    // What a thing doesn't show now, such as an open door or closed eyes, it may show later.
    std::set<const Texture*> used;
    References references(TypeOf<Sprite>());
    for (Object* object : Object::FindEverywhere<Object>())
        references.ForEach(object->GetType(), object, [&](Object& target) {
            if (const auto* sprite = Cast<Sprite>(&target)) used.insert(sprite->GetTexture());
        });
    std::erase_if(pages, [&](const Ref<Texture2D>& page) {
        if (used.contains(page.Get())) return false;
        for (Sprite* sprite : Object::FindEverywhere<Sprite>())
            if (sprite->GetTexture() == page.Get()) Object::DestroyNow(sprite);
        Object::DestroyNow(page.Get());
        return true;
    });
}

}  // namespace FastSerializer
