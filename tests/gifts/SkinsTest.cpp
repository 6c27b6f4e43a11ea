#include "TestDisplay.h"
#include "TestFolder.h"
#include "content/TownFixture.h"
#include "engine/device/Files.h"
#include "gifts/skins/Skin.h"
#include "gifts/skins/SkinsManager.h"
#include "rooms/saving/SaveManager.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class SkinsTest : public TownFixture {
protected:
    SkinsTest() : TownFixture("Salon") {}

    static SkinsManager& Skins() { return *FindManager<SkinsManager>(); }
    static SaveManager& Saves() { return *FindManager<SaveManager>(); }
    Skin& Sofa() { return *Find("salon-sofa")->GetComponent<Skin>(); }
    static std::string GetPicture(const Skin& thing, int part = 0) {
        const auto sprite = thing.spriteRenderers[part]->GetSprite();
        return sprite ? sprite->GetName() : "";
    }
    static SkinStateInfo* FindState(const std::string& thing) {
        for (SkinStateInfo& state : Saves().commonJson.skinStateInfos)
            if (state.key == thing) return &state;
        return nullptr;
    }
    void Tap(const std::string& button) {
        Find(button)->GetComponent<Clickable>()->SimulateTap();
        world->StepFrames();
    }
};

TEST_F(SkinsTest, AChildLeafsThroughTheLooksAndTakesOne) {
    ASSERT_EQ(GetPicture(Sofa()), "salon-sofa");
    EXPECT_TRUE(Sofa().SetActive(true));
    Tap("brush");
    Tap("previous");  // before the first one comes the last
    EXPECT_EQ(Find<SkinController>()->skinPreviewIcon->GetSprite()->GetName(), "salon-sofa-mint");
    EXPECT_EQ(GetPicture(Sofa()), "salon-sofa");
    Tap("apply");
    EXPECT_EQ(GetPicture(Sofa()), "salon-sofa-mint");
    EXPECT_FALSE(Find<SkinController>());
    GoTo("Cafe");
    GoTo("Salon");
    EXPECT_EQ(GetPicture(Sofa()), "salon-sofa-mint");
    // It has closed on the way out.
    Sofa().SetActive(true);
    Tap("brush");
    EXPECT_TRUE(Find<SkinController>());
    GoTo("Cafe");
    EXPECT_FALSE(Find<SkinController>());
}

TEST_F(SkinsTest, WhatAnotherAppHasChosenOrGivenCounts) {
    GoTo("Cafe");
    FindState("salon-sofa")->_selectedIndex = 1;
    Saves().SaveCommon();
    GoTo("Salon");
    EXPECT_EQ(GetPicture(Sofa()), "salon-sofa-mint");
    GoTo("Cafe");
    FindState("salon-sofa")->_selectedIndex = 7;
    Saves().SaveCommon();
    GoTo("Salon");
    EXPECT_EQ(GetPicture(Sofa()), "salon-sofa");
    EXPECT_EQ(FindState("salon-sofa")->_selectedIndex, 0);
}

TEST_F(SkinsTest, ALookThatComesToOneArmchairTakesNoneFromTheOther) {
    const std::vector<std::string> before = {"ARMCHAIR_PLAIN", "ARMCHAIR_BEE"};
    Saves().commonJson.skinStateInfos.push_back({"armchair", before, 0});
    Saves().SaveCommon();
    // Something fills the screen while the room opens.
    FindManager<DailyGiftManager>()->enableDailyGifts = false;
    GoTo("Kitchen");
    FindManager<DailyGiftManager>()->enableDailyGifts = true;
    Skin& armchair = *Find("armchair")->GetComponent<Skin>();
    EXPECT_TRUE(armchair.AddSkin(Skins().data->GetSkinByTag("ARMCHAIR_CLOUD")->skinTag.Get()));
    GoTo("Bedroom");
    EXPECT_EQ(Find("armchair")->GetComponent<Skin>()->GetReceivedSkinsCount(), 3);
}

