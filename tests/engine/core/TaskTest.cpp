#include "engine/core/Task.h"

#include <gtest/gtest.h>

#include <thread>

#include "StepUntil.h"
#include "engine/core/ConcurrentMap.h"
#include "engine/core/MainThread.h"
#include "engine/core/TestParts.h"

using namespace Tests;

namespace {

using Lines = std::vector<std::string>;

Task<std::string> Bake(Task<std::string> dough, Lines* log) {
    const std::string kind = co_await dough;
    log->push_back("baking " + kind);
    co_await NextFrame{};
    co_return kind + " bread";
}
Task<> Eat(Task<std::string> bread, std::string who, Lines* log) { log->push_back(who + " eats " + co_await bread); }
Task<> Note(Task<> awaited, std::string text, Lines* log) {
    try {
        co_await awaited;
        log->push_back(text);
    } catch (const std::exception& error) {
        log->push_back(text + " " + error.what());
    }
}
Task<int> Burn(std::string text) {
    co_await NextFrame{};
    throw std::runtime_error(text);
}

/// Says when it goes.
struct Farewell {
    Lines* log;
    std::string text;
    Farewell(Lines* log, std::string text) : log(log), text(std::move(text)) {}
    Farewell(const Farewell&) = delete;
    ~Farewell() { log->push_back(text); }
};

}  // namespace

TEST(Task, SeveralAwaitOneAndGoOnInOrderInTheTaskPhase) {
    TestWorld world;
    Lines log;
    const CompletionSource<std::string> dough;
    const Task<std::string> bread = Bake(dough.GetTask(), &log);
    Eat(bread, "Mia", &log);
    Eat(bread, "Tom", &log);
    world.StepFrames(2);
    EXPECT_EQ(log, Lines{});

    EXPECT_TRUE(dough.Complete("rye"));
    EXPECT_FALSE(dough.Complete("oat"));
    EXPECT_EQ(log, Lines{}) << "Nobody goes on inside the call that completes";
    Time::SetScale(0);
    world.StepFrames();
    EXPECT_EQ(log, Lines{"baking rye"});
    EXPECT_EQ(bread.GetStatus(), TaskStatus::Running);
    world.StepFrames();
    EXPECT_EQ(log, (Lines{"baking rye", "Mia eats rye bread", "Tom eats rye bread"}));
    EXPECT_EQ(bread.GetResult(), "rye bread");
}

TEST(Task, ANextFrameIsNeverThisOne) {
    TestWorld world;
    std::vector<int64_t> frames;
    struct Local {
        static Task<> Watch(std::vector<int64_t>* frames) {
            for (int i = 0; i < 3; ++i) {
                frames->push_back(Time::Frame());
                co_await NextFrame{};
            }
        }
    };
    world.StepFrames();
    MainThread::Run([&] { Local::Watch(&frames); });
    world.StepFrames(4);
    EXPECT_EQ(frames, (std::vector<int64_t>{2, 3, 4}));
}

TEST(Task, WaitsForAnythingThatCanBeAsked) {
    TestWorld world;
    const auto isReady = std::make_shared<bool>(false);
    struct Local {
        static Task<> Wait(std::shared_ptr<bool> isReady) {
            const auto condition = [isReady] { return *isReady; };
            co_await Until{condition};
        }
    };
    const Task<> task = Local::Wait(isReady);
    world.StepFrames(3);
    EXPECT_FALSE(task.IsDone());
    *isReady = true;
    world.StepFrames();
    EXPECT_TRUE(task.IsDone());
    EXPECT_EQ(isReady.use_count(), 1) << "Each copy of the condition goes exactly once";
}

TEST(Task, ErrorsReachWhoeverAwaitsAndOtherwiseTheLog) {
    TestWorld world;
    Lines log;
    struct Local {
        static Task<> Taste(Lines* log) {
            try {
                co_await Burn("black toast");
            } catch (const std::runtime_error& error) {
                log->push_back(error.what());
            }
        }
    };
    Local::Taste(&log);
    Burn("smoke");
    world.StepFrames(2);
    EXPECT_EQ(log, Lines{"black toast"});
    EXPECT_TRUE(world.TakeLog("A task failed: smoke"));
    EXPECT_FALSE(world.TakeLog("black toast"));
}

TEST(Task, ARoutineMayWaitForOne) {
    TestWorld world;
    Lines log;
    struct Local {
        static Routine Wait(Task<> task, Lines* log) {
            co_await task;
            log->push_back("ready");
        }
    };
    const CompletionSource<> source;
    world.Spawn<ToyStove>().StartRoutine(Local::Wait(source.GetTask(), &log));
    world.StepFrames(2);
    EXPECT_EQ(log, Lines{});
    source.Complete();
    world.StepFrames();
    EXPECT_EQ(log, Lines{"ready"});
}

