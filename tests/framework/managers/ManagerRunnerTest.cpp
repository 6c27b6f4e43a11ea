#include "framework/managers/ManagerRunner.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/input/Input.h"
#include "engine/ui/WiredCall.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/managers/CoreAppPopupLock.h"
#include "framework/managers/ManagerParts.h"
#include "framework/managers/QualitySettingsManager.h"

using namespace Framework::Core;

namespace {

template <class T = NotingManager>
T& Make(std::string letter, int order) {
    NotingManager::notes.clear();
    T& manager = DataAsset::Make<T>(letter);
    manager.letter = letter;
    manager.order = order;
    return manager;
}

std::string TakeNotes() { return std::exchange(NotingManager::notes, {}); }

/// The lock is one for the whole program.
struct ManagerRunnerTest : testing::Test {
    TestWorld world;
    ~ManagerRunnerTest() override { CoreAppPopupLock::waitForCoreAppPopup = false; }
};

}  // namespace

TEST_F(ManagerRunnerTest, ManagersHaveTheirTurnsByTheirOrder) {
    NotingManager &late = Make("c", 10), &early = Make("a", -40), &copied = Make("b", -30);
    std::string ready;
    const Subscription subscription = ManagerRunner::OnManagersReady.Add([&] { ready = NotingManager::notes; });
    ManagerRunner& runner = SpawnRunner({&late, &early}, {&copied});
    EXPECT_EQ(TakeNotes(), "a awake, b awake, c awake, ");
    const std::string events[] = {"before, ", "after, "};
    runner.OnBeforeUpdate.Add(&runner, [&] { NotingManager::notes += events[0]; });
    runner.OnAfterUpdate.Add(&runner, [&] { NotingManager::notes += events[1]; });
    world.StepFrames();
    EXPECT_EQ(ready, "a start, b start, c start, ");
    EXPECT_EQ(TakeNotes(), ready + "before, a update, b update, c update, after, a late, b late, c late, ");
}

TEST_F(ManagerRunnerTest, AListenerThatFailsHoldsNoManagerUp) {
    NotingManager& manager = Make("a", 1);
    ManagerRunner& runner = SpawnRunner({&manager});
    world.StepFrames();
    TakeNotes();
    const auto fail = [] { throw std::runtime_error("a broken listener"); };
    runner.OnBeforeUpdate.Add(&runner, fail);
    runner.OnUnfocus.Add(&runner, fail);
    runner.OnUnfocus.Add(&runner, [] { NotingManager::notes += "saved, "; });
    world.StepFrames();
    runner.OnPause(true);
    EXPECT_EQ(TakeNotes(), "a update, a late, saved, ");
    EXPECT_TRUE(world.TakeLog("OnBeforeUpdate failed") && world.TakeLog("OnUnfocus failed"));
}

TEST_F(ManagerRunnerTest, SharedManagersOutliveTheRunnerAndCopiesDoNot) {
    NotingManager &shared = Make("a", 1), &original = Make("b", 2);
    ManagerRunner& runner = SpawnRunner({&shared}, {&original});
    const Ref<ManagerBase> copy = runner.GetRuntimeManagers()[1];
    world.StepFrames(3);
    Object::DestroyNow(&runner.GetGameObject());
    EXPECT_EQ(shared.updates, 3);
    EXPECT_TRUE(shared.IsAlive() && original.IsAlive());
    EXPECT_EQ(original.updates, 0);
    EXPECT_FALSE(copy);
    EXPECT_EQ(ManagerRunner::FindManagerRunner(), nullptr);
}

TEST_F(ManagerRunnerTest, WiredCallsReachTheCopyThatRuns) {
    NotingManager& original = Make("a", 1);
    const FrameworkEvent event{{{&original, "Ring"}}};
    WiredCall click;
    click.target = &original;
    click.operation = "Ring";
    ManagerRunner& runner = SpawnRunner({}, {&original});
    event.Invoke();
    click.Run();
    EXPECT_EQ(FindManager<NotingManager>()->rings, 2);
    EXPECT_EQ(original.rings, 0);
    Object::DestroyNow(&runner.GetGameObject());
    event.Invoke();
    EXPECT_EQ(original.rings, 1);
}

TEST_F(ManagerRunnerTest, ManagersAreFoundByClass) {
    auto& derived = Make<OtherNotingManager>("a", 1);
    ManagerRunner& runner = SpawnRunner({&derived});
    EXPECT_EQ(runner.GetManager<NotingManager>(), &derived);
    EXPECT_EQ(runner.GetManager(TypeOf<NotingManager>()), nullptr);
    EXPECT_EQ(runner.GetManager(TypeOf<OtherNotingManager>()), &derived);
    TestRooms& rooms = DataAsset::Make<TestRooms>();
    Ref<TestRooms> found = &rooms;
    EXPECT_FALSE(runner.FillManager(found));
    EXPECT_EQ(found, &rooms);
}

