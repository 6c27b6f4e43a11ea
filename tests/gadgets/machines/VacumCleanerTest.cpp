#include "gadgets/machines/VacumCleaner.h"

#include "gadgets/food/KitchenFixture.h"
#include "gadgets/machines/VacuumHose.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class VacumCleanerTest : public KitchenFixture {
protected:
    VacumCleanerTest() { floor.GetGameObject().SetLayer(Layers::Floor); }
    static int CountLeft(std::initializer_list<Draggable*> litter) {
        return static_cast<int>(std::ranges::count_if(
            litter, [](const Draggable* piece) { return piece->GetGameObject().IsActiveSelf(); }));
    }
    VacumCleaner& cleaner = Spawn<VacumCleaner>("vacuum-tube", {0, 1});
    VacuumHose& elephant = Spawn<VacuumHose>("elephant", {-3, 1});
};

TEST_F(VacumCleanerTest, EatsOnePieceOfLitterAtATime) {
    auto& crumbs = Spawn<Draggable>("litter-crumbs", {0.1f, 1});
    auto& peel = Spawn<Draggable>("litter-peel", {-0.1f, 1});
    auto& cup = Spawn<Draggable>("cup-sun", {0, 1});
    auto& bag = Spawn<Draggable>("bag-mint", {0, 1});  // the bin takes it, too
    world.Run(2);
    EXPECT_EQ(CountLeft({&crumbs, &peel}), 2);  // it is off
    elephant.button->SimulateTap();
    EXPECT_TRUE(cleaner.started);
    world.Run(0.8f);
    EXPECT_EQ(CountLeft({&crumbs, &peel}), 1);
    world.Run(1);
    EXPECT_EQ(CountLeft({&crumbs, &peel, &cup}), 1);
    EXPECT_TRUE(cup.GetGameObject().IsActiveSelf());
    EXPECT_TRUE(bag.GetGameObject().IsActiveSelf());
}

TEST_F(VacumCleanerTest, SparesWhatSomebodyHolds) {
    auto& mia = Spawn("mia", {0.3f, 1});
    auto& paper = Spawn<Draggable>("litter-paper", {0, 1});
    ASSERT_TRUE(Put(paper, *mia.socketData.handLeft));
    paper.GetTransform().SetPosition({0, 1.1f});
    cleaner.SetStarted(true);
    world.Run(2);
    EXPECT_TRUE(paper.GetGameObject().IsActiveSelf());
}

TEST_F(VacumCleanerTest, TheHoseEndsAtTheTubeThatIsHere) {
    world.StepFrames();
    EXPECT_TRUE(elephant.line->IsEnabled());
    const Vector3 end = elephant.line->GetPosition(elephant.line->GetPositionCount() - 1);
    EXPECT_NEAR(end.x, 0, 0.01f);
    EXPECT_GT(end.y, 2);
    Object::DestroyNow(&cleaner.GetGameObject());
    world.StepFrames();
    EXPECT_FALSE(elephant.line->IsEnabled());
    elephant.button->SimulateTap();  // nothing to switch
}
