#include "touch/sockets/SocketPositionHandler.h"

#include "engine/physics/CircleCollider2D.h"
#include "touch/sockets/SocketParts.h"

namespace Framework::Core::Sockets {
namespace {

using Mode = ReceiveData::SnapAxisMode;

/// A thing one unit wide over a socket with a place to receive it.
class SocketPositionHandlerTest : public testing::Test {
protected:
    TestWorld world;
    Socket& socket = MakeSocket();
    DraggableSocketHandler& thing = MakeThing();

    Vector2 Find(Vector2 letGoAt, const Collider2D* place) {
        thing.GetTransform().SetPosition({letGoAt.x, letGoAt.y, 0});
        return SocketPositionHandler::CalculateDraggablePositionInSocket(*thing.draggable, socket.receiveData,
                                                                         thing.overrideSnappingOffset, place, &socket);
    }
};

TEST_F(SocketPositionHandlerTest, FindsThePlaceOnEachAxis) {
    auto& place = *socket.GetComponent<BoxCollider2D>();
    place.SetSize({10, 10});
    thing.GetComponent<BoxCollider2D>()->SetSize({2, 2});
    struct Case {
        Mode mode;
        float letGoAt, percent, expected;
    };
    for (const Case& c : {Case{Mode::None, 3, 0, 3},
                          {Mode::PivotToSocket, 3, 0, 0},
                          {Mode::AlignToSocket, 3, 0, 1},
                          {Mode::AlignToSocket, 3, 0.5f, 0},
                          {Mode::AlignToSocket, 3, 7, -1},
                          {Mode::AlignToCollider, 3, 0, 4},
                          {Mode::AlignToCollider, 3, 0.5f, 0},
                          {Mode::AlignToCollider, 3, 1, -4},
                          {Mode::InsideCollider, 7, 0, 4},
                          {Mode::InsideCollider, -9, 0, -4},
                          {Mode::InsideCollider, 2, 0, 2}}) {
        socket.receiveData.snapAxisX = c.mode;
        socket.receiveData.percentX = c.percent;
        EXPECT_FLOAT_EQ(Find({c.letGoAt, 0}, &place).x, c.expected)
            << "mode " << static_cast<int>(c.mode) << " at " << c.letGoAt << ", " << c.percent;
    }
}

TEST_F(SocketPositionHandlerTest, StandsOnItsFoot) {
    // The foot's lower edge lies half a unit below the thing's middle.
    socket.receiveData.snapAxisY = Mode::BaseToSocket;
    EXPECT_FLOAT_EQ(Find({0, 3}, nullptr).y, 0.5f);
    socket.receiveData.snapAxisY = Mode::BaseInsideCollider;
    const Collider2D* place = socket.GetComponent<BoxCollider2D>();
    EXPECT_FLOAT_EQ(Find({0, 3}, place).y, 1.5f);
    EXPECT_FLOAT_EQ(Find({0, -3}, place).y, -0.5f);
}

TEST_F(SocketPositionHandlerTest, AThingLetGoBesideARoundPlateComesToItsNearEdge) {
    auto& plate = socket.GetGameObject().AddComponent<CircleCollider2D>();
    plate.SetRadius(5);
    socket.receiveData.snapAxisX = socket.receiveData.snapAxisY = Mode::InsideCollider;
    EXPECT_EQ(Find({2, 1}, &plate), Vector2(2, 1));
    EXPECT_EQ(Find({6, 0}, &plate), Vector2(4.5f, 0));
    EXPECT_EQ(Find({-6, 0}, &plate), Vector2(-4.5f, 0));
    EXPECT_EQ(Find({0, 6}, &plate), Vector2(0, 4.5f));
}

TEST_F(SocketPositionHandlerTest, AddsTheSocketsOffsetAndAsksTheThing) {
    socket.receiveData.snapAxisX = Mode::None;
    socket.receiveData.snapOffset = {1, 2};
    EXPECT_EQ(Find({3, 3}, nullptr), Vector2(3, 2));
    thing.overrideSnappingOffset.Add(&thing, [](Socket*, Vector2 found) { return found * 2; });
    EXPECT_EQ(Find({3, 3}, nullptr), Vector2(6, 4));
}

TEST_F(SocketPositionHandlerTest, ReportsAMissingPlace) {
    socket.receiveData.snapAxisX = Mode::AlignToCollider;
    EXPECT_EQ(Find({3, 3}, nullptr), Vector2(0, 0));
    EXPECT_TRUE(world.TakeLog("You are trying to snap a draggable to a null receiving collider!"));
}

TEST_F(SocketPositionHandlerTest, TakesOnlyWhatStandsAsTheSocketWants) {
    using Restriction = SocketBase::ReceivingRestrictions;
    const SocketPositionHandler::Colliders place{socket.GetComponent<BoxCollider2D>()};
    struct Case {
        Restriction restriction;
        Vector2 at, size;
        bool fits;
    };
    for (const Case& c : {Case{Restriction::ItemIsInside, {0.5f, 0}, {1, 1}, true},
                          {Restriction::ItemIsInside, {0.6f, 0}, {1, 1}, false},
                          {Restriction::PivotIsInside, {0.9f, 0}, {1, 1}, true},
                          {Restriction::PivotIsInside, {1.1f, 0}, {1, 1}, false},
                          {Restriction::DontUseThis, {1.1f, 0}, {1, 1}, true},
                          {Restriction::FitsInside, {1.1f, 0}, {2, 2}, true},
                          {Restriction::FitsInside, {0, 0}, {2.1f, 2}, false},
                          {Restriction::FitsInsideOnX, {0, 0}, {2, 2.1f}, true},
                          {Restriction::FitsInsideOnY, {0, 0}, {2, 2.1f}, false},
                          {Restriction::BaseIsInside, {0, -0.5f}, {1, 1}, true},
                          {Restriction::BaseIsInside, {0, -0.6f}, {1, 1}, false},
                          {Restriction::CenterIsInsideOnX, {1, 5}, {1, 1}, true},
                          {Restriction::CenterIsInsideOnX, {1.1f, 0}, {1, 1}, false}}) {
        socket.receivingRestrictions = c.restriction;
        thing.GetTransform().SetPosition({c.at.x, c.at.y, 0});
        thing.GetComponent<BoxCollider2D>()->SetSize(c.size);
        Awake(socket);
        EXPECT_EQ(SocketPositionHandler::PassesRestrictions(socket, *thing.draggable, place), c.fits)
            << static_cast<int>(c.restriction) << " at " << c.at.x;
    }
}

}  // namespace
}  // namespace Framework::Core::Sockets
