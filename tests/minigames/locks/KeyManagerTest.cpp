#include "minigames/locks/KeyManager.h"

#include "engine/physics/BoxCollider2D.h"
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
            watchers[i]->sceneReference.Parse("Kitchen");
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

TEST_F(KeyManagerTest, HidesOneKeyMoreAtEachVisitThatFollowsAFind) {
    size_t found = 0;
    for (const size_t expected : {1, 1, 2, 3, 3}) {
        town.Enter(*town.kitchen);
        town.world.StepFrames(2);
        const auto visible = GetVisible();
        EXPECT_EQ(visible.size(), expected);
        // The first visit leaves it where it is.
        if (expected == 1 && !found++) {
            town.Enter(*town.street);
            continue;
        }
        for (GameObject* key : visible) Touch(*key);
        EXPECT_EQ(GetVisible().size(), expected);  // the next one waits
        town.Enter(*town.street);
    }
}

}  // namespace Framework::Custom
