#include "rules/RulesParts.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderColor.h"
#include "rules/holders/DataHolderInt.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "rules/holders/DataHolderString.h"
#include "rules/holders/DataHolderTransform.h"
#include "rules/holders/DataHolderVector2.h"

namespace Framework::Actions {

TEST(DataHolders, HandOutTheNextValue) {
    TestWorld world;
    auto& numbers = world.Spawn<DataHolderInt>();
    auto& notes = world.Spawn<Notes>();
    numbers.ValueRequested.push_back({&notes, "AddNumber", {Value(0)}});
    numbers.ValueRequested.resize(1);
    numbers.ValueRequested[0].SetRemap(0, 0);
    EXPECT_EQ(numbers.GetValue(), 0);
    numbers.values = {10, 20, 30};
    EXPECT_EQ(numbers.GetValue(), 20);
    EXPECT_EQ(numbers.GetValue(), 30);
    EXPECT_EQ(numbers.GetValue(), 10);
    EXPECT_EQ(numbers.GetValueAsString(), "20");
    EXPECT_EQ(numbers.GetValue(5), 0);
    EXPECT_EQ(numbers.currentIndex, 1);
    EXPECT_EQ(notes.Take(), "20 30 10 20 ");
    for (int i = 0; i < 20; ++i) {
        const int before = numbers.currentIndex;
        numbers.GetRandomValue();
        EXPECT_NE(numbers.currentIndex, before);
    }
}

TEST(DataHolders, TellEachChange) {
    TestWorld world;
    auto& tags = world.Spawn<DataHolderKeyTag>();
    auto& notes = world.Spawn<Notes>();
    tags.ValueAdded.listeners = {notes.Note("added")};
    tags.ValueRemoved.listeners = {notes.Note("removed")};
    tags.ValueChanged.listeners = {notes.Note("changed")};
    tags.CountChanged.listeners = {notes.Note("count")};
    KeyTag& cup = DataAsset::Make<KeyTag>("cup");
    tags.AddValue(&cup, -1);
    tags.SetValue(&DataAsset::Make<KeyTag>("plate"), 1, true);
    tags.SetValue(&cup, 1, true);
    EXPECT_EQ(notes.Take(), "added count added count changed ");
    EXPECT_TRUE(tags.ValueExists(&DataAsset::Make<KeyTag>("cup")));
    EXPECT_TRUE(static_cast<IValueHolder&>(tags).HoldsValue(&cup));
    EXPECT_EQ(&tags.GetValueType(), &TypeOf<KeyTag>());
    // Places outside of the list.
    tags.RemoveValue(7);
    tags.SetValue(&cup, -3, false);
    tags.SetValue(&cup, 2, false);
    EXPECT_EQ(notes.Take(), "");
    tags.AddValue(&cup, 50);
    tags.RemoveValue(0);
    EXPECT_EQ(notes.Take(), "added count removed count ");
    EXPECT_EQ(tags.values.size(), 2u);
}

TEST(DataHolders, NumbersStayInTheirRange) {
    TestWorld world;
    auto& number = world.Spawn<DataHolderInt>();
    using Type = DataHolderInt::ClampType;
    const struct {
        int start, increment, min, max;
        Type type;
        int end, direction;
    } cases[] = {
        {4, 3, 0, 5, Type::PingPong, 5, -1}, {1, -3, 0, 5, Type::PingPong, 0, 1}, {4, 3, 5, 0, Type::Loop, 0, 1},
        {1, -3, 0, 5, Type::Loop, 5, 1},     {4, 3, 0, 5, Type::Clamp, 5, 1},     {9, 0, 0, 5, Type::Clamp, 9, 1},
    };
    for (const auto& c : cases) {
        number.values = {c.start};
        number.direction = 1;
        number.IncrementAndClampValue(0, c.increment, c.min, c.max, c.type);
        EXPECT_EQ(number.values[0], c.end);
        EXPECT_EQ(number.direction, c.direction);
    }
}

TEST(DataHolders, AnswerWhatDesignersAsk) {
    TestWorld world;
    auto& flags = world.Spawn<DataHolderBool>();
    EXPECT_TRUE(flags.CheckAllTrue());
    flags.values = {true, true, false};
    EXPECT_TRUE(flags.CheckAnyTrue());
    EXPECT_FALSE(flags.CheckAllTrue());
    EXPECT_FALSE(flags.CheckAtLeastTrue(1));
    flags.SetOneRandomTrue();
    EXPECT_TRUE(flags.CheckAtLeastTrue(1));
    flags.SwitchValue(0, true);
    EXPECT_FALSE(flags.CheckAtLeastTrue(1));

    auto& words = world.Spawn<DataHolderString>();
    words.values = {"Hello"};
    EXPECT_TRUE(words.ValueExists("ell", false));
    EXPECT_FALSE(words.ValueExists("ell"));

    auto& points = world.Spawn<DataHolderVector2>();
    points.values = {{3, 0}, {1, 0}};
    EXPECT_EQ(points.GetClosest(nullptr), Vector2(1, 0));
    EXPECT_EQ(points.GetFurthest(nullptr), Vector2(3, 0));
    EXPECT_TRUE(points.IsInRange(1, 1, nullptr));
    EXPECT_FALSE(points.IsInRange(2, 100, nullptr));

    auto& colors = world.Spawn<DataHolderColor>();
    colors.values = {{0.5f, 0.501f, 0, 1}};
    EXPECT_TRUE(colors.ValueExists({0.499f, 0.5f, 0, 1}));
}

TEST(DataHolders, PassValuesOn) {
    TestWorld world;
    auto& from = world.Spawn<DataHolderString>();
    auto& to = world.Spawn<DataHolderString>();
    from.values = {"a", "b"};
    to.TransferValue(&from.GetTransform(), 1, true, -1);
    to.TransferValue(&world.Spawn().GetTransform(), 1, true, -1);
    EXPECT_EQ(to.values, std::vector<std::string>{"b"});
    EXPECT_EQ(from.currentIndex, 1);

    auto& shown = world.Spawn<DataHolderTransform>();
    for (int i = 0; i < 3; ++i) shown.values.push_back(&world.Spawn().GetTransform());
    shown.SetActiveExclusive(1, true);
    EXPECT_FALSE(shown.values[0]->GetGameObject().IsActiveSelf());
    EXPECT_TRUE(shown.values[1]->GetGameObject().IsActiveSelf());
    // Chance passes over those that are gone.
    Object::DestroyNow(&shown.values[0]->GetGameObject());
    for (int i = 0; i < 20; ++i) {
        shown.SetActiveRandomExclusive(i % 2 == 0);
        EXPECT_NE(shown.values[1]->GetGameObject().IsActiveSelf(), shown.values[2]->GetGameObject().IsActiveSelf());
    }
    shown.values.clear();
    shown.SetActiveRandom(true);
}

}  // namespace Framework::Actions
