#include "testtools/OutfitsTestModule.h"

#include "characters/BabyOutfit.h"
#include "engine/core/World.h"

namespace Framework::FrameworkTests {

void OutfitsTestModule::HandleStart(ManagerRunner& runner) {
    auto* rooms = runner.GetManager<RoomManager>();
    _roomLoaded = rooms->OnRoomLoaded.Add([this](Room* room) { RoomLoaded(room); });
    _beforeSave = rooms->OnRoomBeforeSave.Add([this](Room*) { BeforeSave(); });
}

void OutfitsTestModule::RoomLoaded(Room* room) {
    if (const Scene scene = room->GetSaveScene(); scene.IsLoaded()) {
        for (auto& outfits : _outfits) outfits.clear();
        _babyOutfits.clear();
        FindOutfits(scene);
        FindOutfits(World::Get().scenes.GetActive());
    }
    FillLayers();
}

void OutfitsTestModule::FindOutfits(Scene scene) {
    for (auto* outfit : SceneManager::FindAllIn<Custom::Outfit>(scene, Include::Inactive)) {
        const int cover =
            (outfit->isShirt ? Shirt : 0) + (outfit->isJacket ? Jacket : 0) + (outfit->isPants ? Pants : 0);
        auto& list = Cast<Custom::BabyOutfit>(outfit) ? _babyOutfits : _outfits[cover];
        list.emplace_back(&outfit->GetGameObject());
    }
}

void OutfitsTestModule::FillLayers() {
    static constexpr int kLayers[nrOfCategories][3] = {{Jacket, Shirt, Pants},
                                                       {Jacket, Shirt + Pants, Nothing},
                                                       {Shirt + Jacket, Pants, Nothing},
                                                       {Shirt + Jacket + Pants, Nothing, Nothing}};
    const auto& layers = kLayers[_currentCategoryIndex];
    const auto fill = [&](WearableChoice& choice, int cover) {
        choice.Fill(cover == Nothing ? std::vector<Ref<GameObject>>() : _outfits[cover]);
    };
    fill(topDraggables, layers[0]);
    fill(middleDraggables, layers[1]);
    fill(bottomDraggables, layers[2]);
}

void OutfitsTestModule::ChangeToNextCategory() {
    _currentCategoryIndex = (_currentCategoryIndex + 1) % nrOfCategories;
    FillLayers();
}

void OutfitsTestModule::ChangeToBabyCategory() {
    topDraggables.Fill(_babyOutfits);
    middleDraggables.Fill({});
    bottomDraggables.Fill({});
}

void OutfitsTestModule::BeforeSave() {
    for (WearableChoice* choice : {&topDraggables, &middleDraggables, &bottomDraggables}) choice->DestroyCopy();
}

}  // namespace Framework::FrameworkTests
