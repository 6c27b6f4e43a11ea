#include "content/TownFixture.h"
#include "engine/core/Copy.h"
#include "gadgets/paint/CheckSignature.h"
#include "gifts/DailyGiftManager.h"
#include "gifts/DailySkinChanger.h"
#include "gifts/UnlockedRecords.h"
#include "rooms/saving/SaveManager.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "touch/sockets/Socket.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class ShopDisplayTest : public TownFixture {
protected:
    enum Sign { ToHave, OnItsWay, AtHome };

    ShopDisplayTest() : TownFixture("Shop") {}

    DailySkinChanger& Display() { return *Find<DailySkinChanger>(); }
    DailySkinChanger::DailySkinSet& FindGood(const std::string& item) {
        return *std::ranges::find_if(Display().skins, [&](const auto& good) { return good.item->GetName() == item; });
    }
    Sign GetSign(const std::string& item) {
        const Transform& board = *FindGood(item).buybutton->GetTransform().GetParent();
        int found = -1;
        for (int i = 0; i < 3; ++i) {
            if (!board.GetChild(i)->GetGameObject().IsActiveSelf()) continue;
            EXPECT_EQ(found, -1);
            found = i;
        }
        return static_cast<Sign>(found);
    }
    /// As children see it after a visit elsewhere, on that day.
    void ComeBack(int day) {
        GoTo("ShopUpstairs");
        device->time = DateTime(2026, 1, day, 12);
        GoTo("Shop");
        world->StepFrames(5);
    }
    std::vector<float> GetHeights() {
        std::vector<float> heights;
        for (const Ref<Transform>& set : Display().sets) heights.push_back(set->GetLocalPosition().y);
        return heights;
    }
    Draggable& Spawn(const std::string& name, Transform& parent) {
        return *Copy(*Resources::Get().Load<GameObject>(name), parent).GetComponent<Draggable>();
    }
};

TEST_F(ShopDisplayTest, EachDayShowsAnotherSetAndWhatChildrenHaveLaidOnTheLastOneFalls) {
    ComeBack(1);
    EXPECT_EQ(GetHeights(), (std::vector<float>{200, 0, 400}));
    ComeBack(3);
    EXPECT_EQ(GetHeights(), (std::vector<float>{0, 300, 400}));
    Transform& seat = *FindGood("bee armchair").item->GetChild(0);
    Spawn("egg", seat).GetGameObject().SetName("egg on a chair");
    ComeBack(6);  // the same set again
    EXPECT_EQ(Find("egg on a chair")->GetTransform().GetParent()->GetName(), "bee seat");
    ComeBack(2);
    EXPECT_EQ(GetHeights(), (std::vector<float>{200, 300, 0}));
    world->Run(2);
    EXPECT_LT(Find("egg on a chair")->GetTransform().GetPosition().y, 3);
    EXPECT_EQ(FindGood("toy-top for sale").item->GetParent()->GetName(), "toys");

    Display().overideSet = 5;
    Display().DisplayTodaySkins();
    EXPECT_EQ(Display().overideSet, 2);
}

TEST_F(ShopDisplayTest, ASocketOfTheDisplayKeepsOnlyWhatIsForSale) {
    DailySkinChanger& display = Display();
    auto& socket = GameObject::Create("socket", display.sets[0].Get()).AddComponent<Socket>();
    socket.tags = {Resources::Get().Load<SocketTag>("CONTAINER_BAG")};
    socket.receiveData.snapTransform = &socket.GetTransform();
    const auto atOnce = ReceivingSetting::DisableTweens();
    for (const char* name : {"egg", "toy-whale", "pear"}) {
        Draggable& thing = Spawn(name, *display.sets[0]);
        if (thing.keyTag)
            thing.GetGameObject().AddComponent<Framework::Actions::DataHolderKeyTag>().AddValue(
                display.nodropKeytag.Get(), -1);
        ASSERT_TRUE(socket.TryToReceive(thing.GetComponent<SocketHandlerBase>(), nullptr, nullptr, &atOnce));
    }
    display.DisplayTodaySkins();
    ASSERT_EQ(socket.GetCount(), 1);
    EXPECT_EQ(socket.ElementAt(0)->GetName(), "toy-whale(Clone)");
}

TEST_F(ShopDisplayTest, TheSignFollowsWhatIsBoughtAndDelivered) {
    ComeBack(2);
    DailySkinChanger& display = Display();
    EXPECT_TRUE(display.IsAppInstalled());
    EXPECT_EQ(GetSign("toy-snail for sale"), ToHave);
    // The last good that was tapped is the one that is bought, also without a signature.
    display.BuyItem(FindGood("toy-top for sale").buybutton->GetTransform());
    display.BuyItem(FindGood("toy-snail for sale").buybutton->GetTransform());
    auto* pad = world->scenes.FindFirst<CheckSignature>();
    ASSERT_TRUE(pad);
    world->Run(9);
    EXPECT_FALSE(FindManager<DailyGiftManager>()->IsScreenFree());  // today's gift waits
    EXPECT_EQ(GetSign("toy-snail for sale"), ToHave);
    world->Run(1.5f);
    EXPECT_FALSE(pad->GetGameObject().IsActiveInHierarchy());
    EXPECT_EQ(GetSign("toy-snail for sale"), OnItsWay);
    EXPECT_EQ(GetSign("toy-top for sale"), ToHave);

    display.BuyItem(FindGood("bookcase-mint").buybutton->GetTransform());
    world->Run(10.5f);
    auto& saves = *FindManager<SaveManager>();
    ASSERT_EQ(saves.commonJson.boughtSkins.size(), 1u);
    EXPECT_EQ(saves.commonJson.boughtSkins[0].skinTag, "BOOKCASE_MINT");
    EXPECT_EQ(saves.commonJson.boughtSkins[0].goToRoom, "Bedroom");

    ComeBack(2);
    EXPECT_EQ(GetSign("toy-snail for sale"), OnItsWay);
    EXPECT_EQ(GetSign("bookcase-mint"), OnItsWay);
    UnlockedRecords(saves).SetDeliveredStatus("TOY_SNAIL", true);
    ComeBack(2);
    EXPECT_EQ(GetSign("toy-snail for sale"), AtHome);

    // In a sibling app on a tablet without this one there is nothing to buy.
    device->package.identifier = "karrow.farm";
    Display().SetUpItems(Display().IsAppInstalled());
    EXPECT_EQ(GetSign("toy-top for sale"), AtHome);
}
