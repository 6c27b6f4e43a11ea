#include <gtest/gtest.h>

#include <set>

#include "TestWorld.h"
#include "engine/content/TestContent.h"
#include "framework/core/ActionDebug.h"
#include "framework/core/Debug.h"
#include "framework/core/DoActionByAdsSymbols.h"
#include "framework/core/DontDestroyMe.h"
#include "framework/core/Logger.h"
#include "framework/core/ObjectPath.h"
#include "framework/core/Randomizer.h"
#include "framework/core/RefCounter.h"
#include "framework/core/SerializableDateTime.h"
#include "framework/core/SerializableType.h"
#include "framework/core/StaticReference.h"
#include "framework/core/Tags.h"

using namespace Framework::Core;
using namespace Framework::Utility;
using Framework::Debug;

TEST(RandomizerTest, DrawsEachNumberOnce) {
    TestWorld world;
    Randomizer randomizer(5, 2);
    for (int round = 0; round < 2; ++round) {
        std::set<int> drawn;
        while (randomizer.GetNumbersLeft()) drawn.insert(randomizer.GetRandom());
        EXPECT_EQ(drawn, (std::set{2, 3, 4, 5}));
        EXPECT_THROW(randomizer.GetRandom(), std::runtime_error);
        EXPECT_NO_THROW(randomizer.GetRandom(true));
        const int last = randomizer.GetLastNumber();
        randomizer.Reset();
        EXPECT_EQ(randomizer.GetLastNumber(), last);
    }
    for (int i = 0; i < 100; ++i) {
        const int last = randomizer.GetLastNumber();
        EXPECT_NE(randomizer.GetSemi(), last);
    }
    Randomizer lonely(7, 7);
    EXPECT_EQ(lonely.GetSemi(), 7);
    EXPECT_EQ(lonely.GetSemi(), 7);
    EXPECT_EQ(Randomizer::NormalizeFloat(1.5f, 2), 150);
    EXPECT_EQ(Randomizer::NormalizeFloat(2.345f, 1), 23);
}

TEST(RandomizerTest, ARangeMayLeaveOutItsEnds) {
    using enum NumberRange::ComparisonMethod;
    const NumberRange range(3, 7);
    EXPECT_TRUE(range.Verify(3) && range.Verify(7) && range.Verify(3, EqMinOnly) && range.Verify(7, EqMaxOnly));
    EXPECT_FALSE(range.Verify(7, EqMinOnly) || range.Verify(3, EqMaxOnly) || range.Verify(3, EqNone) ||
                 range.Verify(8));
    EXPECT_EQ(NumberRange(7, 3).GetArray(), (std::vector{3, 4, 5, 6, 7}));
    EXPECT_EQ(range.ToText(), "[3-7]");
    EXPECT_THROW(NumberRange(1, 1), std::invalid_argument);
}

TEST(RefCounterTest, TellsEachChange) {
    TestWorld world;
    std::vector<uint32_t> counts;
    RefCounter::Handle last;
    {
        RefCounter counter;
        const Subscription subscription =
            counter.CountChanged.Add([&](RefCounter*, uint32_t n) { counts.push_back(n); });
        RefCounter::Handle first = counter.GetHandle();
        last = counter.GetHandle();
        first.Dispose();
        first.Dispose();
        EXPECT_EQ(counter.GetRefCount(), 1u);
        { const RefCounter::Handle brief = counter.GetHandle(); }
        EXPECT_EQ(counts, (std::vector<uint32_t>{1, 2, 1, 2, 1}));
    }
    last.Dispose();  // the counter is gone
    EXPECT_EQ(counts.size(), 5u);
}

TEST(SerializableTest, KeepsMomentsClassesAndPaths) {
    TestWorld world;
    EXPECT_FALSE(SerializableDateTime().GetValue());
    const DateTime noon(2026, 12, 22, 12, 0, 0, 3600);
    EXPECT_EQ(SerializableDateTime(noon).GetValue(), noon);
    EXPECT_EQ(SerializableDateTime(noon.ToUtc()).GetValue()->GetHour(), 11);

    EXPECT_EQ(SerializableType().GetSerializedType(), nullptr);
    EXPECT_EQ(SerializableType(&TypeOf<KeyTag>()).GetSerializedType(), &TypeOf<KeyTag>());

    Tests::TestContent content;
    content.Write("assets/KeyTag.json", R"({"cup": {}})");
    ObjectPath path;
    EXPECT_EQ(path.LoadFromResources<KeyTag>(), nullptr);
    path.Parse("Assets/Resources/Tags/cup.asset");
    EXPECT_EQ(path.TryGetPathInResources(), "cup");
    EXPECT_EQ(path.LoadFromResources<KeyTag>()->GetName(), "cup");
    path.Parse("Assets/cup.asset");
    EXPECT_EQ(path.LoadFromResources<KeyTag>(), nullptr);
    EXPECT_TRUE(world.TakeLog("Framework.Core.KeyTag is not in resources folder!"));
}

