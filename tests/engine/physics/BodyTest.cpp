/*
 * Drops, pushes, joins and mistreats physics bodies in a small world and compares the outcome with
 * mechanics worked out by hand. Most bodies come from Thing, and many land on the slab from Floor;
 * a test changes transforms or settings, lets TestWorld run for a while and reads places and
 * speeds back. Code and simulation write to the same transform, so many checks depend on whether a
 * step has run since the last change. The last two tests leave mechanics aside: one writes
 * settings found by reflection and reads them back, the other makes random changes and asks that
 * the world survives them.
 */
#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/math/Random.h"
#include "engine/physics/AreaEffector2D.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CapsuleCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/EdgeCollider2D.h"
#include "engine/physics/HingeJoint2D.h"
#include "engine/physics/PhysicsParts.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/PolygonCollider2D.h"
#include "engine/physics/Rigidbody2D.h"

namespace {

// Takes the height of the surface, not of the centre: the slab is 1 thick, so its centre sits half
// a unit lower. This is exact for 0 degrees only, since the slab turns about its centre.
BoxCollider2D& Floor(TestWorld& world, float top = 0, float degrees = 0) {
    auto& floor = world.Spawn<BoxCollider2D>("floor", {0, top - 0.5f});
    floor.SetSize({40, 1});
    floor.GetTransform().SetAngle(degrees);
    return floor;
}

// Puts body and collider on one object, so that moving the returned body's transform moves the
// collider too. The collider keeps its default size, and the tests count on that: a ball or box at
// rest on a floor at 0 has its centre at 0.5.
template <class Collider>
Rigidbody2D& Thing(TestWorld& world, Vector3 position) {
    auto& body = world.Spawn<Rigidbody2D>("thing", position);
    body.GetGameObject().AddComponent<Collider>();
    return body;
}

}  // namespace

TEST(Body, FallsLandsAndComesToRest) {
    TestWorld world;
    Floor(world);
    Rigidbody2D& ball = Thing<CircleCollider2D>(world, {0, 3, 0.25f});
    Rigidbody2D& box = Thing<BoxCollider2D>(world, {5, 3});
    world.Run(0.5f);
    // Free fall: 3 - 9.81 * 0.25 / 2 is about 1.77, still well above the resting height. The
    // tolerance allows for a fall that is summed up step by step.
    EXPECT_NEAR(ball.GetTransform().GetPosition().y, 3 - 9.81f * 0.5f * 0.5f / 2, 0.1f);
    EXPECT_NEAR(ball.GetVelocity().y, -9.81f * 0.5f, 0.2f);
    world.Run(3);
    for (const Rigidbody2D* body : {&ball, &box}) {
        EXPECT_NEAR(body->GetTransform().GetPosition().y, 0.5f, 0.011f);
        EXPECT_TRUE(body->IsAsleep());
    }
    EXPECT_FLOAT_EQ(ball.GetTransform().GetPosition().z, 0.25f) << "Depth is not the body's business";
}

TEST(Body, RollsDownASlope) {
    TestWorld world;
    Floor(world, 0, -15);
    // After the turn the surface below x = 0 lies at about 0.02, so a ball of radius 0.5 starts
    // just clear of it.
    Rigidbody2D& ball = Thing<CircleCollider2D>(world, {0, 0.6f});
    world.Run(2);
    // A rolling disc gains two thirds of g * sin 15, about 1.7 per second squared, which makes
    // some 3.4 units along the slope in 2 s. The bound is loose on purpose of the first short drop
    // and the steps.
    EXPECT_GT(ball.GetTransform().GetPosition().x, 1.5f);
    EXPECT_LT(ball.GetAngularVelocity(), -90) << "Clockwise";
    // Angular velocity is in degrees per second: divided by 57.3 it is in radians, and times the
    // radius 0.5 it is the speed of a ball that rolls without slipping.
    EXPECT_NEAR(ball.GetVelocity().Length(), -ball.GetAngularVelocity() / 57.3f * 0.5f, 0.1f) << "It doesn't slide";
}