TEST_F(ManagerRunnerTest, TheHubAppsLockHoldsManagersAndFocusBack) {
    NotingManager &first = Make("a", 1), &second = Make("b", 2);
    ManagerRunner& runner = SpawnRunner({&first, &second});
    world.StepFrames();
    first.locks = true;
    TakeNotes();
    world.StepFrames(2);
    EXPECT_EQ(TakeNotes(), "a update, a late, b late, a late, b late, ");

    std::string told;
    runner.OnFocus.Add(&runner, [&] { told += "focus "; });
    runner.OnUnfocus.Add(&runner, [&] { told += "unfocus "; });
    for (const bool isPaused : {true, false, true, false}) runner.OnPause(isPaused);
    EXPECT_EQ(told, "unfocus unfocus ");
    CoreAppPopupLock::waitForCoreAppPopup = false;
    CoreAppPopupLock::OnFocusUnlocked();
    EXPECT_EQ(told, "unfocus unfocus focus focus ");
    CoreAppPopupLock::OnFocusUnlocked();
    runner.OnPause(false);
    EXPECT_EQ(told, "unfocus unfocus focus focus focus ");

    // A runner that is gone is told nothing any more.
    CoreAppPopupLock::waitForCoreAppPopup = true;
    runner.OnPause(false);
    runner.OnPause(false);
    Object::DestroyNow(&runner.GetGameObject());
    CoreAppPopupLock::OnFocusUnlocked();
    EXPECT_EQ(told, "unfocus unfocus focus focus focus ");
}

TEST_F(ManagerRunnerTest, TheBackKeyClosesTheAppInTheMainMenuOnly) {
    TestRooms& rooms = DataAsset::Make<TestRooms>();
    SpawnRunner({&rooms});
    for (const bool isMainMenu : {false, true}) {
        rooms.isMainMenu = isMainMenu;
        Input::Get().SetBackKey(true);
        world.StepFrames();
        Input::Get().SetBackKey(false);
        world.StepFrames();
        EXPECT_EQ(world.IsQuitting(), isMainMenu);
    }
}

namespace {

class TwoScenes : public SceneSource {
public:
    const std::vector<std::string>& GetBuildScenes() const override {
        static const std::vector<std::string> names{"boot", "game"};
        return names;
    }
    bool Read(const std::string& name, std::vector<GameObject*>& roots) override {
        roots.push_back(&GameObject::CreateTemplate("root of " + name));
        return true;
    }
};

}  // namespace

TEST_F(ManagerRunnerTest, AReloadStartsFromTheBootScene) {
    world.scenes.SetSource(std::make_unique<TwoScenes>());
    world.scenes.Load(1);
    world.StepFrames();
    NotingManager& manager = Make("a", 1);
    SpawnRunner({&manager});
    world.scenes.LoadAdditive("game");
    world.scenes.LoadAdditive("game");
    world.StepFrames();
    TakeNotes();
    ManagerRunner::FindManagerRunner()->ReloadGame();
    EXPECT_EQ(TakeNotes(), "a reload, ");
    world.StepFrames();
    EXPECT_EQ(ManagerRunner::FindManagerRunner(), nullptr);
    EXPECT_EQ(world.scenes.GetActive().GetName(), "boot");
    EXPECT_EQ(world.scenes.GetLoaded().size(), 2u);  // with the persistent one
}

TEST_F(ManagerRunnerTest, ButtonsHaveTheirPlacesOnTheCanvas) {
    ManagerRunner& runner = SpawnRunner({});
    EXPECT_EQ(runner.GetRightUpperButtonsParent(), nullptr);
    EXPECT_TRUE(world.TakeLog("Framework.Core.ManagerRunner UI Parent GameObject not found!"));
    EXPECT_TRUE(world.TakeLog("Framework.Core.ManagerRunner Right Corner Parent GameObject not found!"));
    GameObject& canvas = world.Spawn("UICanvas");
    for (const char* name : {"popups", "back", "buttons"}) world.Spawn(name, {}, &canvas.GetTransform());
    GameObject& corner = world.Spawn("RightUpperCornerButtons", {}, canvas.GetTransform().GetChild(2));
    EXPECT_EQ(runner.GetUIParent()->GetName(), "buttons");
    EXPECT_EQ(runner.GetRightUpperButtonsParent(), &corner.GetTransform());
}

TEST_F(ManagerRunnerTest, WithoutAManagerOnlyTheWorkEndsThatNeedsIt) {
    EXPECT_FALSE(FindManager<QualitySettingsManager>());
    EXPECT_THROW(GetManager<QualitySettingsManager>(), NoObjectError);
}

TEST_F(ManagerRunnerTest, TheQualityManagerSetsThePace) {
    auto& quality = DataAsset::Make<QualitySettingsManager>();
    quality.TargetFramerate = 45;
    SpawnRunner({&quality});
    EXPECT_EQ(world.targetFrameRate, 45);
}
