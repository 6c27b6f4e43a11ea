#include "engine/core/Copy.h"
#include "gadgets/water/PoolManager.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class PoolTest : public TouchFixture {
protected:
    PoolTest() {
        GameObject& ring = world.Spawn("ring", {50, 50});
        auto& socket = ring.AddComponent<Socket>();
        socket.tags = {&seat};
        socket.maxAcceptedItems = 1;
        socket.receiveData.snapTransform = &ring.GetTransform();
        auto& body = ring.AddComponent<Rigidbody2D>();
        body.SetGravityScale(0);
        auto& holder = ring.AddComponent<PoolSocket>();
        holder.socket = &socket;
        holder.rigidbody2d = &body;
        pool.socketHolder = &CopyAsTemplate(ring);
        Object::DestroyNow(&ring);
    }
    Draggable& Throw(float x, float speed, SocketTag* tag) {
        Draggable& thing = SpawnThing("thing", {x, 9}, &world.Spawn("air").GetTransform(), tag);
        world.StepFrames();
        thing.draggableRigidbody2D->SetVelocity({0, speed});
        pool.OnTriggerEnter(*thing.draggableCollider);
        world.Run(0.3f);
        return thing;
    }
    static Socket* RingOf(const Draggable& thing) {
        return thing.GetComponent<Sockets::SocketHandlerBase>()->GetCurrentSocket();
    }

    SocketTag& seat = DataAsset::Make<SocketTag>("seat");
    PoolManager& pool = world.Spawn<PoolManager>("pool", {0, 5});
};

TEST_F(PoolTest, CatchesWhoFallsFastEnoughAsLongAsThereAreRings) {
    EXPECT_FALSE(RingOf(Throw(-6, -0.4f, &seat)));
    Throw(-4, -0.9f, &DataAsset::Make<SocketTag>("shelf"));
    EXPECT_TRUE(pool.charactersHolders.empty()) << "a ball needs no ring";

    Draggable& first = Throw(-2, -0.6f, &seat);
    ASSERT_TRUE(RingOf(first));
    EXPECT_FLOAT_EQ(pool.charactersHolders[0]->rigidbody2d->GetMass(), 0.25f);
    Throw(0, -1, &seat);
    Throw(2, -1, &seat);
    EXPECT_FALSE(RingOf(Throw(4, -1, &seat)));
    EXPECT_EQ(pool.charactersHolders.size(), 3u);

    // A ring that was left is used again.
    const Socket* ring = RingOf(first);
    first.GetComponent<Sockets::SocketHandlerBase>()->DiscardFromCurrentSocket(false);
    EXPECT_TRUE(pool.charactersHolders[0]->isEmpty);
    EXPECT_EQ(RingOf(Throw(6, -1, &seat)), ring);

    pool.discardIfFull = true;
    const Socket* last = pool.charactersHolders[2]->socket.Get();
    EXPECT_EQ(RingOf(Throw(8, -1, &seat)), last);
    EXPECT_EQ(last->GetCount(), 1);
}
