#include "TestDisplay.h"
#include "engine/graphics/Texture2D.h"
#include "engine/ui/Canvas.h"
#include "gadgets/paint/BlackboardChalk.h"
#include "gadgets/paint/CheckSignature.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class DrawingTest : public TouchFixture {
protected:
    DrawingTest() { TestDisplay(); }

    RawImage& MakePaper(Vector2 place, Vector2 size) {
        GameObject& object = world.Spawn("paper", place);
        object.AddComponent<Canvas>();
        auto& paper = object.AddComponent<RawImage>();
        paper.takesTouches = false;
        paper.GetRectTransform().SetSizeDelta(size);
        return paper;
    }
    /// How many pixels of the drawing have another colour than its corner.
    static int CountDrawn(const RawImage& paper) {
        auto* drawing = Cast<RenderTarget>(paper.texture.Get());
        Texture2D* copy = Texture2D::Create({drawing->GetWidth(), drawing->GetHeight()});
        copy->Read(*drawing, {0, 0, drawing->GetWidth(), drawing->GetHeight()});
        const std::vector<Color> colors = copy->GetPixels();
        return static_cast<int>(
            std::count_if(colors.begin(), colors.end(), [&](Color c) { return !(c == colors[0]); }));
    }
};

TEST_F(DrawingTest, AChalkWritesForOneFingerAndLiesInItsTrayAgain) {
    RawImage& paper = MakePaper({0, 4}, {2, 2});
    GameObject& object = SpawnZone("board", {0, 4}, {2, 2}).GetGameObject();
    object.SetActive(false);
    Object::DestroyNow(object.GetComponent<Zone>());
    auto& board = object.AddComponent<Blackboard>();
    board.raw = &paper;
    board.textureWidth = board.textureHeight = 100;
    auto& chalk = world.Spawn<BlackboardChalk>("chalk", {0.5f, 2});
    chalk.GetTransform().SetLocalAngle(90);
    chalk.rotation = {0, 0, 90};
    chalk.board = &board;
    auto& dust = world.Spawn<ParticleSystem>("dust", {}, &chalk.GetTransform());
    dust.Stop();
    chalk.dust = &dust;
    board.currentChalk.obj = &chalk;
    board.currentChalk.scale = 0.02f;
    object.SetActive(true);
    world.StepFrames(2);

    Down({-0.8f, 4});
    Down({0.8f, 4.8f}, 1);
    Move({-0.5f, 4});
    EXPECT_EQ(CountDrawn(paper), 0) << "the first movement only says where the stroke begins";
    Move({0.8f, 3.2f}, 1);
    EXPECT_EQ(CountDrawn(paper), 0) << "one chalk can't follow two fingers";
    Move({0.5f, 4});
    EXPECT_GT(CountDrawn(paper), 100);
    EXPECT_EQ(PlaceOf(chalk), Vector2(0.5f, 4));
    EXPECT_TRUE(dust.IsEmitting());

    // The tablet is put aside, and the game goes on.
    BringEverythingToRest();
    EXPECT_EQ(PlaceOf(chalk), Vector2(0.5f, 2));
    EXPECT_FALSE(dust.IsEmitting());
    EXPECT_NEAR(chalk.GetTransform().GetLocalEulerAngles().z, 90, 0.1f);
    Move({5, 4});
    EXPECT_EQ(PlaceOf(chalk), Vector2(1, 4)) << "at the board's edge";
    Lift({5, 4});
    Lift({0.8f, 3.2f}, 1);
    world.Run(0.3f);
    EXPECT_EQ(PlaceOf(chalk), Vector2(0.5f, 2));

    // Another one is chosen while the sponge still wobbles.
    auto& sponge = world.Spawn<BlackboardChalk>("sponge", {-0.5f, 2});
    sponge.chalk.isSponge = true;
    sponge.board = &board;
    world.StepFrames();
    board.currentChalk = sponge.chalk;
    sponge.GetTransform().SetLocalAngle(20);
    board.CallYGoBack();
    EXPECT_NEAR(sponge.GetTransform().GetLocalEulerAngles().z, 0, 0.1f);
}

TEST_F(DrawingTest, ASignatureIsFinishedSomeTimeAfterTheLastStroke) {
    RawImage& paper = MakePaper({0, 0}, {300, 200});
    paper.GetGameObject().SetActive(false);
    auto& pad = paper.GetGameObject().AddComponent<CheckSignature>();
    pad.raw = &paper;
    pad.penColor = Color::white;
    pad.hideAtStart = false;
    int finished = 0;
    pad.OnFinished.Add(&pad, [&] { ++finished; });
    paper.GetGameObject().SetActive(true);
    pad.CleanBoard(true);
    world.Run(9.8f);
    EXPECT_EQ(finished, 0);
    world.Run(0.5f);
    EXPECT_EQ(finished, 1) << "nobody has written";

    pad.CleanBoard(true);
    Down({-1, 3});
    Move({1, 4});
    Lift({1, 4});
    EXPECT_GT(CountDrawn(paper), 100);
    world.Run(3);
    Down({2, 3});
    Lift({2, 3});
    world.Run(3.8f);
    EXPECT_EQ(finished, 1);
    world.Run(0.5f);
    EXPECT_EQ(finished, 2);
}
