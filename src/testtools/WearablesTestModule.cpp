#include "testtools/WearablesTestModule.h"

#include "characters/BabyOutfit.h"
#include "engine/core/World.h"
#include "framework/core/SocketTagValues.h"
#include "parts/DraggableTwins.h"

namespace Framework::FrameworkTests {
namespace {

template <class T>
std::vector<Ref<GameObject>> GetNewOutfitsFromScene(Scene scene) {
    std::vector<Ref<GameObject>> found;
    for (T* outfit : SceneManager::FindAllIn<T>(scene, Include::Inactive)) found.emplace_back(&outfit->GetGameObject());
    return found;
}

}  // namespace

void WearablesTestModule::HandleStart(ManagerRunner& runner) {
    auto* rooms = runner.GetManager<RoomManager>();
    _roomLoaded = rooms->OnRoomLoaded.Add([this](Room* room) { FindNewWearables(room->GetSaveScene()); });
    _beforeSave = rooms->OnRoomBeforeSave.Add([this](Room*) { BeforeSave(); });
}

void WearablesTestModule::FindNewWearables(Scene scene) {
    if (!scene.IsLoaded()) return;
    outfits.Fill(GetNewOutfitsFromScene<Custom::Outfit>(scene));
    babyOutfits.Fill(GetNewOutfitsFromScene<Custom::BabyOutfit>(scene));
    const auto fill = [&](WearableChoice& choice, const SocketTag* tag) {
        std::vector<Ref<GameObject>> items = GetWearableAccesoriesBySocketTag(scene, tag);
        const auto others = GetWearableAccesoriesBySocketTag(World::Get().scenes.GetActive(), tag);
        items.insert(items.end(), others.begin(), others.end());
        choice.Fill(std::move(items));
    };
    fill(hats, SocketTagValues::CHARACTER_HAT());
    fill(glasses, SocketTagValues::CHARACTER_FACE());
    fill(necklaces, SocketTagValues::CHARACTER_NECK());
    fill(shoes, SocketTagValues::CHARACTER_SHOE_RIGHT());
    fill(gloves, SocketTagValues::CHARACTER_GLOVE_RIGHT());
}

std::vector<Ref<GameObject>> WearablesTestModule::GetWearableAccesoriesBySocketTag(Scene scene, const SocketTag* tag) {
    std::vector<Ref<GameObject>> found;
    for (Draggable* item : SceneManager::FindAllIn<Draggable>(scene, Include::Inactive)) {
        auto* handler = item->GetComponent<SocketHandlerBase>();
        const auto* twins = item->GetComponent<Custom::DraggableTwins>();
        const bool isTwin = twins && twins->original;
        if (handler && handler->HasTag(tag, false) && !isTwin) found.emplace_back(&item->GetGameObject());
    }
    return found;
}

void WearablesTestModule::BeforeSave() {
    for (WearableChoice* choice : {&outfits, &babyOutfits, &hats, &glasses, &necklaces, &shoes, &gloves})
        choice->DestroyCopy();
}

}  // namespace Framework::FrameworkTests
