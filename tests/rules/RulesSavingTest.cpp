#include "TestFolder.h"
#include "rooms/TestTown.h"
#include "rules/RulesParts.h"
#include "rules/actions/ActionConditions.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "rules/events/EventDelayer.h"
#include "rules/holders/DataHolderInt.h"

namespace Framework::Actions {

/// A shelf in the kitchen with all kinds of rules, left in the middle of what they do.
class RulesSavingTest : public testing::Test {
protected:
    static void Furnish(GameObject& shelf, const std::string& room) {
        if (room != "Kitchen") return;
        const auto add = [&](const char* name) -> GameObject& {
            GameObject& object = GameObject::CreateTemplate(name);
            object.GetTransform().SetParent(&shelf.GetTransform(), Keep::LocalPlacement);
            return object;
        };
        auto& drawer = add("drawer").AddComponent<ActionTransform>();
        drawer.m_transform.doPosition = true;
        drawer.m_transform.position.animationType = AnimateType::ChangeBy;
        drawer.m_transform.position.offset = {2, 0};
        drawer.property.duration = 1;
        drawer.property.inEase = EaseType::Linear;

        auto& light = add("light").AddComponent<ActionGameObjectAnimator>();
        for (const char* name : {"red", "amber", "green"}) light.gameObjects.push_back(&add(name));

        auto& notes = add("notes").AddComponent<Notes>();
        drawer.m_transform.RevertEnded.listeners = {notes.Note("shut")};
        auto& alarm = add("alarm").AddComponent<EventDelayer>();
        alarm.modules.emplace_back().minimumDelay = 10;
        alarm.modules[0].events.listeners = {notes.Note("ring")};

        add("count").AddComponent<DataHolderInt>().values = {1, 2, 3};
        add("plate").AddComponent<ActionConditions>();
    }
    static TestTown::Options Options() {
        TestTown::Options options;
        options.furnish = &Furnish;
        return options;
    }
    template <class T>
    T& Get(const char* name) {
        return *town.world.scenes.FindObject(name)->GetComponent<T>();
    }
    float DrawerX() { return Get<ActionTransform>("drawer").GetTransform().GetLocalPosition().x; }

    TestFolder folder;
    TestTown town{folder.path, Options()};
};

TEST_F(RulesSavingTest, GoOnWhereTheyWere) {
    town.Enter(*town.kitchen);
    town.world.StepFrames(2);
    Get<ActionTransform>("drawer").Execute();
    Get<ActionGameObjectAnimator>("light").Execute();
    Get<EventDelayer>("alarm").StartDelay(0);
    Get<DataHolderInt>("count").AddValue(7, -1);
    Get<DataHolderInt>("count").GetValue();
    town.world.Run(0.5f);
    EXPECT_NEAR(DrawerX(), 1, 0.2f);

    town.Enter(*town.street);
    town.Enter(*town.kitchen);
    town.world.Run(1.5f);
    EXPECT_NEAR(DrawerX(), 2, 0.01f);  // the end that it was heading for
    EXPECT_TRUE(Get<ActionTransform>("drawer").IsOn());
    EXPECT_EQ(Get<DataHolderInt>("count").values, (std::vector<int32_t>{1, 2, 3, 7}));
    EXPECT_EQ(Get<DataHolderInt>("count").currentIndex, 1);
    town.world.Run(1.5f);
    const auto& colors = Get<ActionGameObjectAnimator>("light").gameObjects;
    EXPECT_FALSE(colors[0]->IsActiveSelf());
    EXPECT_TRUE(colors[2]->IsActiveSelf());
    // The alarm had ten seconds, half of one was over.
    town.world.Run(5.5f);
    EXPECT_EQ(Get<Notes>("notes").Take(), "");
    town.world.Run(2);
    EXPECT_EQ(Get<Notes>("notes").Take(), "ring ");
}

TEST_F(RulesSavingTest, WhatIsClosingIsClosedWhenTheTabletIsPutAside) {
    town.Enter(*town.kitchen);
    town.world.StepFrames(2);
    Get<ActionTransform>("drawer").Execute();
    town.world.Run(1.5f);
    Get<ActionTransform>("drawer").Revert();
    town.world.Run(0.5f);
    EXPECT_GT(DrawerX(), 0.2f);
    town.PutAside();
    EXPECT_EQ(Get<Notes>("notes").Take(), "shut ");
    town.ComeBack();
    town.world.Run(1);
    EXPECT_NEAR(DrawerX(), 0, 0.01f);
    EXPECT_EQ(Get<Notes>("notes").Take(), "");

    Get<ActionTransform>("drawer").Execute();
    town.world.Run(1.5f);
    Get<ActionTransform>("drawer").Revert();
    town.world.Run(0.5f);
    town.Enter(*town.street);
    town.Enter(*town.kitchen);
    EXPECT_NEAR(DrawerX(), 0, 0.01f);
}

TEST_F(RulesSavingTest, TargetsStayThroughAPhoneCallButNotInTheFile) {
    town.Enter(*town.kitchen);
    town.world.StepFrames(2);
    auto& plate = Get<ActionConditions>("plate");
    auto& other = Get<ActionTransform>("drawer");
    Transform& cup = town.world.scenes.FindObject("notes")->GetTransform();
    plate.target = plate.result = other.target = &cup;
    plate.modules.emplace_back().component = &other;
    town.PutAside();
    EXPECT_EQ(plate.target, nullptr);
    EXPECT_EQ(other.target, nullptr);
    town.ComeBack();
    EXPECT_EQ(plate.target, &cup);
    EXPECT_EQ(plate.result, &cup);
    EXPECT_EQ(other.target, &cup);

    town.Enter(*town.street);
    town.Enter(*town.kitchen);
    EXPECT_EQ(Get<ActionConditions>("plate").result, nullptr);
    EXPECT_EQ(Get<ActionConditions>("plate").target, &Get<ActionConditions>("plate").GetTransform());
}

}  // namespace Framework::Actions
