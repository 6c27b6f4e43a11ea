/*
 * Checks rotations and the transforms built from them. The rotation tests compare turned
 * directions or the angles read back, since one rotation can be written with several sets of
 * angles. The transform tests chain a parent and a child and cover mirrored and flat scales.
 */
#include "engine/math/Quaternion.h"

#include <gtest/gtest.h>

#include "engine/math/AffineTransform.h"

namespace Engine {
namespace {

const Vector3 kRight(1, 0, 0), kUp(0, 1, 0), kForward(0, 0, 1);

// A product of rotations applies its right factor first, so the steps below read backwards: z,
// then x, then y.
TEST(Quaternion, TurnsAboutZThenXThenY) {
    const Quaternion rotation = Quaternion::FromEuler({30, 40, 50});
    const Quaternion steps =
        Quaternion::AngleAxis(40, kUp) * Quaternion::AngleAxis(30, kRight) * Quaternion::AngleAxis(50, kForward);
    EXPECT_EQ(rotation, steps);
    EXPECT_EQ(Quaternion::AboutZ(90) * kRight, kUp);
    EXPECT_EQ(Quaternion::FromEuler({0, 90, 0}) * kForward, kRight);
}

TEST(Quaternion, AnglesReadBackFrom0To360) {
    // Each pair holds the angles set and the angles read. An x beyond 90 comes back as the same
    // rotation in other terms: 100 reads as 80 with y and z at 180. With x at 90 or -90, y and z
    // turn about one axis, so z reads 0 and y takes both: 20 - 30 = -10 gives 350, and 20 + 30
    // gives 50.
    const Vector3 cases[][2] = {
        {{0, 0, 0}, {0, 0, 0}},       {{0, 0, -90}, {0, 0, 270}},    {{0, 0, 360}, {0, 0, 0}},
        {{0, 0, 180}, {0, 0, 180}},   {{-30, 0, 725}, {330, 0, 5}},  {{10, 200, 300}, {10, 200, 300}},
        {{0, 180, 45}, {0, 180, 45}}, {{90, 20, 0}, {90, 20, 0}},    {{100, 0, 0}, {80, 180, 180}},
        {{0, 0, -1e-9f}, {0, 0, 0}},  {{-90, 20, 30}, {270, 50, 0}}, {{90, 20, 30}, {90, 350, 0}},
    };
    for (const auto& [set, read] : cases) {
        const Vector3 angles = Quaternion::FromEuler(set).Euler();
        for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
            EXPECT_NEAR(angles.*axis, read.*axis, 2e-4f) << set.x << " " << set.y << " " << set.z;
            // 360 itself is not allowed, which matters for angles a hair below 0.
            EXPECT_TRUE(angles.*axis >= 0 && angles.*axis < 360);
        }
    }
    for (int degrees = 0; degrees < 360; ++degrees) {
        const Vector3 angles = Quaternion::AboutZ(degrees).Euler();
        EXPECT_EQ(angles.x, 0);
        EXPECT_EQ(angles.y, 0);
        EXPECT_NEAR(angles.z, degrees, 3e-5f);
    }
}

TEST(Quaternion, TurnsOneDirectionOntoAnother) {
    EXPECT_EQ(Quaternion::FromTo(kUp, kRight).Euler(), Vector3(0, 0, 270));
    // Opposite directions have a zero cross product, so the axis must be picked another way; for
    // kRight it has to be z.
    EXPECT_EQ(Quaternion::FromTo(kRight, {-3, 0, 0}).Euler(), Vector3(0, 0, 180));
    EXPECT_EQ(Quaternion::FromTo(kForward, -kForward) * kForward, -kForward);
    EXPECT_EQ(Quaternion::FromTo({1, 2, 3}, {-2, 5, 1}) * Vector3(1, 2, 3).Normalized(),
              Vector3(-2, 5, 1).Normalized());
    // A zero vector has no direction, and the result is no turn at all.
    EXPECT_EQ(Quaternion::FromTo({}, kUp), Quaternion());
}

TEST(Quaternion, BlendsTheShortWay) {
    // From 350 to 30 the short way is 40 degrees through 0, with its middle at 10; the long way
    // would pass 190.
    const Quaternion a = Quaternion::AboutZ(350), b = Quaternion::AboutZ(30);
    EXPECT_EQ(Lerp(a, b, 0.5f), Quaternion::AboutZ(10));
    EXPECT_EQ(Lerp(a, b, 7), b);
    EXPECT_EQ(Lerp(a, b, -1), a);
    EXPECT_NEAR(AngleBetween(a, b), 40, 1e-4f);
}

TEST(AffineTransform, GoesThereAndBackThroughMirrorsAndFlatObjects) {
    const Vector3 parentPosition(3, -2, 1), childPosition(0.5f, 4, 0);
    const Quaternion parentRotation = Quaternion::FromEuler({10, 20, 30}), childRotation = Quaternion::AboutZ(70);
    // The x of -2 mirrors the parent and the z of 0 flattens it. Depth is lost for good, so the
    // point below has z 0, and the inverse must not divide by that scale.
    const Vector3 parentScale(-2, 1, 0), childScale(1, 0.5f, 1);

    const auto toWorld = AffineTransform::Compose(parentPosition, parentRotation, parentScale) *
                         AffineTransform::Compose(childPosition, childRotation, childScale);
    // Undoing runs in the opposite order: the parent's part first, then the child's.
    const auto toLocal = AffineTransform::Inverse(childPosition, childRotation, childScale) *
                         AffineTransform::Inverse(parentPosition, parentRotation, parentScale);
    EXPECT_EQ(toLocal.Point(toWorld.Point({0.3f, -0.7f, 0})), Vector3(0.3f, -0.7f, 0));
}

TEST(AffineTransform, AMirroredParentTurnsItsChildrenTheOtherWay) {
    const Vector3 scale(-1, 1, 1);
    const Quaternion child = Quaternion::AboutZ(30);
    const auto world = AffineTransform::Compose({}, {}, scale) * AffineTransform::Compose({}, child, {1, 1, 1});
    // Mirroring x turns the child's up direction from (-0.5, 0.87) to (0.5, 0.87), which is a turn
    // by -30, read as 330.
    EXPECT_EQ(child.Mirrored(scale).Euler(), Vector3(0, 0, 330));
    EXPECT_EQ(world.yAxis, child.Mirrored(scale) * kUp);
}

}  // namespace
}  // namespace Engine
