#pragma once

#include "rooms/RoomManager.h"
#include "testtools/TestModuleBase.h"
#include "testtools/WearableChoice.h"

namespace Framework::FrameworkTests {

/// Finds everything to wear in a room, kind by kind. Of shoes and gloves these are the right ones: the left ones follow.
class WearablesTestModule : public TestModuleBase {
public:
    WearableChoice outfits, babyOutfits, hats, glasses, necklaces, shoes, gloves;

    void HandleStart(ManagerRunner& runner) override;
    /// Hats and the like also come from the scene that stays while rooms change.
    void FindNewWearables(Scene scene);

    static std::vector<Ref<GameObject>> GetWearableAccesoriesBySocketTag(Scene scene, const SocketTag* tag);

private:
    void BeforeSave();

    Subscription _roomLoaded, _beforeSave;
};

}  // namespace Framework::FrameworkTests