TEST_F(SkinsTest, ThingsOfOneNameShowTheSameLookWhateverCameToThemFirst) {
    const auto get = [](const char* name) { return Skins().data->GetSkinByTag(name)->skinTag.Get(); };
    GoTo("Kitchen");
    Find("armchair")->GetComponent<Skin>()->AddSkin(get("ARMCHAIR_BEE"));
    GoTo("Cafe");
    // Another app has got them in another order, and has chosen.
    FindState("armchair")->skinTags = {"ARMCHAIR_PLAIN", "ARMCHAIR_UNKNOWN", "ARMCHAIR_CLOUD", "ARMCHAIR_BEE"};
    FindState("armchair")->_selectedIndex = 2;
    Saves().SaveCommon();
    for (const char* room : {"Kitchen", "Bedroom"}) {
        GoTo(room);
        EXPECT_EQ(GetPicture(*Find("armchair")->GetComponent<Skin>()), "armchair-cloud-feet") << room;
    }
}

TEST_F(SkinsTest, BrushAndStripAreWithinReach) {
    GoTo("Kitchen");
    Skin& armchair = *Find("armchair")->GetComponent<Skin>();
    armchair.AddSkin(Skins().data->GetSkinByTag("ARMCHAIR_CLOUD")->skinTag.Get());
    const MainCameraController& view = FindManager<RoomManager>()->GetGameCameraController();
    const auto isSeen = [&](const Component& part) {
        const float way = part.GetTransform().GetPosition().x - view.GetWorldPosition().x;
        return std::abs(way) < view.GetCameraSize() / 2 - 0.3f;
    };
    Skins().ActivateAndAnimateNewSkinNotification();
    ASSERT_FALSE(isSeen(armchair));
    Find("look-button")->GetComponent<Button>()->Click();
    world->Run(1);
    EXPECT_TRUE(isSeen(*armchair.skinReceivedIcon));
    // Nobody stands before it, but it is saved with the armchair.
    EXPECT_FALSE(armchair.skinReceivedIcon->GetTransform().GetParent());
    LoseFocus();
    EXPECT_EQ(armchair.skinReceivedIcon->GetTransform().GetParent(), &armchair.GetTransform());
    // At the edge of the view the strip keeps all its arrows.
    const float edge = view.GetWorldPosition().x + view.GetCameraSize() / 2;
    Skins().ShowController(armchair, edge, 2, {armchair.skinTags[0]});
    EXPECT_TRUE(isSeen(*Find<SkinController>()->nextSkinButton));
}

TEST_F(SkinsTest, ARoomThatOpensWritesOnlyWhatHasChanged) {
    GoTo("Cafe");
    const std::string file = Saves().GetCommonPath();
    const auto written = std::filesystem::last_write_time(file);
    const auto indexBefore = Saves().commonJson.SaveIndex;
    Skins().SaveSkin("salon-sofa", {Skins().data->skins[0].skinTag}, 0);
    EXPECT_NE(std::filesystem::last_write_time(file), written);
    const auto changed = std::filesystem::last_write_time(file);
    Skins().SaveSkin("salon-sofa", {Skins().data->skins[0].skinTag}, 0);
    Skins().SaveSkinSelectedIndex("salon-sofa", 0);
    EXPECT_EQ(std::filesystem::last_write_time(file), changed);
    EXPECT_EQ(Saves().commonJson.SaveIndex, indexBefore);
}

TEST_F(SkinsTest, ALookWithFewerPicturesLeavesTheOtherPartsAsTheyAre) {
    Skin& sofa = Sofa();
    auto& extra = world->Spawn<SpriteRenderer>("cushion");
    extra.SetSprite(Sprite::Find("cup-sun"));
    sofa.spriteRenderers.push_back(&extra);
    int changes = 0;
    sofa.OnSkinChanged.Add(&sofa, [&] { ++changes; });
    sofa.Show(1);
    EXPECT_EQ(GetPicture(sofa, 0), "salon-sofa-mint");
    EXPECT_EQ(GetPicture(sofa, 1), "cup-sun");
    EXPECT_EQ(changes, 1);
    // One that it has not got changes nothing, and with a single look there is no brush.
    sofa.Show(Skins().data->skins[0].skinTag.Get());
    EXPECT_EQ(GetPicture(sofa), "salon-sofa-mint");
    GoTo("Kitchen");
    EXPECT_FALSE(Find("armchair")->GetComponent<Skin>()->SetActive(true));
}

