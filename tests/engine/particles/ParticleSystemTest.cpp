/*
 * Runs particle systems in a small test world and checks how many particles live, where they are
 * and how they are drawn. Most tests spawn a system that plays by itself, change a few of its
 * values, let the world run and compare counts with rate times time. Others load effects from
 * content or draw places straight from a shape without a world. Counts often allow for one
 * particle more or less, as a frame may fall on either side of a birth or death.
 */
#include "engine/particles/ParticleSystem.h"

#include "TestDisplay.h"
#include "TestWorld.h"
#include "engine/content/TestContent.h"
#include "engine/core/Copy.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"

using Tests::TestContent;

class ParticleSystemTest : public testing::Test {
protected:
    /// Ten particles a second that stay where they begin and live for two.
    ParticleSystem& Spawn(std::string name = "steam", Transform* parent = nullptr) {
        // Rate and lifetime are the system's defaults and only the speed is set here. Tests count
        // on them: 10 a second living 2 seconds level off at 20.
        ParticleSystem& system = world.Spawn<ParticleSystem>(std::move(name), {}, parent);
        system.startSpeed = 0;
        return system;
    }
    // The test framework builds the fixture anew for each test, so no particles carry over from
    // one to the next.
    TestWorld world;
};

TEST_F(ParticleSystemTest, TheyComeAtTheirRateAndLiveTheirTime) {
    ParticleSystem& steam = Spawn();
    EXPECT_TRUE(steam.IsEmitting());
    world.Run(1);
    EXPECT_NEAR(steam.GetParticleCount(), 10, 1);
    world.Run(3);
    EXPECT_NEAR(steam.GetParticleCount(), 20, 1);
    // From here half a second of the world is one second for the particles. After Stop no new ones
    // come, so of the 20 half are gone after 0.5 seconds and the rest after 1.1, which is 2.2 of
    // their own.
    steam.simulationSpeed = 2;
    steam.Stop();
    EXPECT_FALSE(steam.IsEmitting());
    EXPECT_TRUE(steam.IsPlaying());
    world.Run(0.5f);
    EXPECT_NEAR(steam.GetParticleCount(), 10, 1);
    world.Run(0.6f);
    EXPECT_EQ(steam.GetParticleCount(), 0);
    EXPECT_FALSE(steam.IsPlaying());
    EXPECT_FALSE(steam.IsAlive());

    steam.Play();
    world.Run(0.5f);
    steam.Play();  // changes nothing
    EXPECT_NEAR(steam.GetParticleCount(), 10, 1);
    steam.Pause();
    world.Run(0.5f);
    EXPECT_TRUE(steam.IsPaused());
    EXPECT_NEAR(steam.GetParticleCount(), 10, 1);
    steam.StopAndClear();
    EXPECT_EQ(steam.GetParticleCount(), 0);
    EXPECT_FALSE(steam.IsAlive());

    steam.Play();
    // The time is divided by the speed because RunAhead counts in seconds before the speed is
    // applied. Three seconds of their own are enough to reach the steady 20.
    steam.RunAhead(3 / steam.simulationSpeed);  // longer than any of them lives
    EXPECT_NEAR(steam.GetParticleCount(), 20, 1);
    steam.StopAndClear();

    Time::SetScale(0);  // nothing comes while time stands still
    // Even the burst, due at the very start of a round, has to wait for time to move.
    steam.burst = 5;
    steam.Play();
    world.Run(1);
    EXPECT_EQ(steam.GetParticleCount(), 0);
}

TEST_F(ParticleSystemTest, ARoundEndsUnlessItLoops) {
    ParticleSystem& splash = Spawn();
    splash.burst = 7;
    splash.duration = 0.5f;
    splash.startLifetime = 10;
    world.Run(1.9f);
    // Rounds begin at 0, 0.5, 1 and 1.5 seconds, which makes four bursts of 7, and the steady rate
    // adds 19. With a lifetime of 10 none has died yet.
    EXPECT_NEAR(splash.GetParticleCount(), 4 * 7 + 19, 1);
    splash.StopAndClear();
    splash.loop = false;
    splash.Play();
    world.Run(2);
    // A single round gives one burst of 7 and half a second at 10 a second. The system still
    // counts as playing afterwards, because its particles live on.
    EXPECT_EQ(splash.GetParticleCount(), 7 + 5);
    EXPECT_FALSE(splash.IsEmitting());
    EXPECT_TRUE(splash.IsPlaying());
}

