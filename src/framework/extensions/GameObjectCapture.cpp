#include "framework/extensions/GameObjectCapture.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Pose.h"
#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/Debug.h"

namespace Framework::Extensions {
namespace {

/// Puts an object in front of a camera, so large that it fills the picture.
void FillPicture(Transform& object, Camera& camera) {
    const Rect view = GameObjectCapture::CalculateSpritesView(object.GetGameObject());
    const Vector3 center = camera.GetTransform().GetPosition(), place = object.GetPosition();
    object.SetPosition({place.x + center.x - view.Center().x, place.y + center.y - view.Center().y, place.z});
    if (view.width == 0 || view.height == 0) return;
    camera.orthographicSize = std::max(view.height / 2, view.width / camera.GetAspect() / 2);
}

/// Whoever breathes is bent about the place where it stood in the last frame, which is far away from the camera.
class HeldBreath {
public:
    explicit HeldBreath(const GameObject& object) {
        for (Pose* pose : object.GetComponentsInChildren<Pose>())
            if (pose->IsEnabled()) _poses.push_back(pose);
        for (Pose* pose : _poses) pose->SetEnabled(false);
    }
    ~HeldBreath() {
        for (Pose* pose : _poses) pose->SetEnabled(true);
    }

private:
    std::vector<Pose*> _poses;
};

}  // namespace

Texture2D* GameObjectCapture::Capture(int width, int height, GameObject& gameObject, bool autoResize, float size,
                                      float offsetX, float offsetY) {
    return Capture(width, height, gameObject, Color::clear, autoResize, size, offsetX, offsetY);
}

Texture2D* GameObjectCapture::Capture(int width, int height, GameObject& gameObject, Vector2 position, bool autoResize,
                                      float size, float offsetX, float offsetY) {
    cameraPosition = position;
    return Capture(width, height, gameObject, Color::clear, autoResize, size, offsetX, offsetY, true);
}

Texture2D* GameObjectCapture::Capture(int width, int height, GameObject& gameObject, Color bgColor, bool autoResize,
                                      float size, float offsetX, float offsetY, bool setCameraPosition) {
    const Camera* main = Camera::GetMain();
    RenderTarget* target = main ? RenderTarget::Create({width, height}, "Capture") : nullptr;
    Texture2D* photograph = target ? Texture2D::Create({width, height}) : nullptr;
    if (!photograph) {
        Debug::LogWarningCat("info texture: width: ", width, " height: ", height,
                             main ? " can't be made" : " has no main camera to go by");
        Object::DestroyNow(target);
        return nullptr;
    }

    GameObject& holder = GameObject::Create("CaptureCamera");
    auto& camera = holder.AddComponent<Camera>();
    camera.SetEnabled(false);  // it takes one picture, by hand
    camera.isOrthographic = main->isOrthographic;
    camera.depth = main->depth;
    camera.nearClipPlane = main->nearClipPlane;
    camera.farClipPlane = main->farClipPlane;
    camera.backgroundColor = bgColor;
    camera.target = target;
    // High above the room nothing else gets into the picture.
    Vector3 place = main->GetTransform().GetPosition() + Vector3(0, 1000, 0);
    if (setCameraPosition) place = {cameraPosition.x, cameraPosition.y, -10};
    holder.GetTransform().SetPosition(place);

    Transform& object = gameObject.GetTransform();
    const Vector3 before = object.GetPosition();
    if (autoResize) {
        FillPicture(object, camera);
    } else {
        object.SetPosition(place + Vector3(offsetX, offsetY, 2));
        camera.orthographicSize = size;
    }
    {
        const HeldBreath held(gameObject);
        camera.Render();
    }
    object.SetPosition(before);

    photograph->SetName("photograph of" + gameObject.GetName());
    photograph->Read(*target, {0, 0, width, height});
    photograph->Apply();
    Object::DestroyNow(&holder);
    Object::DestroyNow(target);
    return photograph;
}

Rect GameObjectCapture::CalculateSpritesView(const GameObject& gameObject) {
    std::optional<Bounds> bounds;
    for (SpriteRenderer* renderer : gameObject.GetComponentsInChildren<SpriteRenderer>())
        if (renderer->GetSprite()) bounds = bounds ? bounds->Including(renderer->GetBounds()) : renderer->GetBounds();
    if (!bounds) return {};
    const Vector3 low = bounds->Min(), size = bounds->Size();
    return {low.x, low.y, size.x, size.y};
}

}  // namespace Framework::Extensions
