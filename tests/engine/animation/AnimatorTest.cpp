#include "engine/animation/Animator.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/animation/AnimationParts.h"
#include "engine/content/TestContent.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/Numbers.h"

using namespace Tests;

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        tail.GetTransform().SetLocalPosition({3, 4});
        cat.order = 7;
    }

    /// A state whose clip moves one property evenly from 0 to 10 within a second.
    static AnimatorState State(std::string name, std::string child, std::string property, bool loops = false) {
        AnimatorState state{std::move(name), {1, loops}};
        state.clip.tracks = {{std::move(child), std::move(property), AnimationCurve::Linear(0, 0, 1, 10)}};
        return state;
    }
    /// Lets the animator begin, showing the first moment of the first clip.
    void Begin() {
        animator.SetController(&controller);
        world.StepFrames();
    }

    TestWorld world;
    Cat& cat = world.Spawn<Cat>("cat");
    GameObject& tail = world.Spawn("tail", {}, &cat.GetTransform());
    Animator& animator = cat.GetGameObject().AddComponent<Animator>();
    AnimatorController& controller = DataAsset::Make<AnimatorController>("cat");
};

TEST_F(AnimatorTest, ClipsMoveWhateverTheyName) {
    struct Case {
        std::string child, property;
        float atHalf;
        std::function<float()> read;
    };
    const Transform& body = cat.GetTransform();
    const Transform& end = tail.GetTransform();
    const std::vector<Case> cases{
        {"", "x", 5, [&] { return body.GetLocalPosition().x; }},
        {"tail", "y", 5, [&] { return end.GetLocalPosition().y; }},
        {"tail", "angle", 5, [&] { return end.GetLocalEulerAngles().z; }},
        {"tail", "scaleX", 5, [&] { return end.GetLocalScale().x; }},
        {"tail", "scale", 5, [&] { return end.GetLocalScale().y; }},
        {"", "Cat.fur.g", 5, [&] { return cat.fur.g; }},
        {"", "Cat.order", 0, [&] { return static_cast<float>(cat.order); }},  // leaps at its keys
        {"", "Cat.enabled", 0, [&] { return static_cast<float>(cat.IsEnabled()); }},
        {"tail", "active", 0, [&] { return static_cast<float>(tail.IsActiveSelf()); }},
    };
    for (const Case& c : cases) controller.states.push_back(State(c.property, c.child, c.property));
    Begin();
    for (const Case& c : cases) {
        const float before = c.read();
        animator.Play(c.property);
        world.Run(0.5f);
        world.StepFrames();
        EXPECT_NEAR(c.read(), c.atHalf, 1e-3f) << c.property;
        world.Run(1);
        EXPECT_NEAR(c.read(), c.property == "active" || c.property == "Cat.enabled" ? 1 : 10, 1e-3f) << c.property;
        animator.Play(&c == &cases[0] ? "y" : "x");
        EXPECT_NEAR(c.read(), &c == &cases[0] ? 0 : before, 1e-3f) << c.property << " returns to its place";
    }
}

TEST_F(AnimatorTest, PicturesFollowEachOther) {
    Ref<Sprite> pictures[] = {Sprite::Find("star"), Sprite::Find("heart"), Sprite::Find("drop")};
    SpriteRenderer& renderer = tail.AddComponent<SpriteRenderer>();
    renderer.SetSprite(pictures[0]);
    AnimatorState wag{"Wag"};
    wag.clip.tracks = {{"tail", "SpriteRenderer.sprite", {}, {{0, pictures[1]}, {0.5f, pictures[2]}}}};
    controller.states = {wag, State("Idle", "", "x")};
    Begin();
    EXPECT_EQ(renderer.GetSprite(), pictures[1]);
    world.Run(0.6f);
    EXPECT_EQ(renderer.GetSprite(), pictures[2]);
    animator.Play("Idle");
    EXPECT_EQ(renderer.GetSprite(), pictures[0]);
}

TEST_F(AnimatorTest, MarksCallTheObjectsOperations) {
    AnimatorState walk = State("Walk", "", "x", true);
    walk.clip.marks = {{0, "Purr"}, {0.5f, "Step", 2}, {1, "Say", 0, "meow"}};
    controller.states = {walk};
    Begin();
    EXPECT_EQ(cat.heard, "");
    world.Run(0.9f);
    EXPECT_EQ(cat.heard, "purr step 2 ");
    world.Run(0.2f);
    EXPECT_EQ(cat.heard, "purr step 2 meow purr ");
    animator.fireEvents = false;
    world.Run(2);
    EXPECT_EQ(cat.heard, "purr step 2 meow purr ");
}

