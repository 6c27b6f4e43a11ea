#include "framework/core/Interogation.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "framework/core/CoreParts.h"

using namespace Framework::Core;

using Tests::Voter;

TEST(InterogationTest, StopsAtTheAnswerThatDecides) {
    TestWorld world;
    struct {
        bool (Interogation<int>::*question)(int) const;
        bool answer, whenEmpty;
        int asked;
    } cases[] = {{&Interogation<int>::AnyTrue, true, false, 1},
                 {&Interogation<int>::AllTrue, false, true, 2},
                 {&Interogation<int>::AnyFalse, true, false, 2},
                 {&Interogation<int>::AllFalse, false, true, 1}};
    for (const auto& expected : cases) {
        Interogation<int> question;
        EXPECT_EQ((question.*expected.question)(1), expected.whenEmpty);
        Voter* voters[3];
        for (int i = 0; i < 3; ++i) {
            voters[i] = &world.Spawn<Voter>();
            voters[i]->answer = i != 1;
            question.Add(voters[i], &Voter::Vote);
        }
        EXPECT_EQ((question.*expected.question)(5), expected.answer);
        for (int i = 0; i < 3; ++i) EXPECT_EQ(voters[i]->sum, i < expected.asked ? 5 : 0);
    }
}

TEST(InterogationTest, KeepsOneEntryOfEachAndTheirOrder) {
    TestWorld world;
    Voter &a = world.Spawn<Voter>(), &b = world.Spawn<Voter>();
    Interogation<int> question;
    question.AddListener(&a, &Voter::Vote, 5);
    question.Add(&a, &Voter::Vote);
    question.Add(&b, &Voter::Vote);  // gets the order 1 and comes first
    EXPECT_TRUE(question.AnyTrue(0));
    EXPECT_EQ(a.asked, 0);
    question.Remove(&b, &Voter::Vote);
    question.Remove(&b, &Voter::Veto);
    EXPECT_TRUE(question.AnyTrue(0));
    EXPECT_EQ(a.asked, 1);
    question.Add(&b, &Voter::Veto);
    EXPECT_TRUE(question.AnyFalse(0));
    Object::DestroyNow(&b);  // no longer has a say
    EXPECT_FALSE(question.AnyFalse(0));
    question.Remove(&a, &Voter::Vote);
    EXPECT_FALSE(question.AnyTrue(0));

    // A predicate may take itself out while it is asked.
    question.Add(&a, [&](int) {
        question.RemoveOwner(&a);
        return false;
    });
    question.Add(&a, &Voter::Vote);
    EXPECT_TRUE(question.AnyTrue(0));
    EXPECT_FALSE(question.AnyTrue(0));
}