TEST(Body, CodeMayMoveItAtAnyTime) {
    TestWorld world;
    Floor(world);
    Rigidbody2D& box = Thing<BoxCollider2D>(world, {0, 0.52f});
    world.Run(2);
    ASSERT_TRUE(box.IsAsleep());
    // No step runs between the two moves, so the far-off place must leave no trace. Setting the
    // position also has to wake the box, or it would hang in the air at 2.
    box.GetTransform().SetY(-9999);
    box.GetTransform().SetY(2);
    world.Run(0.1f);
    EXPECT_FALSE(box.IsAsleep());
    EXPECT_LT(box.GetTransform().GetPosition().y, 2);
    EXPECT_GT(box.GetTransform().GetPosition().y, 1.8f) << "It falls from where it was put";

    // Moved by hand while it is dynamic, it gains no speed from that.
    for (int i = 0; i < 30; ++i) {
        // Each frame shifts the box by a whole unit. If the shift were taken for motion, it would
        // show as speed along x after the step. Clearing the velocity drops what gravity added in
        // the frame before; the last i is 29, hence the place expected below.
        box.GetTransform().SetPosition({static_cast<float>(i), 5});
        box.SetVelocity({});
        world.StepFrames();
    }
    EXPECT_NEAR(box.GetVelocity().x, 0, 1e-5);
    EXPECT_NEAR(box.GetTransform().GetPosition().x, 29, 1e-3);

    // A surface that is taken away lets go of what slept on it.
    box.GetTransform().SetPosition({0, 0.52f});
    world.Run(2);
    ASSERT_TRUE(box.IsAsleep());
    // A sleeping body stays put until something wakes it, so moving the floor has to do that. The
    // surface sinks to -4.5, which leaves the box free to fall about 1.2 units in half a second,
    // from 0.5 to about -0.7.
    world.scenes.FindObject("floor")->GetTransform().SetY(-5);
    world.Run(0.5f);
    EXPECT_LT(box.GetTransform().GetPosition().y, 0);
}

TEST(Body, IsSetDownWhereItLands) {
    // A thing that a child lets go of: it falls past the table that it may not stand on, however fast, and the handler
    // that hears of the landing puts it down for good.
    for (const float height : {1.f, 60.f}) {
        // From 60 the cup arrives at about 34 units per second. That is 0.68 in a step of 0.02 s,
        // several times its height of 0.1, so checking only where it is after each step could miss
        // the shelf, which is a mere line.
        TestWorld world;
        Floor(world);
        auto& table = world.Spawn<EdgeCollider2D>("table", {0, 0.8f});
        auto& shelf = world.Spawn<EdgeCollider2D>("shelf", {0, 0.4f});
        // Mirrored and flat in depth: the cup becomes a child of this transform, and a scale of 0
        // can't be undone by dividing.
        shelf.GetTransform().SetLocalScale({-2, 1, 0});
        Rigidbody2D& cup = Thing<BoxCollider2D>(world, {0, height});
        // An upright cup keeps its extents, so the height that the handler works out stays right.
        cup.SetConstraints(BodyConstraints::FreezeRotation);
        auto& foot = *cup.GetComponent<BoxCollider2D>();
        foot.SetSize({0.05f, 0.1f});
        auto& diary = cup.GetGameObject().AddComponent<Tests::TouchDiary>();
        diary.during = [&](const std::string& entry, Collider2D& other) {
            // Becoming kinematic ends the contact, and that exit calls this handler as well.
            // Without the return it would set the cup down a second time.
            if (!entry.starts_with("enter")) return;
            cup.GetTransform().SetParent(&other.GetTransform());
            // The shelf's top at 0.4 plus half the foot's height, 0.05, puts the centre at 0.45
            // and the underside exactly on the shelf.
            cup.GetTransform().SetY(other.GetBounds().Max().y + foot.GetBounds().extents.y);
            cup.SetBodyType(BodyType::Kinematic);
            // A change of kind keeps the speed, and a kinematic body goes on moving with it.
            // Without this line the cup would sink through the shelf at the speed of its fall.
            cup.SetVelocity({});
        };
        world.GetSystem<PhysicsWorld>().SetIgnored(foot, table, true);
        world.Run(6);
        EXPECT_EQ(diary.entries, (std::vector<std::string>{"enter shelf", "exit shelf"}));
        EXPECT_NEAR(foot.GetBounds().Min().y, 0.4f, 1e-5);
        // The next check comes before any step, so the bounds must follow from the transforms
        // alone. The one after the frames shows that the simulation doesn't drag the cup back.
        shelf.GetTransform().SetY(2);
        EXPECT_NEAR(foot.GetBounds().Min().y, 2, 1e-5) << "It goes where the shelf goes";
        world.StepFrames(3);
        EXPECT_NEAR(foot.GetBounds().Min().y, 2, 1e-5);
    }
}

