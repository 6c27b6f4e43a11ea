#include "gadgets/common/CameraCapture.h"

#include "engine/content/ResourcesContainer.h"
#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void CameraCapture::OnStart() {
    if (cam)
        captureModule.emplace(cam.Get());
    else
        Debug::LogWarning(GetType().fullName + " no camera defined on " + GetName(), this);
}

/// An earlier photograph goes, unless a copy of the thing still shows it. Pictures of the town's content stay, and
/// those that share their texture with others.
static void FreePhotograph(Sprite* sprite) {
    if (!sprite || sprite->GetInstanceId() > 0 || !sprite->GetTexture()) return;
    if (sprite->GetRectangle().width != static_cast<float>(sprite->GetTexture()->GetWidth())) return;
    for (const SpriteRenderer* renderer : Object::FindEverywhere<SpriteRenderer>())
        if (renderer->GetSprite() == sprite) return;
    Object::DestroyNow(sprite->GetTexture());
    Object::DestroyNow(sprite);
}

/// Rooms can only save pictures that the store of assets knows.
static void StorePhotograph(Texture& texture) {
    const auto* rooms = FindManager<RoomManager>();
    auto* database = rooms ? rooms->GetAssetDatabase() : nullptr;
    if (!database || !database->IsLocked()) return;
    texture.SetName("photograph " + std::to_string(Device::Get().GetTime().ticks) + " " +
                    std::to_string(texture.GetInstanceId()));
    auto& container = DataAsset::Make<ResourcesContainer>("photographs");
    container.Entries = {{&texture, GetInt32Hash(texture.GetName())}};
    Guarded(&texture, "A photograph could not be stored", [&] { database->LoadContainerDatas(container); });
    Object::DestroyNow(&container);
}

void CameraCapture::Capture(Transform* thing, float quality) {
    if (!thing || !captureModule || !cam) return;
    auto* picture = thing->GetComponentInChildren<SpriteRenderer>(Include::Inactive);
    const Sprite* shown = picture ? picture->GetSprite().Get() : nullptr;
    if (!shown) {
        Debug::LogWarning(GetType().fullName + " missing SpriteRenderer on draggable: " + thing->GetName(), this);
        return;
    }
    const Vector2 size = shown->GetSize() * ModuleCameraCapture::DEFAULT_PIXELS_PER_UNIT;
    GameObject& object = thing->GetGameObject();
    const bool wasActive = object.IsActiveSelf();
    object.SetActive(false);
    Sprite* photograph = captureModule->Capture(static_cast<int>(size.x), static_cast<int>(size.y), quality);
    object.SetActive(wasActive);
    if (!photograph) return;
    Sprite* earlier = picture->GetSprite().Get();
    picture->SetSprite(photograph);
    StorePhotograph(*photograph->GetTexture());
    FreePhotograph(earlier);
}

}  // namespace Framework::Custom
