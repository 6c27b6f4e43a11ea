#include "travel/Skateboard.h"

#include "characters/CharacterController.h"
#include "framework/core/SocketTagValues.h"
#include "parts/Limbs.h"
#include "touch/Draggable.h"
#include "travel/RideFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// On the square of the real town.
class SkateboardTest : public RideFixture {
protected:
    bool Fits(const char* place) {
        const SocketTag* tag = SocketTagValues::GetSocketTag(place);
        return Find("fast skateboard").GetComponent<SocketHandlerBase>()->HasTag(tag, false) != nullptr;
    }
    Limbs& LimbsOf(const std::string& who) { return *Find(who).GetComponentInChildren<Limbs>(); }
};

TEST_F(SkateboardTest, NobodyTakesABoardThatIsRidden) {
    Open("Square");
    ASSERT_TRUE(Fits("CHARACTER_HAND_LEFT") && Fits("SHELF"));
    Put("ulla", "fast skateboard/deck");
    EXPECT_FALSE(Fits("CHARACTER_HAND_LEFT") || Fits("CHARACTER_HAND_RIGHT") || Fits("SHELF"));
    // After a new start she stands stiffly until she gets off.
    device->SendPause(true);
    Open("Square");
    EXPECT_EQ(WhereIs("ulla"), "deck");
    EXPECT_TRUE(LimbsOf("ulla").IsFrozen());
    EXPECT_FALSE(Fits("CHARACTER_HAND_LEFT"));
    Find("ulla").GetComponent<SocketHandlerBase>()->DiscardFromCurrentSocket(true);
    EXPECT_FALSE(LimbsOf("ulla").IsFrozen());
    EXPECT_TRUE(Fits("CHARACTER_HAND_LEFT") && Fits("SHELF"));
}

TEST_F(SkateboardTest, TheRiderTurnsWithTheBoardAndABoardInAHandHasNoDeck) {
    Open("Square");
    Put("ulla", "fast skateboard/deck");
    auto& board = *Find("fast skateboard").GetComponent<Skateboard>();
    const auto getWidth = [&] { return Find("fast skateboard/deck").GetTransform().GetLocalScale().x; };
    board.GetTransform().SetX(board.GetTransform().GetPosition().x + 1);
    board.FlipX();
    EXPECT_EQ(getWidth(), -1);
    board.ResetScale();
    EXPECT_EQ(getWidth(), 1);
    Find("ulla").GetComponent<SocketHandlerBase>()->DiscardFromCurrentSocket(true);

    const auto* deck = Find("fast skateboard/deck").GetComponent<Collider2D>();
    auto* hand = Find("ulla").GetComponent<CharacterController>()->socketData.handLeft.Get();
    ASSERT_TRUE(hand->TryToReceive(&board.GetGameObject()));
    world->Run(0.5f);
    EXPECT_FALSE(deck->IsEnabled());
    board.GetComponent<SocketHandlerBase>()->DiscardFromCurrentSocket(true);
    EXPECT_TRUE(deck->IsEnabled());
}

TEST_F(SkateboardTest, WhatRollsToTheEndOfTheRoomUnseenStaysThere) {
    Open("Square");
    for (const char* name : {"fast skateboard", "racing car"}) {
        auto& thing = *Find(name).GetComponent<Draggable>();
        thing.GetTransform().SetPosition({19.5f, 2});
        thing.GetComponent<DraggableSlideOnCollider>()->FlipX();  // to the right
        thing.BeginFall();
        world->Run(3);
        const Vector2 place = thing.GetTransform().GetPosition();
        EXPECT_LT(place.y, 0.5f) << name;
        world->Run(2.3f);
        EXPECT_LT(Distance(place, Vector2(thing.GetTransform().GetPosition())), 0.01f) << name;
    }
}

TEST_F(SkateboardTest, ABoardStaysInThePartOfTheStreetThatIsOpen) {
    Open("Entrance");
    auto& board = *Find("skateboard").GetComponent<Draggable>();
    const float end = FindManager<RoomManager>()->GetCurrentRoom()->RightLimit;
    board.GetTransform().SetPosition({end - 3, 2});
    board.GetComponent<DraggableSlideOnCollider>()->FlipX();
    board.BeginFall();
    for (int i = 0; i < 10; ++i) {
        world->Run(1);
        EXPECT_LT(board.draggableCollider->GetBounds().Max().x, end + 0.01f);
    }
}
