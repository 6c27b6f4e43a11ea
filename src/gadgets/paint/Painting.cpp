/*
 * Makes, changes and destroys the pictures that tools paint on. The caller of ShowNewPicture keeps
 * the texture that it gets and hands it to DestroyPicture in the end. In between, FindPixel turns
 * a point into a pixel and BlendPixel colours it.
 */
#include "gadgets/paint/Painting.h"

#include "engine/core/Text.h"
#include "lighting/FlatLightReceiver.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

Texture2D* ShowNewPicture(SpriteRenderer& renderer, Vector2Int size, Vector2 pivot, Color ground) {
    auto* light = renderer.GetComponent<FlatLightReceiver>();
    if (light && !light->IsControllingRenderer(&renderer)) light->AddTarget(&renderer, Color::white);
    Texture2D* picture = Texture2D::Create(size);
    if (!picture) return nullptr;
    picture->hideFlags = HideFlags::DontSave;
    picture->Fill(ground);
    picture->Apply();
    Sprite* sprite = Sprite::Create(picture, pivot);
    sprite->hideFlags = HideFlags::DontSave;
    renderer.SetSprite(sprite);
    return picture;
}

void DestroyPicture(SpriteRenderer* renderer, Texture2D* picture) {
    if (!picture) return;
    Sprite* sprite = renderer ? renderer->GetSprite().Get() : nullptr;
    // If the renderer shows another picture by now, its sprite stays.
    if (sprite && sprite->GetTexture() == picture) Object::DestroyNow(sprite);
    Object::DestroyNow(picture);
}

Vector2Int FindPixel(const Texture2D& picture, Vector2 point, Vector2 area) {
    const auto find = [](float along, float length, int pixels) {
        // A point 1 unit along an area of 4 units is pixel 100 of 400. Points outside count as on
        // the nearest edge.
        return static_cast<int>((length > 0 ? std::clamp(along / length, 0.f, 1.f) : 0) * pixels);
    };
    return {find(point.x, area.x, picture.GetWidth()), find(point.y, area.y, picture.GetHeight())};
}

void BlendPixel(Texture2D& picture, int x, int y, Color color, float share) {
    share = std::clamp(share, 0.f, 1.f);
    const Color current = picture.GetPixel(x, y);
    // Wiping an opaque pixel with a clear colour at half share leaves its colour at opacity 0.5.
    // At full share it becomes exactly the given colour, which IsErased needs for its comparison.
    const float kept = current.a * (1 - share), added = color.a * share, opacity = kept + added;
    // What is clear has no colour of its own: edges would get dark.
    const Color mixed = opacity > 0 ? current * (kept / opacity) + color * (added / opacity) : color;
    picture.SetPixel(x, y, mixed.WithAlpha(opacity));
}

bool IsTool(const Draggable* thing, std::string_view name) {
    return thing && ToLower(thing->GetName()).find(name) != std::string::npos;
}

}  // namespace Framework::Custom