TEST_F(AnimatorTest, AMarkMayEndItsObjectAndAFaultyOneIsNamed) {
    AnimatorState jump = State("Jump", "", "y");
    jump.clip.marks = {{0.1f, "Fly"}, {0.2f, "Fall"}, {0.2f, "Purr"}};
    controller.states = {jump};
    Begin();
    Ref<Cat> watched = &cat;
    world.Run(0.15f);
    EXPECT_TRUE(world.TakeLog("\"Fly\""));
    world.Run(0.1f);
    EXPECT_FALSE(watched);
}

TEST_F(AnimatorTest, AClipMaySwitchItsOwnObjectOff) {
    AnimatorState hide = State("Hide", "", "active");
    hide.clip.tracks[0].curve.keys = {{0, 1}, {0.2f, 0}};
    hide.clip.tracks.push_back({"tail", "x", AnimationCurve::Linear()});
    hide.clip.marks = {{0, "Purr"}, {0.2f, "Purr"}};
    controller.states = {hide};
    Begin();
    world.Run(0.5f);
    EXPECT_FALSE(cat.GetGameObject().IsActiveSelf());
    EXPECT_EQ(cat.heard, "purr ");
}

TEST_F(AnimatorTest, ParametersLeadFromStateToState) {
    controller.states = {State("Idle", "", "x", true), State("Jump", "", "y"), State("Shown", "", "z", true),
                         State("Blink", "", "scale", true)};
    controller.transitions = {{"", "Jump", "Jump"},           {"Jump", "Idle"},
                              {"Idle", "Shown", "IsVisible"}, {"Shown", "Idle", "IsVisible", false},
                              {"", "Blink", "Blink"},         {"", "Idle", "Reset"}};
    controller.parameters = {{"Blink", 0, true}};
    Begin();
    EXPECT_EQ(animator.GetStateName(), "Idle");
    animator.SetTrigger("Jump");
    world.StepFrames();
    EXPECT_EQ(animator.GetStateName(), "Jump");
    world.Run(1.2f);
    EXPECT_EQ(animator.GetStateName(), "Idle");

    animator.SetBool(Animator::GetId("IsVisible"), true);
    world.StepFrames(3);
    EXPECT_EQ(animator.GetStateName(), "Shown");
    animator.SetBool("IsVisible", false);
    world.StepFrames(3);
    EXPECT_EQ(animator.GetStateName(), "Idle");

    // The later of two triggers has the last word.
    animator.SetTrigger("Reset");
    animator.SetTrigger("Jump");
    world.StepFrames();
    EXPECT_EQ(animator.GetStateName(), "Jump");
    animator.SetTrigger("Jump");
    animator.SetTrigger("Reset");
    world.StepFrames();
    EXPECT_EQ(animator.GetStateName(), "Idle");

    animator.SetBool("Blink", true);
    world.StepFrames();
    EXPECT_EQ(animator.GetStateName(), "Blink");
    animator.SetTrigger("Reset");
    world.StepFrames(3);
    EXPECT_EQ(animator.GetStateName(), "Idle");
}

TEST_F(AnimatorTest, AStateMayGlideInFromWhereTheLastOneWas) {
    AnimatorState idle = State("Idle", "", "x"), sit = State("Sit", "tail", "angle");
    idle.clip.tracks = {{"", "x", {{{0, 2}}}}, {"tail", "angle", {{{0, 350}}}}};
    sit.clip.tracks = {{"tail", "angle", {{{0, 10}}}}};
    sit.glide = 0.4f;
    controller.states = {idle, State("Run", "", "x"), sit};
    // A room that was saved in the middle of a run begins with that.
    cat.GetTransform().SetLocalX(7);
    Begin();
    const auto angle = [&] { return Engine::DeltaAngle(0, tail.GetTransform().GetLocalEulerAngles().z); };
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().x, 2, 1e-3f);
    animator.Play("Run");
    world.Run(1.2f);
    animator.Play("Sit");
    world.StepFrames();
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().x, 10, 0.1f);
    EXPECT_NEAR(angle(), -10, 0.5f);
    world.Run(0.2f);
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().x, 6, 1);
    EXPECT_NEAR(angle(), 0, 3) << "takes the shorter way";
    world.Run(0.3f);
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().x, 2, 1e-3f) << "returns to where the first state holds it";
    EXPECT_NEAR(angle(), 10, 1e-3f);
}

