#include "engine/graphics/OrderByHeight.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/graphics/SortingGroup.h"

using namespace Engine;

TEST(OrderByHeight, WhoStandsLowerIsInFront) {
    for (const auto& [height, order] : {std::pair{-1.f, 31000}, {0.f, 30995}, {7.679f, 0}, {7.68f, -4}, {10.f, -9368}})
        EXPECT_EQ(OrderByHeight::GetOrder(height), order) << height;

    TestWorld world;
    auto put = [&](Vector3 position, Transform* parent = nullptr) -> SortingGroup& {
        GameObject& object = GameObject::CreateTemplate();
        auto& group = object.AddComponent<SortingGroup>();
        object.AddComponent<OrderByHeight>();
        object.GetTransform().SetPosition(position);
        object.GetTransform().SetParent(parent);
        if (!parent) world.scenes.MoveToScene(object, world.scenes.GetActive());
        return group;
    };
    SortingGroup& table = put({0, 1.5f});
    EXPECT_EQ(table.GetSortingOrder(), OrderByHeight::GetOrder(1.5f));
    EXPECT_EQ(put({0, 2.5f}, &table.GetTransform()).GetSortingOrder(), 0) << "things on a table keep their order";
}
