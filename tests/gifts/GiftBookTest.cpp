#include "content/TownFixture.h"
#include "engine/core/Copy.h"
#include "gifts/GiftMenu.h"
#include "gifts/skins/SkinsManager.h"
#include "menus/MenuManager.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class GiftBookTest : public TownFixture {
protected:
    GiftBookTest() : TownFixture("Bedroom") { device->time = DateTime(2026, 5, 4, 22, 0); }

    GiftMenu& Book() { return *world->scenes.FindFirst<GiftMenu>(Include::Inactive); }
    /// How many things the game has in the book.
    int Count() { return device->GetPreferences().GetInt("gift_Demo", -1) + 1; }
    bool IsInColor(int32_t item) {
        return Book().itemSets[0].items[item]->GetComponent<Image>()->color == Color::white;
    }
};

TEST_F(GiftBookTest, AThingComesOnceADayByTheLocalCalendar) {
    // The book counts from the start of the game, and a busy machine takes its time to open the room.
    const float opened = Time::Now();
    world->Run(14 - opened);
    EXPECT_EQ(Count(), 0);
    world->Run(2 + opened);
    EXPECT_EQ(Count(), 1);
    EXPECT_EQ(device->GetPreferences().GetText(GiftMenu::KEY_GIFT_TIMER), "2026-05-04");

    auto& runner = *ManagerRunner::FindManagerRunner();
    device->time = DateTime(2026, 5, 4, 23, 59, 57);
    runner.OnFocus();
    EXPECT_EQ(Count(), 1);
    // The next day begins while a small game is being played: it waits for the end of that.
    device->time = DateTime(2026, 5, 5, 0, 0, 1);
    runner.RunningMiniGames = 1;
    world->Run(8);
    EXPECT_EQ(Count(), 1);
    runner.RunningMiniGames = 0;
    world->Run(6);
    EXPECT_EQ(Count(), 2);

    // A parcel is being unwrapped: one surprise at a time.
    device->time = DateTime(2026, 5, 6);
    auto& parcel = Copy(*FindManager<SkinsManager>()->dailyGiftUnbox);
    runner.OnFocus();
    EXPECT_EQ(Count(), 2);
    Object::DestroyNow(&parcel.GetGameObject());
    world->Run(6);
    EXPECT_EQ(Count(), 3);

    // A date that somebody else has written there counts as none.
    device->GetPreferences().SetText(GiftMenu::KEY_GIFT_TIMER, "5/5/26");
    runner.OnFocus();
    EXPECT_EQ(Count(), 4);
    runner.OnFocus();
    EXPECT_EQ(Count(), 4);
}

TEST_F(GiftBookTest, PagesStayInsideTheCoverWhenTheWindowGetsNarrower) {
    TestDisplay().Resize({480, 240});
    world->StepFrames();
    FindManager<MenuManager>()->OpenGiftBook();
    world->StepFrames();
    TestDisplay().Resize({320, 240});
    world->StepFrames(2);
    const auto& page = *Book().itemSets[Book().pageIndex].page->GetComponent<RectTransform>();
    EXPECT_LT(page.GetWidth(), Cast<RectTransform>(&Find("binding")->GetTransform())->GetWidth());
}

TEST_F(GiftBookTest, ThingsStandUprightInAWindowThatIsHigherThanWide) {
    TestDisplay().Resize({240, 400});
    world->StepFrames();
    FindManager<MenuManager>()->OpenGiftBook();
    EXPECT_GT(Book().itemSets[0].items[0]->GetTransform().GetLocalScale().y, 0.3f);
}

TEST_F(GiftBookTest, WhatComesWhileTheBookIsOpenLandsInItsPlaceOnThePage) {
    FindManager<MenuManager>()->OpenGiftBook();
    GiftMenu& book = Book();
    ASSERT_TRUE(book.isOpen);
    EXPECT_FALSE(IsInColor(0));
    book.PageChanged(2);
    book.Add();
    EXPECT_FALSE(IsInColor(0));
    ASSERT_TRUE(book.showoff->isPlaying);
    const Transform& place = book.itemSets[0].items[0]->GetTransform();
    world->Run(book.showoff->showoffTime + 0.1f);
    EXPECT_EQ(book.pageIndex, 0);
    EXPECT_TRUE(IsInColor(0));
    EXPECT_LT(Distance(book.showoff->itemParent->GetChild(0)->GetPosition(), place.GetPosition()), 0.01f);
    world->Run(book.showoff->showoffTime);
    EXPECT_FALSE(book.showoff->isPlaying);
    EXPECT_EQ(book.showoff->itemParent->GetChildCount(), 0);

    // The last page belongs to a game that nobody can play yet.
    for (int i = 0; i < 5; ++i) book.butNext->Click();
    EXPECT_EQ(book.pageIndex, 3);
    EXPECT_TRUE(book.comingSoon->IsActiveSelf());
    EXPECT_FALSE(book.butNext->interactable);
    GoTo("Kitchen");
    EXPECT_FALSE(book.isOpen);
    // Today's gift comes out in the room behind it.
    book.OpenBook(true);
    FindManager<DailyGiftManager>()->ShowCurrentDayGiftWindow();
    EXPECT_FALSE(book.isOpen);
}
