#include "content/TownFixture.h"
#include "gifts/DailyGiftBase.h"
#include "gifts/DailyGiftManager.h"
#include "gifts/GiftRecords.h"
#include "gifts/skins/Skin.h"
#include "menus/MenuManager.h"
#include "rooms/saving/SaveManager.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class DailyGiftsTest : public TownFixture {
protected:
    DailyGiftsTest() : TownFixture("Cafe") {}

    static DailyGiftManager& Gifts() { return *FindManager<DailyGiftManager>(); }
    static SaveManager& Saves() { return *FindManager<SaveManager>(); }
    static std::string GetRoom() { return FindManager<RoomManager>()->GetCurrentRoomName(); }
    DailyGiftMenu& Window() { return *world->scenes.FindFirst<DailyGiftMenu>(Include::Inactive); }
    /// As if all up to this one had been collected, the last one yesterday.
    static void SetCollected(int32_t index) {
        Gifts().giftIndex = index;
        Gifts().SaveDailyGiftIndex();
        GiftRecords(Saves()).SetDailyGiftTimer(GiftRecords::GetToday() - 1);
    }
    /// The gift of that day, once the child was brought to it.
    GameObject* CollectAfter(int32_t index) {
        SetCollected(index);
        Arrive([&] { Gifts().TryToCollectGift(); });
        return Gifts().data->GetDailyGift(index + 1).reference.GetGameObject();
    }
    static bool CanBeTaken(const GameObject& thing) {
        return thing.GetTransform().GetWorldScale().x > 0.99f &&
               thing.GetComponent<Draggable>()->draggableCollider->IsEnabled();
    }
};

TEST_F(DailyGiftsTest, AGiftIsDueFromMidnightOnAndTheWaitGoesOnInTheNextRoom) {
    device->time = DateTime(2026, 5, 4, 23, 59);
    GiftRecords(Saves()).SetDailyGiftIndex(0);
    GiftRecords(Saves()).AutoSetDailyGiftTimer();
    GoTo("Kitchen");
    world->Run(130);
    EXPECT_FALSE(Window().isShown);
    device->time = DateTime(2026, 5, 5, 0, 0, 1);
    // A sibling that shares the rooms has no gifts to give.
    device->package.identifier = "karrow.farm";
    GoTo("Bedroom");
    world->Run(130);
    EXPECT_FALSE(Window().isShown);
    device->package.identifier = "karrow.playroom";
    GoTo("Kitchen");
    world->Run(101);
    EXPECT_FALSE(Window().isShown);
    GoTo("Bedroom");
    world->Run(16);
    EXPECT_FALSE(Window().isShown);
    // Whatever fills the screen is played to its end.
    Gifts().enableDailyGifts = false;
    world->Run(10);
    EXPECT_FALSE(Window().isShown);
    Gifts().enableDailyGifts = true;
    world->Run(0.1f);
    EXPECT_TRUE(Window().isShown);
    Window().collectLaterButton->interactable = true;
    Window().collectLaterButton->Click();
    // It flies to its corner.
    const Transform& waiting = Find("gift that waits")->GetTransform();
    const float start = waiting.GetPosition().x;
    world->Run(1);
    EXPECT_GT(waiting.GetPosition().x, start + 1);
    GoTo("Kitchen");
    world->Run(10);
    EXPECT_FALSE(Window().isShown);
    Gifts().ResetCollectLaterStatus();
    GoTo("Bedroom");
    world->Run(4);
    EXPECT_TRUE(Window().isShown);
}

TEST_F(DailyGiftsTest, AGiftThatIsTakenBackIsTheNextOneAgain) {
    for (const auto& [collected, left] :
         std::initializer_list<std::pair<int, int>>{{-1, -1}, {0, -1}, {3, 2}, {8, 6}}) {
        SetCollected(collected);
        Gifts().RemoveDailyGift();
        EXPECT_EQ(Gifts().giftIndex, left);
        EXPECT_EQ(GiftRecords(Saves()).GetDailyGiftIndex(), left);
    }
}