TEST_F(ParticleSystemTest, ItEndsItsObjectWhenNothingBelowLivesEither) {
    ParticleSystem& splash = Spawn();
    ParticleSystem& drops = Spawn("drops", &splash.GetTransform());
    splash.loop = drops.loop = false;
    // The splash itself is over after about 0.2 seconds, but the drops below it emit for 1 second
    // and the last of them dies by 1.5. So at 1.2 the object must still exist, and at 1.7 it must
    // be gone.
    splash.duration = 0.1f;
    splash.startLifetime = 0.1f;
    drops.duration = 1;
    drops.startLifetime = 0.5f;
    splash.stopAction = ParticleStopAction::Destroy;
    // The Ref turns false once the object is destroyed. The plain references must not be used
    // after that, so the last check asks only the Ref.
    const Ref<ParticleSystem> watched = &splash;
    world.Run(1.2f);
    ASSERT_TRUE(watched);
    EXPECT_FALSE(splash.IsPlaying());
    EXPECT_TRUE(splash.IsAlive());
    world.Run(0.5f);
    EXPECT_FALSE(watched);
}

TEST_F(ParticleSystemTest, ItPlaysOnlyWhileActiveAndTakesItsChildrenAlong) {
    ParticleSystem& steam = Spawn();
    ParticleSystem& below = Spawn("below", &steam.GetTransform());
    // Neither starts by itself now, so whatever the child does below comes from calls on its
    // parent.
    steam.playOnStart = below.playOnStart = false;
    steam.StopAndClear();
    EXPECT_FALSE(below.IsAlive());
    steam.Play();
    EXPECT_TRUE(below.IsEmitting());
    steam.Stop(ParticleChildren::Leave);
    EXPECT_TRUE(below.IsEmitting());
    world.Run(0.5f);
    GameObject& cup = world.Spawn("cup");
    // Changing the parent keeps the particles: half a second at 10 a second is still there as 5.
    below.GetTransform().SetParent(&cup.GetTransform());
    EXPECT_NEAR(below.GetParticleCount(), 5, 1);
    // Switching off an object above the system clears its particles, and Play has no effect until
    // it is active again.
    cup.SetActive(false);
    EXPECT_FALSE(below.IsAlive());
    below.Play();
    EXPECT_FALSE(below.IsEmitting());
    // With this set, becoming active starts the system without a call to Play.
    below.playOnStart = true;
    cup.SetActive(true);
    EXPECT_TRUE(below.IsEmitting());
}

TEST_F(ParticleSystemTest, ATrailFollowsTheWayAndNotTheTime) {
    ParticleSystem& trail = Spawn();
    trail.simulationSpace = ParticleSpace::World;
    trail.rateOverTime = 0;
    trail.rateOverDistance = 10;
    // Without a shape, the places measured below come from the movement alone.
    trail.shape.isOn = false;
    world.Run(1);
    EXPECT_EQ(trail.GetParticleCount(), 0);
    // The object covers 3 units in one frame, and at 10 a unit that makes 30 particles. Standing
    // still, before and after, adds none.
    trail.GetTransform().SetPosition({3, 0});
    world.StepFrames();
    EXPECT_NEAR(trail.GetParticleCount(), 30, 1);
    world.StepFrames(5);
    EXPECT_NEAR(trail.GetParticleCount(), 30, 1);
    // All along the way, not in a heap.
    EXPECT_NEAR(trail.GetBounds().center.x, 1.5f, 0.2f);
    // Spread evenly from 0 to 3 they have their middle at 1.5 and reach 1.5 to each side. If all
    // were born at the end of the frame's move, the middle would lie at 3.
    EXPECT_NEAR(trail.GetBounds().extents.x, 1.5f, 0.4f);
}

TEST_F(ParticleSystemTest, TheyFallDriftAndStayBehindOrFollow) {
    struct Case {
        ParticleSpace space;
        float gravity;
        Vector3 force, expected;
    };
    // After one second gravity has moved a particle by 9.8 / 2 = 4.9, down in the world even where
    // the space is local and the object turned. The force of 2 gives 2 / 2 = 1 and does turn with
    // the object, so its right becomes up.
    for (const Case& c : {Case{ParticleSpace::Local, 0, {}, {4, 0}}, Case{ParticleSpace::World, 0, {}, {0, 0}},
                          Case{ParticleSpace::World, 1, {}, {0, -4.9f}}, Case{ParticleSpace::Local, 1, {}, {4, -4.9f}},
                          Case{ParticleSpace::World, 0, {2, 0}, {0, 1}}}) {
        ParticleSystem& drops = Spawn();
        drops.GetTransform().SetAngle(90);  // what is right for the object is up in the world
        drops.simulationSpace = c.space;
        drops.shape.isOn = false;
        drops.rateOverTime = 0;
        drops.burst = 1;
        drops.loop = false;
        drops.gravityModifier = c.gravity;
        drops.isForceOn = true;
        drops.forceOverLifetime = c.force;
        // One frame lets the burst come at the origin before the object moves. Local particles
        // then follow it to x = 4, while those in world space stay at 0.
        world.StepFrames();
        drops.GetTransform().SetPosition({4, 0});
        world.Run(1);
        const Vector3 place = drops.GetBounds().center;
        EXPECT_NEAR(place.x, c.expected.x, 0.01f);
        EXPECT_NEAR(place.y, c.expected.y, 0.2f);
        Object::DestroyNow(&drops.GetGameObject());
    }
}