TEST(Body, KindsMoveAsTheyShould) {
    TestWorld world;
    Rigidbody2D& body = Thing<CircleCollider2D>(world, {0, 0});
    body.SetVelocity({2, 0});
    // Gravity doesn't act on a kinematic body, but its velocity does: 2 units per second for 1 s,
    // and no change in height.
    body.SetBodyType(BodyType::Kinematic);
    world.Run(1, 0.02f);
    EXPECT_NEAR(body.GetTransform().GetPosition().x, 2, 0.01f);
    EXPECT_NEAR(body.GetTransform().GetPosition().y, 0, 1e-5);
    body.SetBodyType(BodyType::Dynamic);
    EXPECT_EQ(body.GetVelocity().x, 2) << "A change of kind keeps the speed";
    world.Step(0.02f);
    EXPECT_NEAR(body.GetVelocity().x, 2, 1e-4);

    body.SetVelocity({});
    body.SetGravityScale(0);
    body.SetMass(2);
    body.AddForce({10, 0});
    EXPECT_EQ(body.GetVelocity().x, 0);
    world.Run(0.1f, 0.02f);
    // Force 10 on mass 2 for 0.02 s gives 0.1. The run holds five steps, so a force that lasted
    // would give 0.5.
    EXPECT_NEAR(body.GetVelocity().x, 10 * 0.02f / 2, 1e-5) << "A force acts for one step";
    body.AddImpulse({3, 0});
    // 3 / 2 = 1.5 comes on top of the 0.1, and no step is needed for it to show.
    EXPECT_NEAR(body.GetVelocity().x, 0.1f + 1.5f, 1e-5) << "An impulse acts at once";
    // The body still moves sideways at 1.6 here. The freeze has to stop that entirely, which is
    // why x is compared exactly, while gravity takes the body down by about 1.2.
    body.SetConstraints(BodyConstraints::FreezeX | BodyConstraints::FreezeRotation);
    body.SetGravityScale(1);
    const float x = body.GetTransform().GetPosition().x;
    world.Run(0.5f);
    EXPECT_EQ(body.GetTransform().GetPosition().x, x);
    EXPECT_LT(body.GetTransform().GetPosition().y, -1);

    body.SetSimulated(false);
    const float y = body.GetTransform().GetPosition().y;
    world.Run(0.5f);
    EXPECT_EQ(body.GetTransform().GetPosition().y, y);
    // Replaces the mass of 2 set above by area times density: a circle of radius 0.5 has the area
    // pi / 4, and the density is 1. It works even though the body isn't simulated now.
    body.SetAutoMass(true);
    EXPECT_NEAR(body.GetMass(), 3.14159f / 4, 1e-4);
}

