#pragma once

#include <array>

#include "characters/Outfit.h"
#include "rooms/RoomManager.h"
#include "testtools/TestModuleBase.h"
#include "testtools/WearableChoice.h"

namespace Framework::FrameworkTests {

/// Sorts the clothes of a room by what they cover, and combines them: a jacket, a shirt and trousers, or a jacket and a
/// dress.
class OutfitsTestModule : public TestModuleBase {
public:
    static constexpr int nrOfCategories = 4;

    /// What is worn over, between and under the others, in the category that was chosen.
    WearableChoice topDraggables, middleDraggables, bottomDraggables;

    void HandleStart(ManagerRunner& runner) override;
    void ChangeToNextCategory();
    /// All that babies wear is in the first layer.
    void ChangeToBabyCategory();

private:
    /// What an outfit covers, added up.
    enum Cover { Nothing = 0, Shirt = 1, Jacket = 2, Pants = 4 };

    void RoomLoaded(Room* room);
    void FindOutfits(Scene scene);
    void FillLayers();
    void BeforeSave();

    int _currentCategoryIndex = 0;
    std::array<std::vector<Ref<GameObject>>, 8> _outfits;  // by what they cover
    std::vector<Ref<GameObject>> _babyOutfits;
    Subscription _roomLoaded, _beforeSave;
};

}  // namespace Framework::FrameworkTests
