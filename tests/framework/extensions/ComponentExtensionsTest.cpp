/*
 * Checks helpers that measure objects by their colliders or pictures, choose components by a rule,
 * test whether colliders lie inside others and search whole scenes. Each test builds a small world
 * of its own and compares with sizes that can be worked out by hand. Many cases differ only in
 * whether scale, inactive objects or disabled components count.
 */
#include "framework/extensions/ComponentExtensions.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture2D.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/Layers.h"
#include "framework/extensions/GameObjectCapture.h"
#include "framework/extensions/Physics2DExtensions.h"
#include "framework/extensions/SceneExtensions.h"

using namespace Engine;
using namespace Framework::Extensions;

namespace {

/// 2 by 1 units, held at its lower left corner.
SpriteRenderer& SpawnPicture(TestWorld& world, Vector3 position, Transform* parent = nullptr) {
    auto& renderer = world.Spawn<SpriteRenderer>("picture", position, parent);
    // A hundred pixels make one unit. With the lower left corner as its pivot, the picture lies to
    // the right of and above its position.
    renderer.SetSprite(Sprite::Create(Texture2D::Create({200, 100}), Vector2()));
    return renderer;
}

template <class T>
T& SpawnCollider(TestWorld& world, Vector2 position, Transform* parent = nullptr) {
    return world.Spawn<T>("collider", {position.x, position.y, 0}, parent);
}

}  // namespace

TEST(ComponentExtensionsTest, AThingIsAsLargeAsItsColliders) {
    TestWorld world;
    Transform& cup = world.Spawn("cup", {1, 2, 0}).GetTransform();
    // Without colliders the result is a tiny box around the position.
    EXPECT_EQ(GetPhysicsBounds(cup), (Bounds{{1, 2, 0}, {0.005f, 0.005f, 0.005f}}));
    SpawnCollider<BoxCollider2D>(world, {1, 2}, &cup);
    auto& far = SpawnCollider<BoxCollider2D>(world, {4, 2}, &cup);
    cup.SetLocalScale({2, 2, 1});
    // Measured through the transform, the cup's scale does not count: unit boxes at 1 and 4 reach
    // from 0.5 to 4.5, which is 4. Through the game object it does: twice as wide and twice as
    // high.
    EXPECT_EQ(GetPhysicsBounds(cup).Size(), Vector3(4, 1, 0));
    EXPECT_EQ(GetPhysicsBounds(cup.GetGameObject()).Size(), Vector3(8, 2, 0));
    // Measuring must not leave the scale changed.
    EXPECT_EQ(cup.GetLocalScale(), Vector3(2, 2, 1));
    EXPECT_EQ(GetPhysicsBounds(cup, [&](const Collider2D& c) { return &c != &far; }).Size(), Vector3(1, 1, 0));
    far.GetGameObject().SetActive(false);
    // A collider on an inactive object is left out unless the last argument asks for it.
    EXPECT_EQ(GetPhysicsBounds(cup).Size(), Vector3(1, 1, 0));
    EXPECT_EQ(GetPhysicsBounds(cup, {}, true).Size(), Vector3(4, 1, 0));
}

TEST(ComponentExtensionsTest, AThingIsAsLargeAsItsPictures) {
    TestWorld world;
    Transform& cup = world.Spawn("cup", {1, 2, 0}).GetTransform();
    EXPECT_EQ(CalculateBoundsFromRenderers(cup), Rect());
    SpriteRenderer& picture = SpawnPicture(world, {1, 2, 0}, &cup);
    cup.SetLocalScale({3, 3, 1});
    // The scale of 3 is ignored here as well: the picture reaches from (1, 2) to (3, 3), and x and
    // y are the middle of that.
    EXPECT_EQ(CalculateBoundsFromRenderers(cup), Rect(2, 2.5f, 2, 1));  // from its centre
    picture.SetFlippedX(true);
    // It turns over about its held corner at x = 1, so it now reaches from -1 to 1.
    EXPECT_EQ(CalculateBoundsFromRenderers(cup), Rect(0, 2.5f, 2, 1));
    picture.SetEnabled(false);
    // A disabled picture still counts through the transform, but not through the game object.
    EXPECT_EQ(CalculateBoundsFromRenderers(cup).width, 2);
    EXPECT_TRUE(std::isnan(CalculateBoundsFromRenderers(cup.GetGameObject()).x));
    picture.GetGameObject().SetLayer(Layers::IgnoreBounds);
    // When every picture is left out the result is not a number, unlike the empty Rect of a cup
    // without pictures. Test for it with isnan, since such a value does not equal itself.
    EXPECT_TRUE(std::isnan(CalculateBoundsFromRenderers(cup).x));
    EXPECT_EQ(CalculateBoundsFromRenderers(cup, &picture).width, 2);
}

TEST(ComponentExtensionsTest, TheCamerasAreaBeginsAtItsCorner) {
    TestWorld world;
    auto& camera = world.Spawn<Camera>("camera", {1, 2, -10});
    camera.GetGameObject().SetTag("MainCamera");
    camera.orthographicSize = 3;
    camera.SetAspect(2);
    // The size of 3 is half the height, so the area is 6 high and, with an aspect of 2, 12 wide.
    // Around (1, 2) that begins at (1 - 6, 2 - 3). Here x and y are the corner, not the centre as
    // with pictures.
    EXPECT_EQ(CalculateMainCameraBounds(), Rect(-5, -1, 12, 6));
}

