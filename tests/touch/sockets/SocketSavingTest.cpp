#include "serializer/SaveFixture.h"
#include "touch/sockets/SocketParts.h"
#include "touch/sockets/SocketQueueDisplay.h"

namespace Framework::Core::Sockets {
namespace {

class SocketSavingTest : public SaveFixture {};

TEST_F(SocketSavingTest, KeepsWhatItHoldsAndHowItIsSet) {
    Socket& shelf = MakeSocket();
    shelf.maxAcceptedItems = 3;
    shelf.receivingRestrictions = SocketBase::ReceivingRestrictions::BaseIsInside;
    shelf.receiveData.snapDuration = 0.25f;
    shelf.receiveData.percentX = 0.5f;
    Awake(shelf);
    DraggableSocketHandler& cup = MakeThing();
    cup.tagData[0].effects = {{{1, 2}, SocketHandlerReceiveEffectModule::Type::Offset}};
    world.StepFrames();
    shelf.TryToReceive(&cup.GetGameObject());
    world.Run(0.5f);

    const auto bytes = Save({&shelf.GetGameObject()});
    Leave({&shelf.GetGameObject()});
    const auto roots = Load(bytes);
    ASSERT_EQ(roots.size(), 1u);
    MakeThing("newcomer", {}, &roots[0]->GetTransform());
    world.StepFrames(2);

    auto& restored = *roots[0]->GetComponent<Socket>();
    ASSERT_EQ(restored.GetCount(), 1) << "what stands on it is taken in only once";
    auto* thing = Cast<DraggableSocketHandler>(restored.ElementAt(0));
    ASSERT_TRUE(thing);
    EXPECT_EQ(thing->GetName(), "cup");
    EXPECT_EQ(thing->GetCurrentSocket(), &restored);
    EXPECT_EQ(thing->tagData[0].effects[0].value, Vector2(1, 2));
    EXPECT_EQ(restored.maxAcceptedItems, 3);
    EXPECT_EQ(restored.receivingRestrictions, SocketBase::ReceivingRestrictions::BaseIsInside);
    EXPECT_EQ(restored.receiveData.snapDuration, 0.25f);
    EXPECT_EQ(restored.receiveData.percentX, 0.5f);
    EXPECT_EQ(restored.receiveData.snapTransform, &restored.GetTransform());
    EXPECT_EQ(restored.zone, restored.GetComponent<Zone>());
    EXPECT_TRUE(restored.HasTag("SHELF", true));
}

TEST_F(SocketSavingTest, AQueueShowsItsNextThingAfterTheRoomWasLeft) {
    auto& queue = Awake(MakeSocket<SocketQueueDisplay>("queue"));
    DraggableSocketHandler &a = MakeThing("a"), &b = MakeThing("b");
    queue.nextItemDelay = 3;
    queue.TryToReceive(&a.GetGameObject());
    queue.TryToReceive(&b.GetGameObject());
    world.Run(0.5f);
    queue.TryToRemove(&b, false, false);
    const auto bytes = Save({&queue.GetGameObject()});
    Leave({&queue.GetGameObject()});
    auto& restored = *Load(bytes)[0]->GetComponent<SocketQueueDisplay>();
    world.Run(2.5f);
    EXPECT_EQ(restored.ElementAt(0)->GetTransform().GetLocalScale().x, 0);
    world.Run(1);
    EXPECT_EQ(restored.ElementAt(0)->GetTransform().GetLocalScale().x, 1);
}

TEST(SocketIdentifierTest, IsKnownToOtherAppsOfTheSeries) {
    EXPECT_EQ(Type::Find(static_cast<int64_t>(0xAC22AD31A2F4236Au)), &TypeOf<Socket>());
}

}  // namespace
}  // namespace Framework::Core::Sockets