TEST_F(AnimatorTest, SwitchingOffAndOnBeginsAnew) {
    controller.states = {State("Idle", "", "x", true), State("Sit", "", "y", true)};
    controller.transitions = {{"", "Sit", "Sits"}, {"Sit", "Idle", "Sits", false}};
    Begin();
    animator.SetBool("Sits", true);
    world.StepFrames(3);
    EXPECT_EQ(animator.GetStateName(), "Sit");
    cat.GetGameObject().SetActive(false);
    animator.SetBool("Sits", true);
    animator.SetTrigger("Unheard");
    animator.Play("Sit");
    EXPECT_EQ(animator.GetStateName(), "");
    cat.GetGameObject().SetActive(true);
    world.StepFrames(3);
    EXPECT_EQ(animator.GetStateName(), "Idle");
}

TEST_F(AnimatorTest, SpeedAndOffsetSetTheStep) {
    controller.states = {State("Idle", "", "x", true)};
    controller.states[0].offset = "Offset";
    controller.transitions = {{"", "Idle", "Again"}};
    Begin();
    animator.SetFloat("Offset", 0.3f);
    animator.SetTrigger("Again");
    animator.speed = 2;
    world.StepFrames();
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().x, 3, 1e-3f);
    world.Run(0.2f);
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().x, 7, 1e-3f);
    animator.speed = 0;
    world.Run(0.2f);
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().x, 7, 1e-3f);
}

TEST_F(AnimatorTest, WhatIsMissingIsNamedAndTheRestMoves) {
    AnimatorState idle = State("Idle", "", "x", true);
    idle.clip.tracks.push_back({"wing", "x", AnimationCurve::Linear()});
    idle.clip.tracks.push_back({"", "Cat.feathers", AnimationCurve::Linear()});
    controller.states = {idle};
    controller.transitions = {{"Idle", "Sleep", "Tired"}};
    Begin();
    animator.Play("Fly");
    EXPECT_TRUE(world.TakeLog("\"Sleep\""));
    EXPECT_TRUE(world.TakeLog("wing"));
    EXPECT_TRUE(world.TakeLog("Cat.feathers"));
    EXPECT_TRUE(world.TakeLog("\"Fly\""));
    world.Run(0.5f);
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().x, 5, 1e-3f);
}

TEST_F(AnimatorTest, ControllersComeFromContent) {
    TestContent content;
    content.Write("assets/kitten.json", R"({
        "class": "AnimatorController",
        "states": [
            {"name": "Idle", "clip": {"loops": true, "tracks": [
                {"child": "tail", "property": "angle", "curve": "0 0, 0.5 20, 1 0"}
            ]}},
            {"name": "Jump", "clip": {"length": 0.4,
                "tracks": [{"property": "y", "curve": "0 0, 0.2 1, 0.4 0"}, 
                           {"child": "tail", "property": "SpriteRenderer.sprite", "frames": [{"sprite": "star"}]}],
                "marks": [{"time": 0.2, "operation": "Say", "text": "hop"}]
            }}
        ],
        "transitions": [{"to": "Jump", "when": "Jump"}, {"from": "Jump", "to": "Idle"}]
    })");
    SpriteRenderer& renderer = tail.AddComponent<SpriteRenderer>();
    animator.SetController(Resources::Get().Load<AnimatorController>("kitten"));
    world.Run(0.5f);
    world.StepFrames();
    EXPECT_NEAR(tail.GetTransform().GetLocalEulerAngles().z, 20, 0.1f);
    animator.SetTrigger("Jump");
    world.Run(0.25f);
    EXPECT_NEAR(cat.GetTransform().GetLocalPosition().y, 1, 0.05f);
    EXPECT_EQ(renderer.GetSprite(), Sprite::Find("star"));
    world.Run(0.5f);
    EXPECT_EQ(cat.heard, "hop ");
    EXPECT_EQ(animator.GetStateName(), "Idle");
}
