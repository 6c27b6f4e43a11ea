#include "parts/Photograph.h"

#include <cstring>
#include <set>

#include "engine/content/ResourcesContainer.h"
#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/graphics/Texture2D.h"
#include "rooms/RoomFiles.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/FileInterfaceExtensions.h"

namespace Framework::Custom {

constexpr std::string_view kStoredPhotograph = "photograph ", kNewPhotograph = "new photograph";

static FastSerializer::RuntimeAssetDatabase* FindPhotographStore() {
    const auto* rooms = FindManager<RoomManager>();
    auto* database = rooms ? rooms->GetAssetDatabase() : nullptr;
    return database && database->IsLocked() ? database : nullptr;
}

/// Any four bytes that look like the number of a photograph count as its name.
static void FreeOldPhotographs() {
    auto* saves = FindManager<SaveManager>();
    auto* database = FindPhotographStore();
    if (!saves || !database) return;
    const std::vector<int32_t> stored = database->FindTextures(kStoredPhotograph);
    std::set<int32_t> old(stored.begin(), stored.end());
    for (const std::string& folder : {saves->GetRoomsPath(), saves->GetSharablesPath()}) {
        if (old.empty()) return;
        // Most bytes need no look into the set.
        const int32_t lowest = *old.begin(), highest = *old.rbegin();
        for (const std::string& path : Rooms::Store().GetFiles(folder, "", SearchOption::AllDirectories)) {
            const std::vector<uint8_t> bytes = FileInterfaceExtensions::ReadAllBytes(Rooms::Store(), path);
            for (size_t i = 0; i + sizeof(int32_t) <= bytes.size(); ++i) {
                int32_t identifier;
                std::memcpy(&identifier, &bytes[i], sizeof(identifier));
                if (identifier >= lowest && identifier <= highest) old.erase(identifier);
            }
        }
    }
    for (const int32_t identifier : old) database->FreeTexture(identifier);
}

void Photograph::FreeOld() { Guarded(nullptr, "Old photographs could not be freed", &FreeOldPhotographs); }

/// Pictures of the town's content stay, those that share their texture with others, and those that a copy still shows.
static void FreePhotograph(Sprite* sprite, const SpriteRenderer* former) {
    if (!sprite || sprite->GetInstanceId() > 0 || !sprite->GetTexture()) return;
    if (sprite->GetRectangle().width != static_cast<float>(sprite->GetTexture()->GetWidth())) return;
    for (const SpriteRenderer* renderer : Object::FindEverywhere<SpriteRenderer>())
        if (renderer != former && renderer->GetSprite() == sprite) return;
    Object::DestroyNow(sprite->GetTexture());
    Object::DestroyNow(sprite);
}

void Photograph::Show(SpriteRenderer& renderer, Sprite& photograph) {
    photograph.GetTexture()->SetName(std::string(kNewPhotograph));
    Sprite* earlier = renderer.GetSprite().Get();
    renderer.SetSprite(&photograph);
    FreePhotograph(earlier, nullptr);
    auto* keeper = renderer.GetComponent<Photograph>();
    if (!keeper) keeper = &renderer.GetGameObject().AddComponent<Photograph>();
    keeper->_shown = &photograph;
}

void Photograph::OnCreate() {
    if (const auto* renderer = GetComponent<SpriteRenderer>()) _shown = renderer->GetSprite();
}

void Photograph::OnDestroy() { FreePhotograph(_shown.Get(), GetComponent<SpriteRenderer>()); }

/// Rooms can only save pictures that the store of assets knows.
void Photograph::ComeToRest() {
    const auto* renderer = GetComponent<SpriteRenderer>();
    const Sprite* sprite = renderer ? renderer->GetSprite().Get() : nullptr;
    Texture* texture = sprite ? sprite->GetTexture() : nullptr;
    auto* database = FindPhotographStore();
    if (!texture || !database || texture->GetName() != kNewPhotograph) return;
    texture->SetName(std::string(kStoredPhotograph) + std::to_string(Device::Get().GetTime().ticks) + " " +
                     std::to_string(texture->GetInstanceId()));
    auto& container = DataAsset::Make<ResourcesContainer>("photographs");
    container.Entries = {{texture, GetInt32Hash(texture->GetName())}};
    Guarded(texture, "A photograph could not be stored", [&] { database->LoadContainerDatas(container); });
    DestroyNow(&container);
}

}  // namespace Framework::Custom