TEST(Body, FallsUprightBelowAnyParent) {
    // Plain, mirrored, doubled but flat in depth, and halved upside down. None of these may show
    // in how the box falls or how large it is.
    for (const Vector3 scale : {Vector3(1, 1, 1), Vector3(-1, 1, 1), Vector3(2, 2, 0), Vector3(0.5f, -0.5f, 1)}) {
        TestWorld world;
        Floor(world);
        Transform& parent = world.Spawn("parent", {3, 1}).GetTransform();
        parent.SetLocalScale(scale);
        parent.SetAngle(30);
        Rigidbody2D& box = Thing<BoxCollider2D>(world, {1, 3});
        box.GetTransform().SetAngle(10);
        // The box gets its place and angle in the world first and its parent afterwards, so it has
        // to keep them below a parent that is shifted, turned and scaled.
        box.GetTransform().SetParent(&parent);
        Rigidbody2D& held = Thing<BoxCollider2D>(world, {1, 5});
        held.SetBodyType(BodyType::Kinematic);
        // A kinematic body below a falling one: nothing but its parent moves it, so it must stay 2
        // units above the box.
        held.GetTransform().SetParent(&box.GetTransform());
        // Short enough that the box is still in the air and keeps its tilt of 10 degrees. The
        // longer run below lets it land and tip flat.
        world.Run(0.3f);
        EXPECT_NEAR(box.GetTransform().GetPosition().x, 1, 1e-3);
        EXPECT_NEAR(box.GetTransform().GetEulerAngles().z, 10, 0.1f);
        EXPECT_NEAR(held.GetTransform().GetPosition().y - box.GetTransform().GetPosition().y, 2, 1e-3);
        world.Run(3);
        const Bounds bounds = box.GetComponent<Collider2D>()->GetBounds();
        EXPECT_NEAR(bounds.Min().y, 0, 0.02f) << "It lies flat on the floor";
        // Still tilted by 10 degrees, the box would measure 0.5 * (cos 10 + sin 10), about 0.58.
        // The 0.5 also shows that the parent's scale didn't change its size.
        EXPECT_NEAR(bounds.extents.y, 0.5f, 0.01f);
    }
}

TEST(Body, MovesSmoothlyBetweenSteps) {
    TestWorld world;
    Rigidbody2D& body = Thing<CircleCollider2D>(world, {0, 0});
    body.SetGravityScale(0);
    body.SetInterpolation(BodyInterpolation::Interpolate);
    body.SetVelocity({3, 0});
    world.Run(0.2f);
    // A frame here lasts 1/30 s and a step 0.02 s, so a frame holds one step or two. Without
    // interpolation the body would advance by 0.06 or 0.12 in turn instead of an even 3 / 30 =
    // 0.1.
    for (int i = 0; i < 20; ++i) {
        const float before = body.GetTransform().GetPosition().x;
        world.StepFrames();
        EXPECT_NEAR(body.GetTransform().GetPosition().x - before, 0.1f, 1e-3);
    }
}

TEST(Joint, HingesMakeAChainThatHangs) {
    TestWorld world;
    std::vector<Rigidbody2D*> links;
    for (int i = 0; i < 6; ++i) {
        // All links start in one spot although their anchors lie 0.3 apart, so the joints have to
        // pull the chain out to its length themselves.
        Rigidbody2D& link = world.Spawn<Rigidbody2D>("link", {0, 5});
        auto& hinge = link.GetGameObject().AddComponent<HingeJoint2D>();
        hinge.SetAutoConfigureConnectedAnchor(false);
        if (i == 0) {
            link.SetBodyType(BodyType::Kinematic);
        } else {
            hinge.SetConnectedBody(links.back());
            // Link 1 hangs from the centre of link 0, the others 0.3 below the centre of the link
            // before. That leaves four gaps between link 0 and link 5, not five.
            hinge.SetConnectedAnchor({0, i == 1 ? 0 : -0.3f});
        }
        // Drag lets the swinging die down, so that the chain hangs nearly still when its end is
        // measured.
        link.SetDrag(1);
        links.push_back(&link);
    }
    links[5]->AddImpulse({2, 0});
    world.Run(1);
    // Starts at 2 because link 1 has a different anchor from the rest.
    for (int i = 2; i < 6; ++i) {
        const Vector2 hook = links[i - 1]->GetTransform().TransformPoint({0, -0.3f});
        EXPECT_NEAR((hook - Vector2(links[i]->GetTransform().GetPosition())).Length(), 0, 0.05f);
    }
    // The chain follows its first link, and parts where one is destroyed.
    links[0]->GetTransform().SetPosition({1, 6});
    world.Run(8);
    EXPECT_NEAR(links[5]->GetTransform().GetPosition().x, 1, 0.3f);
    EXPECT_NEAR(links[5]->GetTransform().GetPosition().y, 6 - 4 * 0.3f, 0.1f);
    // The pointer in links[3] is dead from here on, and the code below uses only links 1, 2 and 5.
    // Link 5 loses its hold: with a drag of 1 it falls about 20 units in 3 s, while link 2 still
    // hangs near 5.7.
    Object::DestroyNow(&links[3]->GetGameObject());
    world.Run(3);
    EXPECT_LT(links[5]->GetTransform().GetPosition().y, -9);
    EXPECT_GT(links[2]->GetTransform().GetPosition().y, 5);
    // Only the joint between links 0 and 1 gets a limit. The jerk on link 2 reaches it through
    // link 1, and when it gives way both links fall.
    links[1]->GetComponent<HingeJoint2D>()->breakForce = 100;
    links[2]->AddImpulse({0, -50});
    world.Run(2);
    EXPECT_EQ(links[1]->GetComponent<HingeJoint2D>(), nullptr) << "It has to bear too much, and goes";
    EXPECT_LT(links[2]->GetTransform().GetPosition().y, 0);
}

