#include "engine/graphics/DrawOrder.h"

#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/Stage.h"

namespace {

/// Everything that is drawn, from back to front.
std::string Order(Stage& stage) {
    std::string names;
    for (const DrawOrder::Entry& entry : stage.GetSystem<RenderSystem>().order.Get())
        names += (names.empty() ? "" : " ") + entry.renderer->GetName();
    return names;
}

SpriteRenderer& Add(Stage& stage, const char* name, Transform* parent = nullptr, float z = 0, int order = 0) {
    SpriteRenderer& renderer = stage.Spawn<SpriteRenderer>(name, {0, 0, z}, parent);
    renderer.SetSortingOrder(order);
    return renderer;
}

SortingGroup& AddGroup(Stage& stage, Transform* parent = nullptr, float z = 0, int order = 0) {
    SortingGroup& group = stage.Spawn<SortingGroup>("group", {0, 0, z}, parent);
    group.SetSortingOrder(order);
    return group;
}

}  // namespace

TEST(DrawOrder, ComparesLayerThenOrderThenDepthThenPlaceInTheTree) {
    Stage stage;
    SpriteRenderer& wall = Add(stage, "wall", nullptr, 0, 32001);
    SpriteRenderer& near = Add(stage, "near", nullptr, -1);
    Add(stage, "far", nullptr, 1);
    Add(stage, "behind", nullptr, -5, -9369);
    SpriteRenderer& first = Add(stage, "first");
    Add(stage, "second");
    EXPECT_EQ(Order(stage), "behind far first second near wall");

    near.SetSortingLayerName("S_DRAGGABLE");
    wall.SetSortingLayerId(SortingLayers::Interactive);
    EXPECT_EQ(Order(stage), "behind far first second wall near");
    near.SetSortingLayerId(12345);  // a layer that nobody knows is the default one
    first.GetTransform().SetAsLastSibling();
    EXPECT_EQ(Order(stage), "behind far second first near wall");
    near.GetTransform().SetZ(2);
    EXPECT_EQ(Order(stage), "behind near far second first wall");
    near.SetEnabled(false);
    Object::DestroyNow(&wall.GetGameObject());
    EXPECT_EQ(Order(stage), "behind far second first");
}

TEST(DrawOrder, KeepsGroupsTogetherAtEachLevel) {
    Stage stage;
    SortingGroup& child = AddGroup(stage, nullptr, 0, 1);
    Add(stage, "body", &child.GetTransform(), 0, 5);
    SortingGroup& head = AddGroup(stage, &child.GetTransform(), 0, 6);
    Add(stage, "hair", &head.GetTransform(), 0, 100);
    Add(stage, "face", &head.GetTransform(), 0, 50);
    Add(stage, "hand", &child.GetTransform(), 0, 7);
    Add(stage, "chair", nullptr, 0, 0);
    Add(stage, "table", nullptr, 0, 2);
    EXPECT_EQ(Order(stage), "chair body face hair hand table");

    // Parts of a group that is switched off sort one by one among its neighbours.
    head.SetEnabled(false);
    EXPECT_EQ(Order(stage), "chair body hand face hair table");
    child.SetEnabled(false);
    EXPECT_EQ(Order(stage), "chair table body hand face hair");
    child.SetEnabled(true);
    child.SetSortingOrder(-1);
    EXPECT_EQ(Order(stage), "body hand face hair chair table");

    // Carried into another group, a thing is one of its parts at once.
    SortingGroup& bag = AddGroup(stage, nullptr, 0, 10);
    child.GetTransform().SetParent(&bag.GetTransform());
    EXPECT_EQ(Order(stage), "chair table body hand face hair");
}

TEST(DrawOrder, PutsTheMoreDeeplyNestedInFrontOfAFullTie) {
    Stage stage;
    SortingGroup& deep = AddGroup(stage);
    Add(stage, "deep", &AddGroup(stage, &deep.GetTransform()).GetTransform());
    Add(stage, "group", &AddGroup(stage).GetTransform());
    Add(stage, "single");
    EXPECT_EQ(Order(stage), "single group deep");
}
