/*
 * Checks a slider that takes the camera from a kitchen to the floor above and back. A small town
 * builds the room, the view is panned to bring up the button, and the button or ToggleCamera
 * starts the ride. While the view is upstairs, sideways sliding of the room is locked, and the
 * tests make sure that interrupted rides release it. The last test needs no town and asks just for
 * the range of x in which the way up is shown.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider2D.h"
#include "gadgets/common/RoomVerticalSlider.h"
#include "rooms/TestTown.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// A kitchen with a floor above it. The way up shows from x = 10 on.
class VerticalSliderTest : public testing::Test {
protected:
    // The town calls this as it furnishes its rooms, so all but the kitchen have to be passed
    // over.
    static void Furnish(GameObject& root, const std::string& room) {
        if (room != "Kitchen") return;
        GameObject& stairs = GameObject::Create("stairs", &root.GetTransform());
        auto& slider = stairs.AddComponent<RoomVerticalSlider>();
        slider.position = RoomVerticalSlider::Position::Right;
        slider.xTrigger = 10;
        slider.goToY = 12;
        slider.originalY = 4;
        for (Ref<GameObject>* button : {&slider.upButton, &slider.downButton}) {
            *button = &GameObject::Create("button", &stairs.GetTransform());
            (*button)->AddComponent<SpriteRenderer>();
            (*button)->AddComponent<Clickable>();
        }
    }
    // Static, because it is called while the town member is still being constructed.
    static TestTown::Options Options() {
        TestTown::Options options;
        options.furnish = &Furnish;
        return options;
    }
    void SetUp() override {
        // The camera must have its tag and be kept across scene changes before the kitchen is
        // entered, as the rooms come and go and the view stays.
        camera.GetGameObject().SetTag("MainCamera");
        camera.orthographicSize = 4;
        town.world.scenes.Keep(camera.GetGameObject());
        town.Enter(*town.kitchen);
    }
    /// Where the view is, and the buttons that can be seen and tapped.
    std::string See() {
        // A button counts when it can be tapped and is fully opaque, so one caught in mid fade is
        // left out of the text. A typical result is "12 down locked".
        const auto& slider = *town.Find("stairs")->GetComponent<RoomVerticalSlider>();
        const auto isShown = [](const Ref<GameObject>& button) {
            return button->GetComponent<Clickable>()->IsEnabled() &&
                   button->GetComponent<SpriteRenderer>()->GetColor().a == 1;
        };
        return std::to_string(std::lround(camera.GetTransform().GetPosition().y)) +
               (isShown(slider.upButton) ? " up" : "") + (isShown(slider.downButton) ? " down" : "") +
               (town.kitchen->disableSlide ? " locked" : "");
    }
    void Pan(float x) {
        // The events are sent along so that whoever follows the camera hears of the move, and two
        // frames let them act on it.
        town.rooms->GetGameCameraController().MoveCamera(x, MainCameraController::Events::Send);
        town.world.StepFrames(2);
    }

    // These three must stay in this order: the town needs the folder's path, and the camera is
    // spawned in the town's world.
    TestFolder folder;
    TestTown town{folder.path, Options()};
    Camera& camera = town.world.Spawn<Camera>("camera", {10, 4});
};

TEST_F(VerticalSliderTest, TakesTheViewUpAndBack) {
    // Left of the trigger at 10, so no button may show.
    Pan(8);
    town.world.Run(1.2f);
    EXPECT_EQ(See(), "4");
    // Panned to and fro faster than the button fades.
    Pan(12);
    Pan(8);
    Pan(12);
    town.world.Run(1.2f);
    EXPECT_EQ(See(), "4 up");
    Pan(8);
    Pan(12);
    town.world.Run(1.2f);
    EXPECT_EQ(See(), "4 up");

    auto& slider = *town.Find("stairs")->GetComponent<RoomVerticalSlider>();
    slider.upButton->GetComponent<Clickable>()->onPointerDown({});
    town.world.Run(1.5f);
    EXPECT_EQ(See(), "12 down locked");
    slider.downButton->GetComponent<Clickable>()->onPointerDown({});
    town.world.Run(0.5f);
    // The ride down is half a second old. When the room returns, the view must be downstairs, with
    // the way up on offer and the lock gone.
    town.PutAside();
    town.ComeBack();
    town.world.Run(1);
    EXPECT_EQ(See(), "4 up");
    slider.ToggleCamera(1);
    town.world.Run(0.5f);
    // This time the room is left altogether during the ride up, and the lock may not outlast it.
    // On return the view starts from below.
    town.Enter(*town.street);
    EXPECT_FALSE(town.kitchen->disableSlide);
    town.Enter(*town.kitchen);
    Pan(12);
    town.world.Run(1.2f);
    EXPECT_EQ(See(), "4 up");
}

TEST_F(VerticalSliderTest, BringsInWhatLiesBesideTheViewUpThere) {
    GameObject& upstairs = town.world.Spawn("kite", {40, 12});
    auto& kite = upstairs.AddComponent<Draggable>();
    // Without gravity both things stay at the height where they are put, one on each floor and
    // both far to the right of the view.
    kite.ignoreGravity = true;
    kite.draggableCollider = &upstairs.AddComponent<BoxCollider2D>();
    GameObject& downstairs = town.world.Spawn("ball", {40, 1});
    auto& ball = downstairs.AddComponent<Draggable>();
    ball.ignoreGravity = true;
    ball.draggableCollider = &downstairs.AddComponent<BoxCollider2D>();

    town.Find("stairs")->GetComponent<RoomVerticalSlider>()->ToggleCamera(1);
    town.world.Run(1.5f);
    // The orthographic size is half the height of the view, so multiplied by the aspect it gives
    // half the width.
    const float edge = camera.GetTransform().GetPosition().x + camera.orthographicSize * camera.GetAspect();
    // The centre of the kite stops half its width inside the edge, so that all of it can be seen.
    EXPECT_NEAR(upstairs.GetTransform().GetPosition().x, edge - 0.5f, 0.01f);
    // The ball lies at the height of the lower floor and is none of the upper floor's business.
    EXPECT_EQ(downstairs.GetTransform().GetPosition().x, 40);
}

TEST(RoomVerticalSlider, ShowsItsWayUpAtTheRightPlace) {
    TestWorld world;
    auto& slider = world.Spawn<RoomVerticalSlider>("slider");
    slider.xTrigger = 10;
    using Position = RoomVerticalSlider::Position;
    // With the trigger at 10, the centre case ends just before 15 and the left case just before
    // 11, while the right case begins at exactly 10.
    const std::tuple<Position, float, bool> cases[] = {{Position::Center, 14.9f, true}, {Position::Center, 15, false},
                                                       {Position::Left, 10.9f, true},   {Position::Left, 11, false},
                                                       {Position::Right, 10, true},     {Position::Right, 9.9f, false}};
    for (const auto& [position, x, isHere] : cases) {
        slider.position = position;
        EXPECT_EQ(slider.CheckCameraPosition(x), isHere) << x;
    }
}
