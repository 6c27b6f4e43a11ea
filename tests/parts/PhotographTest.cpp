#include "parts/Photograph.h"

#include "content/TownFixture.h"
#include "gadgets/paint/PhotoCamera.h"
#include "touch/Draggable.h"

using namespace Framework::Core;

class PhotographTest : public TownFixture {
protected:
    PhotographTest() : TownFixture("ArtRoom") {}

    /// The child puts it on the floor.
    void TakePhotograph(Vector2 place) {
        world->Run(1);
        auto* camera = Find<Framework::Custom::PhotoCamera>();
        camera->CaptureImage();
        auto* photograph = camera->imagePool->GetChild(0)->GetComponent<Draggable>();
        photograph->PointerDown(photograph->GetTransform().GetPosition(), 7, 0);
        photograph->PointerHold(place, 7, 0);
        world->StepFrames();
        photograph->PointerUp(place, 7, 0, false);
        photograph->GetGameObject().SetName("taken");
        world->Run(1);
    }
};

TEST_F(PhotographTest, OnlyThoseThatAreKeptTakeSpaceOnTheDevice) {
    TakePhotograph({-1, 1});
    TakePhotograph({2, 1});
    GoTo("Kitchen");
    auto& store = *Framework::Core::FindManager<RoomManager>()->GetAssetDatabase();
    EXPECT_EQ(store.FindTextures("photograph ").size(), 2u);
    GoTo("ArtRoom");
    Find("taken")->GetComponent<Draggable>()->DestroyMe(true);
    world->Run(1);
    GoTo("Kitchen");
    GoTo("ArtRoom");  // a camera looks for old ones
    world->StepFrames();
    GoTo("Kitchen");
    EXPECT_EQ(store.FindTextures("photograph ").size(), 1u);
    GoTo("ArtRoom");
    EXPECT_TRUE(Find("taken"));
}
