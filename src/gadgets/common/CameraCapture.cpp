#include "gadgets/common/CameraCapture.h"

#include "engine/content/ResourcesContainer.h"
#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "framework/core/Debug.h"
#include "rooms/RoomFiles.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/FileInterfaceExtensions.h"

namespace Framework::Custom {

constexpr std::string_view kPhotograph = "photograph ";

/// The photographs that no room and no parcel names any more give their space back. Any four bytes that look like the
/// number of one count as its name.
static void FreeOldPhotographs() {
    const auto* rooms = FindManager<RoomManager>();
    auto* saves = FindManager<SaveManager>();
    auto* database = rooms ? rooms->GetAssetDatabase() : nullptr;
    if (!saves || !database || !database->IsLocked()) return;
    std::vector<int32_t> old = database->FindTextures(kPhotograph);
    for (const std::string& folder : {saves->GetRoomsPath(), saves->GetSharablesPath()}) {
        if (old.empty()) return;
        for (const std::string& path : Rooms::Store().GetFiles(folder, "", SearchOption::AllDirectories)) {
            const std::vector<uint8_t> bytes = FileInterfaceExtensions::ReadAllBytes(Rooms::Store(), path);
            std::erase_if(old, [&](int32_t identifier) {
                return memmem(bytes.data(), bytes.size(), &identifier, sizeof(identifier)) != nullptr;
            });
        }
    }
    for (const int32_t identifier : old) database->FreeTexture(identifier);
}

void CameraCapture::OnStart() {
    Guarded(this, "Old photographs could not be freed", &FreeOldPhotographs);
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
    texture.SetName(std::string(kPhotograph) + std::to_string(Device::Get().GetTime().ticks) + " " +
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