TEST(Effector, AnAreaPushesWhatIsInside) {
    TestWorld world;
    auto& wind = world.Spawn<BoxCollider2D>("wind", {0, 0});
    wind.SetTrigger(true);
    wind.usedByEffector = true;
    wind.GetGameObject().AddComponent<AreaEffector2D>().forceMagnitude = 5;
    // The wind blows along the area's own x axis, so a quarter turn makes it push upwards. With
    // gravity off, all speed that the bodies gain comes from it.
    wind.GetTransform().SetAngle(90);
    Rigidbody2D& inside = Thing<CircleCollider2D>(world, {0, 0});
    Rigidbody2D& outside = Thing<CircleCollider2D>(world, {9, 0});
    inside.SetGravityScale(0);
    outside.SetGravityScale(0);
    world.Run(0.2f);
    EXPECT_GT(inside.GetVelocity().y, 0.5f);
    EXPECT_NEAR(inside.GetVelocity().x, 0, 1e-3);
    EXPECT_EQ(outside.GetVelocity().y, 0);
}

TEST(Physics, EverySettingKeepsItsValue) {
    TestWorld world;
    int count = 0;
    for (const Type* type : Type::All()) {
        // Effectors are recognised by the end of their name, the other parts by their base type.
        const bool isPhysics = type->Is(TypeOf<Collider2D>()) || type->Is(TypeOf<Joint2D>()) ||
                               type->Is(TypeOf<Rigidbody2D>()) || type->fullName.ends_with("Effector2D");
        if (!isPhysics || type->isAbstract) continue;
        Component& component = *world.Spawn("thing").AddComponent(*type);
        type->ForEachField([&](const Field& field) {
            SCOPED_TRACE(type->name + "." + std::string(field.name));
            // Writes one value and reads it back the way the field is stored: a property through
            // its write and read functions, a plain field straight in memory. The type of the
            // argument has to match the field's, since both ways pass untyped pointers.
            auto keeps = [&](auto value) {
                decltype(value) kept{};
                if (field.IsProperty()) {
                    field.write(&component, &value);
                    field.read(&component, &kept);
                } else {
                    *static_cast<decltype(value)*>(field.At(&component)) = value;
                    kept = *static_cast<decltype(value)*>(field.At(&component));
                }
                EXPECT_TRUE(kept == value);
                ++count;
            };
            switch (field.type->kind) {
                case TypeKind::Boolean:
                    // Both values are needed: kept starts out false, so false alone would pass
                    // even if nothing were read, and true alone would pass for a setting stuck at
                    // true.
                    keeps(true), keeps(false);
                    break;
                case TypeKind::Single:
                    // 0.75, like 0.5 and 2 below, has an exact binary form, so comparing with ==
                    // is fair.
                    keeps(0.75f);
                    break;
                case TypeKind::Int32:
                    keeps(3);
                    break;
                case TypeKind::Enumeration:
                    keeps(1);
                    break;
                case TypeKind::Vector2:
                    keeps(Vector2(0.5f, 2));
                    break;
                default:
                    break;
            }
        });
        // Runs the part with all its changed settings in place, so that a combination the
        // simulation can't bear shows up here.
        world.StepFrames(2);
    }
    // Guards against a loop that finds no types or fields and passes without checking anything.
    EXPECT_GT(count, 100);
}