TEST_F(SkinsTest, TheButtonShowsTheBrushesAndItsBadgeWhatIsNew) {
    const auto isBrushSeen = [&](const std::string& thing) {
        return Find(thing)->GetComponent<Skin>()->skinReceivedIcon->GetGameObject().IsActiveSelf();
    };
    const auto hasStar = [&](const std::string& thing) {
        const Skin& skin = *Find(thing)->GetComponent<Skin>();
        return skin.skinReceivedIcon->GetTransform().GetChild(1)->GetGameObject().IsActiveSelf();
    };
    // The sofa begins with two looks. The second one is new.
    Button& button = *Find("look-button")->GetComponent<Button>();
    const GameObject& badge = button.GetTransform().GetChild(0)->GetGameObject();
    EXPECT_TRUE(badge.IsActiveSelf());
    EXPECT_FALSE(isBrushSeen("salon-sofa"));
    button.Click();
    EXPECT_TRUE(isBrushSeen("salon-sofa") && hasStar("salon-sofa"));
    EXPECT_FALSE(badge.IsActiveSelf());
    button.Click();
    EXPECT_FALSE(isBrushSeen("salon-sofa"));

    // Where there is nothing to choose, there is no button.
    GoTo("Kitchen");
    EXPECT_FALSE(button.GetGameObject().IsActiveSelf());
    const auto& looks = Skins().data->skins;
    Find("armchair")->GetComponent<Skin>()->AddSkin(looks[1].skinTag.Get());
    Skins().ActivateAndAnimateNewSkinNotification();
    EXPECT_TRUE(button.GetGameObject().IsActiveSelf() && badge.IsActiveSelf());
    button.Click();
    EXPECT_TRUE(isBrushSeen("armchair") && hasStar("armchair"));
    EXPECT_FALSE(isBrushSeen("table"));
    GoTo("Entrance");
    EXPECT_FALSE(button.GetGameObject().IsActiveSelf());
    GoTo("Kitchen");
    EXPECT_TRUE(button.GetGameObject().IsActiveSelf());
    EXPECT_FALSE(isBrushSeen("armchair") || badge.IsActiveSelf());
}

TEST_F(SkinsTest, ALookForAnotherRoomBringsTheButtonThere) {
    Button& button = *Find("look-button")->GetComponent<Button>();
    const GameObject& badge = button.GetTransform().GetChild(0)->GetGameObject();
    button.Click();
    ASSERT_FALSE(badge.IsActiveSelf());
    Skins().SaveDirectSkin(*Skins().data->skins[1].skinTag, *FindManager<RoomManager>()->FindRoom("Kitchen"));
    EXPECT_TRUE(badge.IsActiveSelf());
    GoTo("Kitchen");
    EXPECT_TRUE(button.GetGameObject().IsActiveSelf() && badge.IsActiveSelf());
}

TEST_F(SkinsTest, LooksFromAnOlderVersionMoveToTheCommonSaveOnce) {
    Preferences& preferences = device->GetPreferences();
    preferences.SetText("skinreceived", R"({"data": [{"key": "old chair", "indexes": [1, 1, 99, 0]}]})");
    preferences.SetText("skintruckcollected", "karrow.farm,,karrow.farm");
    Skins().HandleStart(*ManagerRunner::FindManagerRunner());
    ASSERT_TRUE(FindState("old chair"));
    EXPECT_EQ(FindState("old chair")->skinTags, (std::vector<std::string>{"ARMCHAIR_STRAWBERRY", "ARMCHAIR_PLAIN"}));
    EXPECT_EQ(Saves().commonJson.gotSkinsFromGames, std::vector<std::string>{"karrow.farm"});
    EXPECT_TRUE(FindState("salon-sofa"));  // as before
    EXPECT_FALSE(preferences.Has("skinreceived") || preferences.Has("skintruckcollected"));
}