TEST(Task, CancellationReachesDelaysLinksAndTasks) {
    TestWorld world;
    Lines log;
    CancellationSource evening;
    std::optional<CancellationSource> game(std::in_place, std::initializer_list{evening.GetToken()});
    Note(Delay(1, game->GetToken()), "game over", &log);
    Note(Delay(0.1), "short", &log);
    const Task<> unbothered = Delay(0.3, CancellationToken());
    world.Run(0.2f);
    EXPECT_EQ(log, Lines{"short"});
    EXPECT_FALSE(game->IsCancelled());
    evening.Cancel();
    EXPECT_TRUE(game->IsCancelled());
    world.StepFrames();
    EXPECT_EQ(log, (Lines{"short", "game over cancelled"}));
    EXPECT_FALSE(unbothered.IsDone());
    world.Run(0.2f);
    EXPECT_TRUE(unbothered.IsDone());

    // A delay of the source itself ends with the source.
    CancellationSource late, dropped;
    const CancellationToken forgotten = dropped.GetToken();
    late.CancelAfter(0.5);
    dropped.CancelAfter(0.5);
    dropped = CancellationSource();
    world.Run(0.4f);
    EXPECT_FALSE(late.IsCancelled());
    world.Run(0.2f);
    EXPECT_TRUE(late.IsCancelled());
    EXPECT_FALSE(forgotten.IsCancelled());
    EXPECT_EQ(Delay(9, late.GetToken()).GetStatus(), TaskStatus::Cancelled);

    int calls = 0;
    CancellationSource heard;
    Subscription ended = heard.GetToken().OnCancelled([&] { calls += 100; });
    const Subscription kept = heard.GetToken().OnCancelled([&] { ++calls; });
    ended.End();
    heard.Cancel();
    heard.Cancel();
    EXPECT_EQ(calls, 1);
}

TEST(Task, TheFirstOfSeveralIsKnown) {
    TestWorld world;
    const CompletionSource<bool> answer;
    const Task<size_t> first = FirstOf({answer.GetTask(), Delay(0.5)});
    world.Run(0.4f);
    EXPECT_FALSE(first.IsDone());
    world.Run(0.2f);
    EXPECT_EQ(first.GetResult(), 1u);
    answer.Complete(true);
    EXPECT_EQ(FirstOf({answer.GetTask(), Delay(0.5)}).GetResult(), 0u);
}

TEST(Task, WorkMovesToTheWorkersAndBack) {
    TestWorld world;
    struct Local {
        static Task<Lines> Travel() {
            Lines places;
            const auto note = [&] { places.push_back(MainThread::IsCurrent() ? "main" : "worker"); };
            note();
            co_await OnWorker{};
            note();
            co_await NextFrame{};  // a turn of the pool
            note();
            co_await RunOnWorker([] { return 1; });
            note();
            co_await OnMainThread{};
            note();
            const auto count = [text = std::string("a text that is too long to be kept in place")] {
                return text.size();
            };
            places.push_back(std::to_string(co_await RunOnWorker(count)));
            note();
            const auto wait = [nextFrame = Delay(0)] { nextFrame.Wait(); };  // so it is awaited before it ends
            co_await RunOnWorker(wait).Anywhere();
            note();
            co_return places;
        }
    };
    const Task<Lines> journey = Local::Travel();
    StepUntil(world, [&] { return journey.IsDone(); });
    EXPECT_EQ(journey.GetResult(), (Lines{"main", "worker", "worker", "worker", "main", "43", "main", "worker"}));

    const Task<int> failing = RunOnWorker([]() -> int { throw std::runtime_error("lost"); });
    failing.Wait();
    EXPECT_THROW(failing.GetResult(), std::runtime_error);
}

TEST(Task, WhatAnEndedWorldLeftOverNeverGoesOn) {
    Lines log;
    struct Local {
        static Task<> Linger(Task<> gate, Lines* log, std::string name) {
            const Farewell farewell(log, name + " leaves");
            co_await gate;
            log->push_back(name + " goes on");
        }
    };
    const CompletionSource<> gate;
    {
        TestWorld world;
        Local::Linger(Delay(5), &log, "sleeper");
        Local::Linger(gate.GetTask(), &log, "guest");
    }
    EXPECT_EQ(log, Lines{"sleeper leaves"});
    gate.Complete();
    TestWorld next;
    next.StepFrames();
    EXPECT_EQ(log, (Lines{"sleeper leaves", "guest leaves"}));
}

TEST(MainThread, RunsWhatOthersAddInOrderOnceAFrame) {
    TestWorld world;
    std::vector<int> order;
    std::thread([&] {
        for (int i = 0; i < 3; ++i) MainThread::Run([&, i] { order.push_back(i); });
    }).join();
    MainThread::Run([&] {
        MainThread::Run([&] { order.push_back(99); });
        throw std::runtime_error("stumbled");
    });
    MainThread::Run([&] { order.push_back(3); });
    EXPECT_TRUE(order.empty());
    world.StepFrames();
    EXPECT_EQ(order, (std::vector<int>{0, 1, 2, 3}));
    EXPECT_TRUE(world.TakeLog("stumbled"));
    world.StepFrames();
    EXPECT_EQ(order.back(), 99);
}

TEST(ConcurrentMap, OnlyOneThreadGetsAFreeKey) {
    ConcurrentMap<std::string, int> map;
    std::atomic<int> wins = 0;
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t)
        threads.emplace_back([&, t] {
            for (int i = 0; i < 500; ++i) wins += map.AddIfAbsent("key" + std::to_string(i), t);
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(wins, 500);
    EXPECT_EQ(map.GetSnapshot().size(), 500u);
    map.Set("key7", 70);
    EXPECT_EQ(map.Remove("key7"), 70);
    EXPECT_EQ(map.Find("key7"), std::nullopt);
}