TEST_F(DailyGiftsTest, TheWindowTicksOffWhatWasCollectedAndRevealsTheNextGift) {
    struct Case {
        int32_t collected;
        int ticks;
        bool hasReveal;
    };
    for (const Case c : {Case{-1, 0, true}, Case{2, 3, true}, Case{6, 7, false}}) {
        SetCollected(c.collected);
        Gifts().ShowCurrentDayGiftWindow();
        const DailyGiftMenu& window = Window();
        int ticks = 0;
        for (const Transform* day : window.giftParent->GetChildren())
            ticks += day->FindChild("plate/tick")->GetGameObject().IsActiveSelf();
        EXPECT_EQ(ticks, c.ticks);
        EXPECT_FALSE(window.collectButton->interactable);
        world->Run(1.2f);
        EXPECT_EQ(window.collectButton->interactable, !c.hasReveal);
        world->Run(1);
        EXPECT_TRUE(window.collectButton->interactable && window.collectLaterButton->interactable);
        if (c.hasReveal) {
            const Transform* today = window.giftParent->GetChild(c.collected + 1)->FindChild("plate");
            EXPECT_EQ(today->GetComponent<Image>()->sprite, window.currentIconBG);
            EXPECT_EQ(today->GetComponentInChildren<Text>()->text, "\u2665");
        }
        Window().HideImmediate();
        EXPECT_EQ(window.giftParent->GetParent()->GetChildCount(), 4);  // nothing of the reveal is left
    }
}

TEST_F(DailyGiftsTest, AToyGrowsWhereItLiesAndIsSavedFullGrown) {
    GoTo("Kitchen");
    GameObject* duck = Find("gift-duck");
    EXPECT_EQ(duck->GetTransform().GetLocalScale().x, 0);
    EXPECT_FALSE(CanBeTaken(*duck));
    GoTo("Cafe");
    duck = CollectAfter(-1);
    EXPECT_EQ(GetRoom(), "Kitchen");
    world->Run(0.6f);
    EXPECT_FALSE(CanBeTaken(*duck));
    GoTo("Cafe");
    GoTo("Kitchen");
    world->StepFrames(2);
    EXPECT_TRUE(CanBeTaken(*Find("gift-duck")));
    EXPECT_EQ(GiftRecords(Saves()).GetDailyGiftIndex(), 0);
    EXPECT_EQ(GiftRecords(Saves()).GetDailyGiftTimer(), GiftRecords::GetToday());
    // Given again, it stays as small as things are where it lies by now.
    Find("gift-duck")->GetTransform().SetLocalScale({0.7f, 0.7f});
    Find("gift-duck")->GetComponent<DailyGiftBase>()->GiveGift();
    world->Run(1.5f);
    EXPECT_FLOAT_EQ(Find("gift-duck")->GetTransform().GetLocalScale().x, 0.7f);
}

TEST_F(DailyGiftsTest, AToyThatGrewAfterARestartStaysWhenTheSevenDaysBeginAnew) {
    SetCollected(0);
    GoTo("Kitchen");
    world->Run(1.5f);
    Gifts().ResetDailyGift();
    GoTo("Cafe");
    GoTo("Kitchen");
    EXPECT_TRUE(CanBeTaken(*Find("gift-duck")));
}

TEST_F(DailyGiftsTest, TheViewGoesToTheGiftWhateverWasOpenBefore) {
    GoTo("Kitchen");
    SetCollected(-1);
    auto& menus = *FindManager<MenuManager>();
    menus.GetMenuCharacter()->Show(0, true);
    world->Run(1);
    ASSERT_TRUE(menus.GetMenuCharacter()->isOpen);
    Gifts().ShowCurrentDayGiftWindow();
    world->Run(2.5f);
    Window().collectButton->Click();
    world->Run(2);
    const MainCameraController& view = FindManager<RoomManager>()->GetGameCameraController();
    const float way = Find("gift-duck")->GetTransform().GetPosition().x - view.GetWorldPosition().x;
    EXPECT_LT(std::abs(way), view.GetCameraSize() / 2 - 0.5f);
}

