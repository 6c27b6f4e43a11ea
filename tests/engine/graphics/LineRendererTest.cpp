#include "engine/graphics/LineRenderer.h"

#include "engine/graphics/Stage.h"
#include "engine/graphics/TrailRenderer.h"

TEST(LineRenderer, DrawsABandWithRoundEndsThroughItsPoints) {
    Stage stage;
    LineRenderer& line = stage.Spawn<LineRenderer>("hose", {100, 100});
    line.SetPositions({{-1, -0.5f}, {0, -0.5f}, {0, 0.5f}});
    line.SetWidth(0.4f, 0.4f);
    line.SetStartColor({1, 0, 0});
    line.SetEndColor({0, 0, 1});
    auto look = [&](float x, float y) { return stage.At(stage.Picture(), x, y); };
    EXPECT_TRUE(LooksLike(look(-0.98f, -0.35f), {253, 0, 3, 255}, 8));
    EXPECT_TRUE(LooksLike(look(0.01f, 0), {64, 0, 191, 255}, 15));
    EXPECT_EQ(look(-0.5f, -0.25f), kBlack);
    EXPECT_EQ(look(-1.1f, -0.5f), kBlack);
    line.SetCapVertices(5);
    EXPECT_NE(look(-1.1f, -0.5f), kBlack);
    EXPECT_EQ(look(-1.17f, -0.34f), kBlack) << "The end is round";

    line.SetPosition(0, {-1, 1});
    EXPECT_NE(look(-0.95f, 0.95f), kBlack);
    line.SetUsingWorldSpace(false);
    EXPECT_EQ(look(0, 0), kBlack);
    line.GetTransform().SetPosition({1, 0});
    EXPECT_NE(look(1, 0), kBlack);
}

TEST(TrailRenderer, FollowsItsObjectAndFades) {
    Stage stage;
    TrailRenderer& trail = stage.Spawn<TrailRenderer>("brush", {-1, 0});
    trail.startWidth = trail.endWidth = 0.4f;
    trail.startColor = {1, 0, 0};
    trail.endColor = {1, 0, 0, 0};
    for (int i = 0; i <= 20; ++i) {
        trail.GetTransform().SetX(-1 + i * 0.1f);
        stage.StepFrames();
    }
    Pixels picture = stage.Picture();
    EXPECT_GT(stage.At(picture, 0.9f, 0).r, 220);
    EXPECT_LT(stage.At(picture, -0.9f, 0).r, 40);
    EXPECT_GT(stage.At(picture, -0.5f, 0).r, 40);

    trail.SetEmitting(false);
    trail.GetTransform().SetX(5);
    stage.StepFrames(10);
    EXPECT_GT(trail.GetPositionCount(), 0);
    stage.StepFrames(25);
    EXPECT_EQ(trail.GetPositionCount(), 0);

    // A new stroke is not joined to the last one.
    trail.SetEmitting(true);
    stage.StepFrames();
    trail.Clear();
    trail.GetTransform().SetX(-1);
    stage.StepFrames();
    EXPECT_EQ(trail.GetPositionCount(), 2);
    EXPECT_EQ(stage.At(stage.Picture(), 0.5f, 0), kBlack);
}
