#include "engine/tween/Tween.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/core/TestParts.h"
#include "engine/tween/TransformTweens.h"
#include "engine/tween/TweenAnimation.h"
#include "engine/tween/TweenSequence.h"
#include "engine/tween/TweenTrack.h"

namespace {

using Entries = std::vector<std::string>;

class TweenTest : public testing::Test {
protected:
    TestWorld world;
    Transform& cup = world.Spawn("cup").GetTransform();
    Entries entries;

    /// Writes a word down when called.
    std::function<void()> Note(std::string word) {
        return [this, word] { entries.push_back(word); };
    }
    Entries Take() { return std::exchange(entries, {}); }
    float X() const { return cup.GetLocalPosition().x; }
    /// Lets this much time pass in frames of a hundredth of a second.
    void Wait(float seconds) { world.Run(seconds, 0.01f); }
};

TEST_F(TweenTest, StartsAfterItsDelayAndEndsExactly) {
    const Tween tween = TweenLocalX(cup, 0.7f, 1).SetDelay(0.5f).SetEase(Ease::Linear);
    tween.OnComplete(&cup, Note("completed")).OnKill(&cup, Note("killed"));
    EXPECT_EQ(tween.GetDelay(), 0.5f);
    Wait(0.45f);
    cup.SetLocalX(0.1f);  // what it finds after the delay is its start
    Wait(0.55f);
    EXPECT_NEAR(X(), 0.4f, 1e-4f);
    EXPECT_NEAR(tween.GetElapsed(), 0.5f, 1e-4f);
    EXPECT_TRUE(tween.IsActive());
    EXPECT_EQ(Take(), Entries{});
    Wait(0.5f);
    EXPECT_EQ(X(), 0.7f);
    EXPECT_FALSE(tween.IsActive());
    EXPECT_EQ(Take(), (Entries{"completed", "killed"}));
    cup.SetLocalX(5);
    tween.SetDelay(1).OnComplete(&cup, Note("late")).Kill(KillMode::Complete);
    Tween().SetLoops(3).JumpTo(1);
    Wait(0.1f);
    EXPECT_EQ(X(), 5);
    EXPECT_EQ(Take(), Entries{});
}

TEST_F(TweenTest, WithoutLengthItCompletesInTheNextPhaseOfTweens) {
    const std::function<Tween()> cases[] = {
        [&] { return TweenLocalX(cup, 2, 0); },
        [&] { return TweenLocalX(cup, 2, 9).SetSpeed(0); },
        [&] { return TweenLocalX(cup, 2, 9).SetSpeed(5); },  // it is there already
        [&] { return TweenTime(cup, 0); },
    };
    for (const auto& start : cases) {
        start().OnComplete(&cup, Note("completed"));
        EXPECT_EQ(Take(), Entries{});
        world.StepFrames();
        EXPECT_EQ(Take(), Entries{"completed"});
        EXPECT_EQ(X(), 2);
    }
    // One that starts its successor must not run for ever within a frame.
    std::function<void()> again = [&] {
        entries.push_back("again");
        TweenTime(cup, 0).OnComplete(&cup, again);
    };
    again();
    world.StepFrames(2);
    EXPECT_EQ(Take().size(), 3u);
}

TEST_F(TweenTest, EndsInTheSameFrameAsADelayedCallAndBeforeIt) {
    Tests::Diary& diary = world.Spawn<Tests::Diary>();
    diary.during = [&](const std::string& hook) {
        if (hook != "start") return;
        diary.CallLater(&Tests::Diary::OnDestroy, 0.5f);
        TweenTime(diary, 0.5f).OnComplete(&diary, Note("tween"));
    };
    world.StepFrames(15);
    Tests::Diary::entries.clear();
    EXPECT_EQ(Take(), Entries{});
    world.StepFrames(1);
    EXPECT_EQ(Take(), Entries{"tween"});
    EXPECT_EQ(std::count(Tests::Diary::entries.begin(), Tests::Diary::entries.end(), "destroy Thing"), 1);
}

TEST_F(TweenTest, SpeedCountsTheWholeWay) {
    const Tween move = TweenPosition(cup, {3, 4}, 99).SetSpeed(10),
                grow = TweenScale(cup, 2, 99).SetSpeed(std::sqrt(3.f));
    Wait(0.49f);
    EXPECT_TRUE(move.IsActive());
    Wait(0.01f);
    EXPECT_FALSE(move.IsActive());
    Wait(0.49f);
    EXPECT_TRUE(grow.IsActive());
    Wait(0.02f);
    EXPECT_FALSE(grow.IsActive());
}

TEST_F(TweenTest, Loops) {
    const struct {
        LoopMode mode;
        int count;
        float afterOneAndAQuarter, end;
    } cases[] = {{LoopMode::Restart, 2, 0.25f, 1},
                 {LoopMode::BackAndForth, 2, 0.75f, 0},
                 {LoopMode::BackAndForth, 3, 0.75f, 1},
                 {LoopMode::Add, 2, 1.25f, 2}};
    for (const auto& c : cases) {
        cup.SetLocalX(0);
        const Tween tween = TweenLocalX(cup, 1, 1).SetEase(Ease::Linear).SetLoops(c.count, c.mode);
        tween.OnComplete(&cup, Note("completed"));
        EXPECT_EQ(tween.GetLoops(), c.count);
        Wait(1.25f);
        EXPECT_NEAR(X(), c.afterOneAndAQuarter, 1e-4f);
        EXPECT_EQ(Take(), Entries{});
        Wait(c.count - 1.25f);
        EXPECT_EQ(X(), c.end);
        EXPECT_EQ(Take(), Entries{"completed"});
    }
    const Tween endless = TweenLocalX(cup, 1, 0.1f).SetLoops(Tween::kEndless).OnComplete(&cup, Note("completed"));
    Wait(5);
    endless.Kill(KillMode::Complete);
    EXPECT_FALSE(endless.IsActive());
    EXPECT_EQ(Take(), Entries{});
}

TEST_F(TweenTest, KillingLeavesTheValueOrCompletesAtOnce) {
    Transform& saucer = world.Spawn("saucer", {}, &cup).GetTransform();
    const Tween child = TweenLocalX(saucer, 1, 1);
    TweenLocalX(cup, 1, 1).SetEase(Ease::Linear).OnComplete(&cup, Note("completed")).OnKill(&cup, Note("killed"));
    Wait(0.5f);
    KillTweens(cup);
    Wait(0.1f);
    EXPECT_NEAR(X(), 0.5f, 1e-4f);
    EXPECT_EQ(Take(), Entries{"killed"});

    // Killed while it waits, and its completion starts another on the same object.
    TweenLocalX(cup, 3, 1).SetDelay(9).OnComplete(&cup, [&] { TweenLocalX(cup, 4, 1).SetOwner(&saucer); });
    KillTweens(cup, KillMode::Complete);
    EXPECT_EQ(X(), 3);
    KillTweensOwnedBy(saucer, KillMode::Complete);
    EXPECT_EQ(X(), 4);
    EXPECT_TRUE(child.IsActive());
}

TEST_F(TweenTest, EndsSilentlyWithItsTargetButNotWhileThatIsOff) {
    TweenLocalX(cup, 1, 1).OnComplete(&world.Spawn("ear"), Note("completed"));
    cup.GetGameObject().SetActive(false);
    Wait(0.5f);
    EXPECT_GT(X(), 0.5f);
    const Tween tween = TweenLocalY(cup, 1, 1).OnKill(&world.Spawn("ear"), Note("killed"));
    Object::DestroyNow(&cup.GetGameObject());
    EXPECT_FALSE(tween.IsActive());
    Wait(1);
    EXPECT_EQ(Take(), Entries{});
}

TEST_F(TweenTest, TheLaterOneWinsAndOneAxisLeavesTheOthersAlone) {
    TweenLocalPosition(cup, {1, 1}, 1);
    TweenLocalX(cup, 5, 1);
    Wait(1);
    EXPECT_EQ(cup.GetLocalPosition(), Vector3(5, 1));
}

TEST_F(TweenTest, CallbacksMayDoAnythingAndFailAlone) {
    const Ref<Transform> watched = &cup;
    const Tween neighbour = TweenLocalY(cup, 1, 0.5f).OnComplete(&cup, Note("neighbour"));
    TweenLocalX(cup, 1, 0.5f).OnUpdate(&cup, [&] { neighbour.Kill(); }).OnComplete(&cup, [&]() -> void {
        throw std::runtime_error("spilt");
    });
    TweenLocalZ(cup, 1, 0.5f).OnComplete(&cup, [&] { Object::DestroyNow(&cup.GetGameObject()); });
    TweenLocalX(cup, 9, 0.5f).OnComplete(&world.Spawn("ear"), Note("after its death"));
    Wait(0.6f);
    EXPECT_TRUE(world.TakeLog("spilt"));
    EXPECT_FALSE(watched);
    EXPECT_EQ(Take(), Entries{});
}

TEST_F(TweenTest, PausesJumpsAndRewinds) {
    const Tween tween = TweenLocalX(cup, 1, 1).SetEase(Ease::Linear).SetDelay(1);
    tween.JumpTo(0.25f);
    EXPECT_EQ(X(), 0.25f);
    tween.Pause();
    Wait(0.5f);
    EXPECT_EQ(X(), 0.25f);
    EXPECT_TRUE(tween.IsActive());
    EXPECT_FALSE(tween.IsPlaying());
    tween.Resume();
    Wait(0.25f);
    EXPECT_NEAR(X(), 0.5f, 1e-4f);
    tween.Rewind();
    EXPECT_EQ(X(), 0);
    tween.Resume();
    Wait(1.5f);
    EXPECT_NEAR(X(), 0.5f, 1e-4f);
}

TEST_F(TweenTest, FollowsGameTimeUnlessToldOtherwise) {
    Time::SetScale(0);
    TweenLocalX(cup, 1, 0.5f);
    TweenLocalY(cup, 1, 0.5f).IgnoreTimeScale();
    Wait(0.5f);
    EXPECT_EQ(cup.GetLocalPosition(), Vector3(0, 1));
}

TEST_F(TweenTest, Curves) {
    TweenLocalX(cup, 1, 1).SetEase(AnimationCurve::Linear(0, 0, 1, 0.5f));
    TweenLocalY(cup, 1, 1).SetEase(Ease::Linear).SetEase(AnimationCurve());
    Wait(0.5f);
    EXPECT_EQ(cup.GetLocalPosition(), Vector3(0.25f, 0.5f));
    Wait(0.5f);
    EXPECT_EQ(X(), 0.5f);
}

TEST_F(TweenTest, TurnModes) {
    const struct {
        TurnMode mode;
        float start, end, halfWay, atLast;
    } cases[] = {{TurnMode::ShortestWay, 350, 30, 10, 30},    {TurnMode::ShortestWay, 30, -30, 0, 330},
                 {TurnMode::FullWay, 0, -360, 180, 0},        {TurnMode::FullWay, 350, 30, 190, 30},
                 {TurnMode::AddAboutWorld, 30, 360, 210, 30}, {TurnMode::AddAboutObject, 30, -90, 345, 300}};
    for (const auto& c : cases) {
        cup.SetAngle(c.start);
        TweenRotation(cup, {0, 0, c.end}, 1, c.mode).SetEase(Ease::Linear);
        Wait(0.5f);
        EXPECT_NEAR(DeltaAngle(cup.GetEulerAngles().z, c.halfWay), 0, 0.01f) << c.start << " to " << c.end;
        Wait(0.5f);
        EXPECT_NEAR(DeltaAngle(cup.GetEulerAngles().z, c.atLast), 0, 0.001f) << c.start << " to " << c.end;
    }
}

TEST_F(TweenTest, PunchesAndShakesAreBoundedSmoothAndComeHome) {
    const Vector3 home(0.1f, 0.2f, 0.3f), strength(0.3f, -0.1f, 0);
    const std::function<Tween()> cases[] = {
        [&] { return PunchPosition(cup, strength, 1, 4); },
        [&] { return PunchPosition(cup, strength, 0.25f); },
        [&] { return PunchPosition(cup, strength, 1, 0, 0.3f); },
        [&] { return ShakePosition(cup, strength, 1); },
        [&] { return ShakePosition(cup, strength, 0.5f, 10, 90, ShakeFade::Steady).SetLoops(2); },
        [&] { return ShakePosition(cup, strength, 1, 0, 0); },
    };
    for (const auto& start : cases) {
        cup.SetLocalPosition(home);
        const Tween tween = start();
        float farthest = 0, longestStep = 0;
        Vector3 last = home;
        while (tween.IsActive()) {
            world.Step(0.005f);
            const Vector3 offset = cup.GetLocalPosition() - home, step = cup.GetLocalPosition() - last;
            EXPECT_LE(std::abs(offset.x), 0.3001f);
            EXPECT_LE(std::abs(offset.y), 0.1001f);
            EXPECT_EQ(offset.z, 0);
            farthest = std::max(farthest, std::abs(offset.x));
            longestStep = std::max(longestStep, std::abs(step.x));
            last = cup.GetLocalPosition();
        }
        EXPECT_GT(farthest, 0.1f);
        EXPECT_LT(longestStep, 0.07f);
        EXPECT_EQ(last.x, home.x);
        EXPECT_EQ(last.y, home.y);
    }
}

TEST_F(TweenTest, QuickTapsPushNothingAwayForGood) {
    Tween last;
    for (int tap = 0; tap < 20; ++tap) {
        if (tap % 2) last.Kill();
        last = PunchScale(cup, {0.15f, 0.15f, 0}, 1, 4);
        PunchRotation(cup, {0, 0, 20}, 1, 2);
        Wait(0.07f);
    }
    Wait(1);
    EXPECT_EQ(cup.GetLocalScale(), Vector3::one);
    EXPECT_EQ(cup.GetLocalEulerAngles(), Vector3());

    PunchScale(cup, {0.5f, 0.5f, 0}, 1);
    Wait(0.1f);
    KillTweens(cup);
    cup.SetLocalScale({2, 2, 2});  // someone gives it a new size
    PunchScale(cup, {0.5f, 0.5f, 0}, 1);
    Wait(1);
    EXPECT_EQ(cup.GetLocalScale(), Vector3(2, 2, 2));
}

TEST_F(TweenTest, JumpsInPlace) {
    TweenLocalJump(cup, cup.GetLocalPosition(), 0.2f, 2, 0.4f);
    for (const float height : {0.2f, 0.f, 0.2f, 0.f}) {
        Wait(0.1f);
        EXPECT_NEAR(cup.GetLocalPosition().y, height, 1e-4f);
    }
}

TEST_F(TweenTest, ASequencePlaysItsStepsAndRewindsThem) {
    TweenSequence sequence(cup);
    sequence.Then(TweenLocalX(cup, 1, 1).SetEase(Ease::Linear))
        .Wait(0.5f)
        .Then(TweenLocalX(cup, 3, 1).SetEase(Ease::Linear))
        .At(0, TweenScale(cup, 2, 0.5f).SetDelay(0.5f))
        .OnComplete(&cup, Note("completed"));
    Wait(1.25f);
    EXPECT_EQ(X(), 1);
    EXPECT_EQ(cup.GetLocalScale(), Vector3(2, 2, 2));
    Wait(0.75f);
    EXPECT_NEAR(X(), 2, 1e-4f);
    sequence.Rewind();
    EXPECT_EQ(cup.GetLocalPosition(), Vector3());
    EXPECT_EQ(cup.GetLocalScale(), Vector3::one);
    Wait(0.5f);
    EXPECT_EQ(X(), 0);
    sequence.Resume();
    Wait(2.5f);
    EXPECT_EQ(X(), 3);
    EXPECT_EQ(Take(), Entries{"completed"});
}

TEST_F(TweenTest, ASequenceHopsBackAndForthAfterAPause) {
    TweenSequence sequence(cup);
    sequence.At(0, TweenLocalY(cup, 1, 0.25f).SetEase(Ease::Linear)).At(0, TweenScale(cup, {0.8f, 1.2f, 1}, 0.5f));
    sequence.WaitFirst(1).SetLoops(Tween::kEndless, LoopMode::BackAndForth);
    const std::pair<float, float> heights[] = {{1, 0},         {1.125f, 0.5f}, {1.5f, 1},
                                               {1.875f, 0.5f}, {2.5f, 0},      {4.125f, 0.5f}};
    float now = 0;
    for (const auto& [time, height] : heights) {
        world.Run(time - now, 0.0125f);
        now = time;
        EXPECT_NEAR(cup.GetLocalPosition().y, height, 1e-3f) << time;
    }
}

TEST_F(TweenTest, DesignedAnimationsPlayByThemselvesOrWhenAsked) {
    const auto add = [&](bool autoplay) -> TweenAnimation& {
        TweenAnimation& animation = world.Spawn<TweenAnimation>();
        animation.autoplay = autoplay;
        animation.movements = {{TweenAnimation::Kind::Position, {1, 2, 0}, 0.5f, 0.5f},
                               {.kind = TweenAnimation::Kind::Rotation, .end = {0, 0, 360}, .loops = Tween::kEndless}};
        return animation;
    };
    TweenAnimation &first = add(true), &second = add(false);
    Wait(1.1f);
    EXPECT_EQ(first.GetTransform().GetLocalPosition(), Vector3(1, 2));
    EXPECT_EQ(second.GetTransform().GetLocalPosition(), Vector3());
    second.Play();
    ASSERT_EQ(second.GetTweens().size(), 2u);
    EXPECT_EQ(second.GetTweens()[0].GetLoops(), 1);
    EXPECT_EQ(second.GetTweens()[1].GetLoops(), Tween::kEndless);
    second.GetTweens()[0].OnComplete(&second, Note("completed"));
    Wait(1.1f);
    EXPECT_EQ(Take(), Entries{"completed"});
}

TEST(Ease, AllBeginAndEndExactlyAndKeepTheirNumbers) {
    for (int number = 0; number <= 40; ++number) {
        const Ease ease{number};
        EXPECT_EQ(GetEased(ease, 0), 0);
        EXPECT_EQ(GetEased(ease, 1), 1);
        float last = 0;
        for (int step = 1; step <= 1000; ++step) {
            const float value = GetEased(ease, static_cast<float>(step) / 1000);
            EXPECT_NEAR(value, last, 0.05f) << number << " at " << step;
            last = value;
        }
    }
    EXPECT_EQ(static_cast<int>(Ease::BounceIn), 29);
    EXPECT_EQ(static_cast<int>(Ease::FlashIn), 33);
    EXPECT_EQ(GetEased(Ease{0}, 0.5f), 0.75f);
    EXPECT_GT(GetEased(Ease::BackOut, 0.7f), 1);
    EXPECT_NEAR(GetEased(Ease::CubicInOut, 0.25f), 0.0625f, 1e-6f);
}

}  // namespace