// The unset values work as "leave it as it is": the Stretch mode and the length of 3 set before
// them survive.
TEST_F(ParticleSystemTest, UnsetRendererValuesChangeNothing) {
    ParticleSystem& drops = Spawn();
    drops.SetRenderMode(ParticleRenderMode::Stretch);
    drops.SetLengthScale(3);
    drops.SetRenderMode(static_cast<ParticleRenderMode>(ParticleSystem::kUnsetMode));
    drops.SetLengthScale(ParticleSystem::kUnset);
    EXPECT_EQ(drops.GetRenderMode(), ParticleRenderMode::Stretch);
    EXPECT_EQ(drops.GetLengthScale(), 3);
}

TEST_F(ParticleSystemTest, ParticlesOfOnePictureAreOneDrawCall) {
    TestDisplay();
    // A half height of 1.5 shows 3 units, or 240 pixels at 80 a unit. Pixel (80, 120) is then x =
    // -1, (240, 120) is x = 1, and (160, 120) lies in the gap between the dots.
    world.Spawn<Camera>("camera", {0, 0, -10}).orthographicSize = 1.5f;
    for (const float x : {-1.f, 1.f}) {
        ParticleSystem& dots = Spawn();
        dots.GetTransform().SetPosition({x, 0});
        dots.shape.isOn = false;
        dots.rateOverTime = 0;
        dots.burst = 5;
        dots.startSize = 1;
        // The red of -1 clamps to 0, so the left dots are green and the right ones yellow. Two
        // colors must not cost a second draw call.
        dots.startColor = Color(x, 1, 0);
        // An empty gradient is white and so leaves the start color as it is.
        dots.colorOverLifetime = Gradient();
    }
    world.StepFrames();
    // Switched on for just the frame whose statistics and picture are checked below.
    TestDisplay().drawsUnseenFrames = true;
    world.StepFrames();
    TestDisplay().drawsUnseenFrames = false;
    const RenderSystem& drawing = world.GetSystem<RenderSystem>();
    EXPECT_EQ(drawing.GetStatistics().drawCalls, 1);
    EXPECT_EQ(drawing.GetStatistics().quads, 10);
    const Pixels picture = TakeTestPicture();  // 80 pixels a unit
    EXPECT_TRUE(LooksLike(picture.At(80, 120), {0, 255, 0, 255}, 8));
    EXPECT_TRUE(LooksLike(picture.At(240, 120), {255, 255, 0, 255}, 8));
    EXPECT_TRUE(LooksLike(picture.At(160, 120), {0, 0, 0, 255}));
}

TEST_F(ParticleSystemTest, TheyAreDescribedInContent) {
    TestContent content;
    // Covers the ways a value can be written: a range as "1.5 to 2.5", a plain number, an object
    // with only its max, and a curve as pairs of time and value. The curve's last pair puts size
    // 1.6 at time 1.
    content.Write("templates/steam.json", R"({"ParticleSystem": {
        "sprite": "steam", "startLifetime": "1.5 to 2.5", "startSpeed": 0.5, "startColor": {"max": "#8CCBF2"},
        "shape": {"type": "Cone", "radius": 0.4}, "sizeOverLifetime": "0 0.5, 1 1.6"
    }})");
    const auto* steam = Resources::Get().Load<ParticleSystem>("steam");
    ASSERT_TRUE(steam);
    EXPECT_EQ(steam->sprite, Sprite::Find("steam"));
    EXPECT_EQ(steam->startLifetime.min, 1.5f);
    EXPECT_EQ(steam->startLifetime.max, 2.5f);
    EXPECT_EQ(steam->startSpeed.max, 0.5f);
    EXPECT_FALSE(steam->startColor.IsConstant());
    EXPECT_EQ(steam->shape.type, ParticleShapeType::Cone);
    EXPECT_EQ(steam->sizeOverLifetime.Evaluate(1), 1.6f);
}