TEST(StaticReferenceTest, ANewerOneKeepsItsPlace) {
    TestWorld world;
    const Guid guid = Guid::Of("00112233-4455-6677-8899-aabbccddeeff");
    auto make = [&](const char* name) -> StaticReference& {
        GameObject& object = GameObject::CreateTemplate(name);
        StaticReference& reference = object.AddComponent<StaticReference>();
        reference.SetGuid(guid);
        object.GetTransform().SetParent(&world.Spawn("room").GetTransform());
        return reference;
    };
    StaticReference& first = make("first");
    EXPECT_EQ(first.GetGuid(), guid);
    EXPECT_EQ(StaticReference::Find(guid), &first);
    StaticReference& second = make("second");
    EXPECT_TRUE(world.TakeLog("key of <b>second</b>. It will be overvritten!"));
    Object::DestroyNow(&first);
    EXPECT_EQ(StaticReference::Find(guid), &second);
    Object::DestroyNow(&second);
    EXPECT_EQ(StaticReference::Find(guid), nullptr);
}

TEST(SceneAidsTest, ActAsTheyAreMade) {
    TestWorld world;
    GameObject &lamp = world.Spawn("lamp"), &printer = world.Spawn("printer"), &ads = world.Spawn("ads");
    EXPECT_EQ(world.Spawn<DontDestroyMe>("treasure").GetScene(), world.scenes.GetPersistent());
    ads.SetActive(false);
    auto& action = ads.AddComponent<DoActionByAdsSymbols>();
    action.eventsWhenAdsSymbolsExists.listeners = {{&lamp, "SetActive", {Value(false)}}};
    action.eventsWhenAdsSymbolsDontExists.listeners = {{&printer, "SetActive", {Value(false)}}};
    ads.SetActive(true);
    EXPECT_TRUE(!lamp.IsActiveSelf() && printer.IsActiveSelf());
    printer.AddComponent<ActionDebug>();
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("Please remove all instances of the Print script!"));
}

TEST(LoggerTest, SaysWhereALineComesFrom) {
    TestWorld world;
    Logger::EditorLog("tea");
    EXPECT_TRUE(world.TakeLog("Caller:TestBody Line:" + std::to_string(__LINE__ - 1) + " :tea"));
    Logger::EditorLogJson(SerializableType());
    EXPECT_TRUE(world.TakeLog("{\"_typeId\":0}"));
    Logger::EditorLog("later", true);
    EXPECT_EQ(Logger::Instance().frameLog.size(), 1u);
    Logger::EditorLogWithTrace("here");
    EXPECT_TRUE(world.TakeLog("SaysWhereALineComesFrom"));
}

TEST(DebugTest, WritesWhatMatters) {
    TestWorld world;
    Debug::Log("plain");
    Debug::LogFramework("note");
    EXPECT_TRUE(world.GetLog().empty());
    Debug::LogCat(1, nullptr, 'a', true, "b");
    EXPECT_TRUE(world.TakeLog("1aTrueb"));
    Debug::LogErrorFormat("{1} of {0}, {x} {7}", 3, "one");
    EXPECT_TRUE(world.TakeLog("one of 3, {x} {7}"));
    const GameObject& cup = world.Spawn("cup");
    Debug::LogFormat(&cup, "{0} drops", 1);
    Debug::LogWarningFormat(&cup, "{0} drops", 2);
    Debug::LogErrorFormat(&cup, "{0} drops", 3);
    for (const char* drops : {"1", "2", "3"}) EXPECT_TRUE(world.TakeLog(drops + (" drops [" + cup.ToText()) + "]"));
    Debug::LogFrameworkError("lost");
    EXPECT_TRUE(world.TakeLog("] <color=white>### lost</color>"));
    EXPECT_NE(Debug::FormatMessageString("x", Debug::LOAD_TEXT_COLOR).find("<color=green>### x"), std::string::npos);
}