TEST_F(DailyGiftsTest, AChestSendsItsGiftUpInABubbleThatBurstsInTimeForTheSave) {
    for (const float seconds : {0.4f, 2.0f, 6.0f}) {
        const GameObject* crab = CollectAfter(4);
        ASSERT_TRUE(crab);
        world->Run(seconds);
        EXPECT_EQ(Find("bubble") != nullptr, seconds < 4);
        GoTo("Cafe");
        GoTo("Underwater");
        world->Run(3);
        crab = Find("gift-crab");
        ASSERT_TRUE(crab);
        EXPECT_TRUE(CanBeTaken(*crab)) << seconds;
        EXPECT_FALSE(crab->GetComponent<DraggableSocketHandler>()->InSocket());
        EXPECT_LT(crab->GetTransform().GetPosition().y, 2);
        EXPECT_FALSE(Find("gift-chest")->GetTransform().FindChild("chest/bubble"));
        // Given once more, it is only handed over: what it lies on by then is no bubble.
        crab->GetComponent<DailyGiftBase>()->GiveGift();
        world->Run(4);
        EXPECT_TRUE(crab->IsActiveInHierarchy());
        FindManager<RoomManager>()->ResetAllRooms();
        GoTo("MainMenu");
    }
}

TEST_F(DailyGiftsTest, ALookIsUnwrappedAndThenAllThingsOfTheNameHaveIt) {
    ASSERT_TRUE(CollectAfter(3));
    EXPECT_EQ(GetRoom(), "Bedroom");
    EXPECT_EQ(Gifts().giftIndex, 3);
    world->Run(4);
    EXPECT_EQ(Gifts().giftIndex, 4);
    EXPECT_TRUE(Gifts().enableDailyGifts);
    EXPECT_EQ(Find("armchair")->GetComponent<Skin>()->GetReceivedSkinsCount(), 2);
    // Where there was nothing to choose so far, there is now.
    EXPECT_TRUE(Find("look-button")->IsActiveInHierarchy());
    GoTo("Kitchen");
    EXPECT_EQ(Find("armchair")->GetComponent<Skin>()->GetReceivedSkinsCount(), 2);
}

TEST_F(DailyGiftsTest, AGiftThatCantBeHandedOverStaysDue) {
    // The device is full.
    SetCollected(3);
    device->freeStorageMegabytes = 5;
    Gifts().TryToCollectGift();
    world->Run(1);
    EXPECT_EQ(GetRoom(), "Cafe");
    EXPECT_FALSE(Gifts().ShouldReceiveGift());
    device->freeStorageMegabytes = 5000;
    // The tablet is put aside before the child has left. The window comes again.
    Gifts().TryToCollectGift();
    LoseFocus();
    EXPECT_EQ(GetRoom(), "Cafe");
    world->Run(130);
    EXPECT_TRUE(Window().isShown);
    // The child is called away while it unwraps the gift.
    ASSERT_TRUE(CollectAfter(3));
    world->Run(1);
    GoTo("Cafe");
    world->Run(5);
    EXPECT_EQ(Gifts().giftIndex, 3);
    EXPECT_TRUE(Gifts().enableDailyGifts);
    EXPECT_FALSE(Gifts().ShouldReceiveGift());
    // It comes all the same.
    ASSERT_TRUE(CollectAfter(3));
    world->Run(4);
    EXPECT_EQ(Gifts().giftIndex, 4);
}

TEST_F(DailyGiftsTest, WhatAnOlderVersionRememberedReplacesNothingElse) {
    Saves().commonJson.roomsWithSkins = {"Attic"};
    Saves().SaveCommon();
    Saves().commonJson = {};  // as at the start of the app
    device->GetPreferences().SetInt(DailyGiftManager::KEY_GIFT_INDEX, 2);
    Gifts().LoadGiftIndex();
    EXPECT_EQ(Gifts().giftIndex, 2);
    EXPECT_FALSE(device->GetPreferences().Has(DailyGiftManager::KEY_GIFT_INDEX));
    Saves().commonJson = {};
    EXPECT_EQ(GiftRecords(Saves()).GetDailyGiftIndex(), 2);
    EXPECT_EQ(Saves().commonJson.roomsWithSkins, std::vector<std::string>{"Attic"});
}