TEST_F(ParticleSystemTest, TheTownsEffectsCanBePlayed) {
    for (const char* name : {"steam", "sparkles", "drops", "splash", "hearts", "bubbles"}) {
        const auto* effect = Resources::Get().Load<ParticleSystem>(name);
        ASSERT_TRUE(effect) << name;
        // What was loaded is a constant template, so a copy of it is what runs in the world. An
        // effect passes only if its first particle comes within 0.3 seconds.
        ParticleSystem& copy = Copy(*effect);
        world.Run(0.3f);
        EXPECT_GT(copy.GetParticleCount(), 0) << name;
        EXPECT_TRUE(copy.sprite) << name;
    }
}

TEST(ParticleShapeTest, ParticlesBeginWhereTheShapeSays) {
    // Two triangles make up the unit square. They share the diagonal from (0, 0) to (1, 1), which
    // therefore counts as an edge in the last case.
    const auto square = std::make_shared<ParticleMesh>(std::vector<Vector3>{{0, 0}, {1, 0}, {1, 1}, {0, 1}},
                                                       std::vector<uint16_t>{0, 1, 2, 0, 2, 3});
    // Each case changes a fresh shape of radius 2, then gives a rule that every single place must
    // keep and the average of all places.
    struct Case {
        const char* name;
        std::function<void(ParticleShape&)> set;
        std::function<bool(Vector3)> holds;
        Vector2 middle;
    };
    const std::vector<Case> cases{
        {"disc", [](ParticleShape&) {}, [](Vector3 p) { return p.Length() <= 2.001f; }, {0, 0}},
        {"rim",
         [](ParticleShape& s) { s.radiusThickness = 0; },
         [](Vector3 p) { return std::abs(p.Length() - 2) < 1e-3f; },
         {0, 0}},
        {"quarter",
         [](ParticleShape& s) {
             // The middle of a quarter disc lies at 4 * 2 / (3 * pi), about 0.85, on both axes.
             s.type = ParticleShapeType::Circle;
             s.arc = 90;
         },
         [](Vector3 p) { return p.x >= -1e-3f && p.y >= -1e-3f; },
         {0.85f, 0.85f}},
        {"ring",
         [](ParticleShape& s) { s.type = ParticleShapeType::Donut; },
         [](Vector3 p) { return std::abs(p.Length() - 2) <= 0.501f; },
         {0, 0}},
        {"wide box",
         [](ParticleShape& s) {
             // A box takes its size from the scale and not from the radius: 8 wide gives 4 to each
             // side of the middle.
             s.type = ParticleShapeType::Box;
             s.scale = {8, 1, 1};
         },
         [](Vector3 p) { return std::abs(p.x) <= 4 && std::abs(p.y) <= 0.5f; },
         {0, 0}},
        {"mesh",
         [&](ParticleShape& s) {
             s.type = ParticleShapeType::Mesh;
             s.mesh = square;
         },
         [](Vector3 p) { return p.x >= 0 && p.x <= 1 && p.y >= 0 && p.y <= 1; },
         {0.5f, 0.5f}},
        {"edges",
         [&](ParticleShape& s) {
             s.type = ParticleShapeType::Mesh;
             s.mesh = square;
             s.meshPlace = ParticleMeshPlace::Edge;
         },
         [](Vector3 p) { return p.x == 0 || p.x == 1 || p.y == 0 || p.y == 1 || std::abs(p.x - p.y) < 1e-3f; },
         {0.5f, 0.5f}},
    };
    // The fixed seed gives the same draws in every run, so the tolerances below cannot fail by
    // chance now and then.
    Random random(1);
    for (const Case& c : cases) {
        ParticleShape shape;
        shape.radius = 2;
        c.set(shape);
        Vector3 sum;
        for (int i = 0; i < 4000; ++i) {
            const Vector3 place = shape.Draw(random).position;
            EXPECT_TRUE(c.holds(place)) << c.name << " " << place.x << " " << place.y;
            sum += place / 4000;
        }
        // The average catches shapes that crowd to one side although each place is allowed. Over
        // 4000 draws even the wide box strays by only about 0.04, well within 0.12.
        EXPECT_NEAR(sum.x, c.middle.x, 0.12f) << c.name;
        EXPECT_NEAR(sum.y, c.middle.y, 0.12f) << c.name;
    }
}