TEST(Physics, NothingThatCodeDoesBreaksIt) {
    Random random(3);
    const float odd[] = {0, 0, 1, 1, -1, 0.001f, 1e-9f, 50, 9999, 1e12f, NAN, INFINITY};
    // Integer leaves out its upper bound, so one number in eight is an odd one. 0 and 1 are listed
    // twice and come up more often than the others.
    auto number = [&] { return random.Integer(0, 8) ? random.Between(-3, 3) : random.Pick(odd); };
    const Type* kinds[] = {&TypeOf<BoxCollider2D>(),  &TypeOf<CircleCollider2D>(),  &TypeOf<CapsuleCollider2D>(),
                           &TypeOf<EdgeCollider2D>(), &TypeOf<PolygonCollider2D>(), &TypeOf<HingeJoint2D>()};
    TestWorld world;
    Floor(world, -4);
    std::vector<Ref<GameObject>> things(60);
    for (int round = 0; round < 1500; ++round) {
        Ref<GameObject>& thing = random.Pick(things);
        // A Ref turns empty once its object is destroyed, so a slot that was emptied, or never
        // filled, gets a new thing when it is drawn.
        if (!thing) {
            thing = &world.Spawn("thing", {random.Between(-5, 5), random.Between(-3, 3)});
            if (random.Integer(0, 3)) thing->AddComponent<Rigidbody2D>();
            for (int i = 0; i < 2; ++i) thing->AddComponent(*random.Pick(kinds));
            if (auto* polygon = thing->GetComponent<PolygonCollider2D>())
                polygon->SetPoints({{0, 0}, {number(), 0}, {number(), number()}, {0.2f, 0.2f}, {0, number()}});
        }
        Transform& place = thing->GetTransform();
        // Either may be null: one thing in three gets no body, and both parts drawn may be hinges.
        auto* collider = thing->GetComponent<Collider2D>();
        auto* body = thing->GetComponent<Rigidbody2D>();
        switch (random.Integer(0, 14)) {
            case 0:
                place.SetLocalPosition({number(), number()});
                break;
            case 1:
                place.SetLocalScale({number(), number(), number()});
                break;
            case 2:
                place.SetAngle(number() * 90);
                break;
            case 3:
                // A parent from below the thing itself would close a loop in the tree.
                if (GameObject* parent = random.Pick(things).Get(); parent && !parent->GetTransform().IsBelow(place))
                    place.SetParent(&parent->GetTransform(), static_cast<Keep>(random.Integer(0, 2)));
                break;
            case 4:
                place.SetParent(nullptr);
                break;
            case 5:
                thing->SetActive(random.Integer(0, 3) != 0);
                break;
            case 6:
                Object::DestroyNow(thing.Get());
                break;
            case 7:
                if (collider) collider->SetEnabled(!collider->IsEnabled());
                break;
            case 8:
                if (collider) collider->SetTrigger(!collider->IsTrigger());
                break;
            case 9:
                if (body) body->SetBodyType(static_cast<BodyType>(random.Integer(0, 3)));
                break;
            case 10:
                if (body) body->SetSimulated(!body->IsSimulated());
                break;
            case 11:
                if (body) body->SetVelocity({number(), number()}), body->AddForce({number(), number()});
                break;
            case 12:
                if (body) body->SetMass(number()), body->SetGravityScale(random.Between(-1, 1));
                break;
            default:
                if (auto* hinge = thing->GetComponent<HingeJoint2D>())
                    if (GameObject* other = random.Pick(things).Get())
                        hinge->SetConnectedBody(other->GetComponent<Rigidbody2D>());
        }
        // Up to several changes pile up between frames, so the world also meets combinations that
        // no single call makes.
        if (round % 3 == 0) world.StepFrames();
    }
    for (const Ref<GameObject>& thing : things)
        if (thing) Object::DestroyNow(thing.Get());
    // A NaN left behind in the world could spoil bodies that come later. A fresh ball has to fall
    // about 1.2 units as usual; the floor at -4 is out of its way.
    auto& ball = Thing<CircleCollider2D>(world, {0, 3});
    world.Run(0.5f);
    EXPECT_LT(ball.GetTransform().GetPosition().y, 2.5f) << "The world still works";
}