TEST(ComponentExtensionsTest, ComponentsAreChosenByARule) {
    TestWorld world;
    GameObject& shelf = world.Spawn("shelf");
    auto &small = shelf.AddComponent<BoxCollider2D>(), &large = shelf.AddComponent<BoxCollider2D>();
    large.SetSize({5, 5});
    const auto isLarge = [](const BoxCollider2D& box) { return box.GetSize().x > 2; };
    GameObject& board = world.Spawn("board", {}, &shelf.GetTransform());
    // All searches below have to find components on inactive objects.
    shelf.SetActive(false);
    EXPECT_EQ(GetComponentWhere<BoxCollider2D>(shelf, isLarge), &large);
    // Looks at the object alone; the search through the parents, next, reaches the shelf.
    EXPECT_EQ(GetComponentWhere<BoxCollider2D>(board, isLarge), nullptr);
    EXPECT_EQ(GetFirstComponentInParent<BoxCollider2D>(board.GetTransform(), isLarge), &large);
    EXPECT_EQ(FindAllComponentsOfTypeRecursive<BoxCollider2D>(shelf, isLarge), std::vector<BoxCollider2D*>{&large});
    ComponentsSetActive<BoxCollider2D>(shelf, false, isLarge);
    EXPECT_TRUE(small.IsEnabled() && !large.IsEnabled());
    // The transform has index 0 and the small box 1.
    EXPECT_EQ(IndexOnGameObject(large), 2);
    EXPECT_EQ(&GetOrAddComponent<BoxCollider2D>(shelf), &small);

    DestroyChildren(shelf.GetTransform());
    // The child is still there until the frames have been stepped.
    EXPECT_EQ(shelf.GetTransform().GetChildCount(), 1);
    world.StepFrames();
    EXPECT_EQ(shelf.GetTransform().GetChildCount(), 0);
}

TEST(Physics2DExtensionsTest, OnlyWhatLiesCompletelyInsideCounts) {
    TestWorld world;
    auto& plate = SpawnCollider<CircleCollider2D>(world, {0, 0});
    plate.SetRadius(2);
    auto& pea = SpawnCollider<CircleCollider2D>(world, {0, 0});
    pea.SetRadius(0.4f);
    struct {
        // The pea fits while its distance from the middle plus 0.4 stays within 2. At (1, 1) that
        // is about 1.81; at (1.3, 1.3) it is about 2.24, although the pea's centre still lies on
        // the plate.
        Vector2 place;
        bool isInside;
    } const cases[] = {{{0.1f, 0}, true}, {{1, 1}, true}, {{1.3f, 1.3f}, false}, {{1.9f, 0}, false}, {{5, 0}, false}};
    for (const auto& c : cases) {
        pea.GetTransform().SetPosition({c.place.x, c.place.y, 0});
        EXPECT_EQ(IsInsideCollider(pea, plate), c.isInside) << c.place.x << " " << c.place.y;
    }
    // The last case left the pea at (5, 0), in the middle of this tray.
    auto& tray = SpawnCollider<BoxCollider2D>(world, {5, 0});
    EXPECT_TRUE(IsInsideCollider(pea, tray));
    // Lying inside one of the second group is enough, but a disabled collider does not count.
    EXPECT_TRUE(AreCollidersAInsideCollidersB({&pea}, {&plate, &tray}));
    tray.SetEnabled(false);
    EXPECT_FALSE(IsColliderAInsideColliders(pea, {&plate, &tray}));
    // With nothing to check the answer is yes, even without anything to lie in.
    EXPECT_TRUE(AreCollidersAInsideCollidersB({}, {}));
}

TEST(SceneExtensionsTest, ScenesAreSearchedRootByRoot) {
    TestWorld world;
    GameObject &first = world.Spawn("first"), &second = world.Spawn("second");
    auto& a = world.Spawn<BoxCollider2D>("a", {}, &first.GetTransform());
    auto& b = world.Spawn<BoxCollider2D>("b", {}, &first.GetTransform());
    auto& c = world.Spawn<BoxCollider2D>("c", {}, &second.GetTransform());
    first.SetActive(false);
    const Scene scene = first.GetScene();
    // The first root is inactive and is searched all the same; only ActiveOnly, further down,
    // leaves it out.
    EXPECT_EQ(FindComponent<BoxCollider2D>(scene), &a);
    EXPECT_EQ(FindComponent<BoxCollider2D>([&](auto& box) { return box.GetName() > "a"; }), &b);
    EXPECT_EQ(FindComponentsIterator<BoxCollider2D>(scene).GetCount(), 3);
    EXPECT_EQ(FindComponentsIterator<BoxCollider2D>(Include::ActiveOnly)[0], &c);
    EXPECT_EQ(FindComponentsIterator<BoxCollider2D>(Scene()).GetCount(), 0);
    std::string visited;
    DoForeachOfType<BoxCollider2D>(scene, [&](BoxCollider2D& box) {
        visited += box.GetName();
        if (&box == &b) Object::DestroyNow(&a.GetGameObject());
    });
    // Within a root the last child is visited first: b removes a before its turn, and the visit
    // still goes on to c in the next root.
    EXPECT_EQ(visited, "bc");
}
