#include "minigames/locks/KeyManager.h"

#include "engine/graphics/SortingGroup.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "rooms/TestTown.h"

namespace Framework::Custom {

/// Three keys in the kitchen.
class KeyManagerTest : public testing::Test {
protected:
    static void Furnish(GameObject& shelf, const std::string& room) {
        if (room != "Kitchen") return;
        const auto add = [&](const char* name) -> GameObject& {
            GameObject& object = GameObject::CreateTemplate(name);
            object.GetTransform().SetParent(&shelf.GetTransform(), Keep::LocalPlacement);
            return object;
        };
        auto& manager = add("manager").AddComponent<KeyManager>();
        KeyManager::KeyWatcher* watchers[] = {&manager.key1, &manager.key3, &manager.key5};
        for (int i = 0; i < 3; ++i) {
            GameObject& key = add(kNames[i]);
            key.SetActive(false);
            key.AddComponent<BoxCollider2D>().SetTrigger(true);
            key.AddComponent<BoxCollider2D>();
            key.AddComponent<SortingGroup>();
            key.AddComponent<Rigidbody2D>().SetBodyType(BodyType::Kinematic);
            key.AddComponent<Draggable>().OnReset();
            watchers[i]->keyReference = &key;
            watchers[i]->sceneReference.Parse("Kitchen things");
        }
    }
    static TestTown::Options Options() {
        TestTown::Options options;
        options.furnish = &Furnish;
        return options;
    }
    std::vector<GameObject*> GetVisible() const {
        std::vector<GameObject*> visible;
        for (const char* name : kNames)
            if (GameObject* key = town.Find(name); key && key->IsActiveSelf()) visible.push_back(key);
        return visible;
    }
    static void Touch(GameObject& key) {
        auto& thing = *key.GetComponent<Draggable>();
        thing.onPointerDown({{}, 0, &thing});
    }

    static constexpr const char* kNames[] = {"key a", "key b", "key c"};
    TestFolder folder;
    TestTown town{folder.path, Options()};
};

TEST_F(KeyManagerTest, HidesOneMoreAtEachVisitThatFollowsAFind) {
    struct Visit {
        size_t visible;
        bool finds;
    };
    for (const Visit visit : {Visit{1, false}, {1, true}, {2, true}, {3, true}, {3, true}}) {
        town.Enter(*town.kitchen);
        town.world.StepFrames(2);
        ASSERT_EQ(GetVisible().size(), visit.visible);
        if (visit.finds)
            for (GameObject* key : GetVisible()) Touch(*key);
        EXPECT_EQ(GetVisible().size(), visit.visible);  // the next one waits
        town.Enter(*town.street);
    }
}

}  // namespace Framework::Custom
