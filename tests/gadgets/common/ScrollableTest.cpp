/*
 * Checks which pages of a sideways strip are on, and where they stand, while it is moved, looped,
 * interrupted and emptied. Each page is a child named by one letter and carries its own socket,
 * and the strip is read back as text such as "a0b1c2". Moves take time, so the world runs between
 * a call and the look at its result.
 */
#include "gadgets/common/Scrollable.h"

#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class ScrollableTest : public TouchFixture {
protected:
    // Three pages fit side by side, one unit apart. The strip sleeps until all its pages exist,
    // and each page sleeps until its socket is complete, so that both wake with everything in
    // place.
    Scrollable& SpawnStrip(int pages) {
        GameObject& object = world.Spawn("strip", {0, 4});
        object.SetActive(false);
        auto& strip = object.AddComponent<Scrollable>();
        strip.items = 3;
        strip.spacing = 1;
        for (int i = 0; i < pages; ++i) {
            GameObject& page = GameObject::Create(std::string(1, static_cast<char>('a' + i)), &object.GetTransform());
            page.SetActive(false);
            auto& socket = page.AddComponent<Socket>();
            socket.zone = &page.AddComponent<Zone>();
            socket.tags = {&tag};
            page.SetActive(true);
            sockets.push_back(&socket);
        }
        object.SetActive(true);
        world.StepFrames();
        return strip;
    }
    /// The pages that are seen, from left to right, with their places.
    static std::string See(const Scrollable& strip) {
        // The map sorts the pages by their place. Two pages at exactly the same place would share
        // one entry, and the text would come out too short.
        std::map<float, std::string> seen;
        for (const Transform* page : strip.GetTransform().GetChildren())
            if (page->GetGameObject().IsActiveSelf()) seen[page->GetLocalPosition().x] = page->GetName();
        std::string text;
        for (const auto& [place, name] : seen) text += name + std::to_string(static_cast<int>(std::round(place)));
        return text;
    }
    SocketTag& tag = DataAsset::Make<SocketTag>("page");
    std::vector<Socket*> sockets;
};

TEST_F(ScrollableTest, MovesOnAndBackBetweenItsEnds) {
    Scrollable& strip = SpawnStrip(5);
    EXPECT_EQ(See(strip), "a0b1c2");
    world.Run(1);
    std::string told;
    strip.OnNext.Add(&strip, [&](bool isEnd) { told += isEnd ? "end " : "next "; });
    strip.NextPage();
    world.Run(0.25f);
    EXPECT_EQ(See(strip).size(), 8u) << "four pages while it moves";
    world.Run(0.5f);
    EXPECT_EQ(See(strip), "b0c1d2");
    // From b a scroll of two would need a page after e. The strip stops with c, d and e in view
    // instead of leaving a gap.
    strip.scroll = 2;
    strip.NextPage();
    world.Run(1);
    strip.NextPage();
    world.Run(1);
    EXPECT_EQ(See(strip), "c0d1e2");
    // Three calls leave two reports, and both say that the end is reached.
    EXPECT_EQ(told, "end end ");
    strip.PreviousPage();
    world.Run(1);
    EXPECT_EQ(See(strip), "a0b1c2");

    strip.loop = true;
    strip.PreviousPage();
    world.Run(1);
    // Two steps back from a, around the end of five pages, lead to d, and a follows e on the
    // right.
    EXPECT_EQ(See(strip), "d0e1a2");

    // Put aside in the middle of a move. Whoever waits for its end still hears of it.
    int ends = 0;
    strip.OnScrolled.Add(&strip, [&] { ++ends; });
    strip.NextPage();
    world.StepFrames(3);
    BringEverythingToRest();
    // The move of two from d leads around to a. Putting the strip aside finishes it at once, and
    // the second after that must neither move it again nor report a second end.
    EXPECT_EQ(See(strip), "a0b1c2");
    world.Run(1);
    EXPECT_EQ(See(strip), "a0b1c2");
    EXPECT_EQ(ends, 1);
}

TEST_F(ScrollableTest, EmptyPagesAreLeftOutWhateverHappensAtOnce) {
    Scrollable& strip = SpawnStrip(5);
    std::vector<GameObject*> things;
    for (int i = 0; i < 5; ++i) {
        things.push_back(&SpawnThing("thing", {8, 1}, nullptr, &tag).GetGameObject());
        // SpawnStrip leaves the pages beyond the first three switched off, so they are woken
        // before their sockets are given something.
        sockets[i]->GetGameObject().SetActive(true);
        ASSERT_TRUE(sockets[i]->TryToReceive(things[i]));
    }
    strip.emptySockets = Scrollable::EmptySockets::Hide;
    world.Run(1);
    strip.Init();
    EXPECT_EQ(See(strip), "a0b1c2");
    sockets[0]->TryToRemove(things[0], true, false);
    world.Run(0.1f);
    // The second page empties a tenth of a second after the first, while the strip may still be
    // busy with that one. Both must be gone from the row.
    sockets[1]->TryToRemove(things[1], true, false);
    world.Run(0.1f);
    EXPECT_EQ(See(strip), "c0d1e2");
    // The page went off when it was emptied and has to be on again before it is refilled. The row
    // is then a, c, d and e.
    sockets[0]->GetGameObject().SetActive(true);
    ASSERT_TRUE(sockets[0]->TryToReceive(things[0]));
    world.Run(1);
    strip.NextPage();
    world.Run(1);
    EXPECT_EQ(See(strip), "c0d1e2");
    sockets[4]->TryToRemove(things[4], true, false);
    world.Run(0.1f);
    EXPECT_EQ(See(strip), "a0c1d2") << "no gap at the end, and no move";
    // Two pages will be left, so a current index of 2 points past them. The strip has to find its
    // way back to the first page.
    strip.current = 2;
    sockets[3]->TryToRemove(things[3], true, false);
    world.Run(0.1f);
    EXPECT_EQ(See(strip), "a0c1");
}
