#include "gadgets/paint/GraffitiWall.h"
#include "gadgets/paint/PaintableArea.h"
#include "gadgets/paint/WallPainting.h"
#include "lighting/FlatLightStatic.h"
#include "rooms/TestTown.h"
#include "rules/holders/DataHolderColor.h"
#include "rules/holders/DataHolderInt.h"
#include "touch/Clickable.h"
#include "touch/TouchFixture.h"

using namespace Framework::Actions;
using namespace Framework::Core;
using namespace Framework::Custom;

constexpr Color kRed(1, 0, 0);

/// A canvas of 60 x 60 pixels with a red picture, and a clean wall with another one.
class PaintingTest : public TouchFixture {
protected:
    static Texture2D* MakePicture(Vector2Int size, Color color = kRed) {
        Texture2D* picture = Texture2D::Create(size);
        picture->Fill(color);
        return picture;
    }
    PaintableArea& MakeCanvas() {
        GameObject& object = SpawnZone("canvas", {3, 4}, {0.6f, 0.6f}).GetGameObject();
        object.SetActive(false);
        object.AddComponent<SpriteRenderer>();
        auto& canvas = object.AddComponent<PaintableArea>();
        canvas.paintedTextures = {MakePicture({60, 60})};
        object.SetActive(true);
        world.StepFrames();
        return canvas;
    }
    Draggable& MakeTool(const std::string& name, int number) {
        Draggable& tool = SpawnThing(name, {-3, 1});
        tool.GetGameObject().AddComponent<DataHolderInt>().values = {number};
        return tool;
    }
    /// To and fro: a thing that follows a resting finger does not paint.
    void Use(Draggable& tool, Vector2 place) {
        Carry(tool, place);
        for (int i = 0; i < 10; ++i) Move(place + Vector2(0.2f * static_cast<float>(i % 2), 0.5f));
        Lift(place + Vector2(0, 0.5f));
    }
    static size_t CountPainted(const Texture2D& picture) {
        const std::vector<Color> colors = picture.GetPixels();
        return std::count(colors.begin(), colors.end(), kRed);
    }
};

TEST_F(PaintingTest, DabsAreRoundAndEndAtTheEdge) {
    PaintableArea& canvas = MakeCanvas();
    struct {
        int radius;
        Vector2 place;
        size_t painted;
    } const cases[] = {{1, {0, 0}, 9}, {2, {0, 0}, 21}, {1, {0.3f, 0}, 3}, {1, {-9, -9}, 4}};
    for (const auto& dab : cases) {
        canvas.ErasePainting();
        canvas.brushRadius = dab.radius;
        canvas.UpdateTexture(dab.place, 0);
        EXPECT_EQ(CountPainted(*canvas.GetTexture2D()), dab.painted) << dab.radius << " at " << dab.place.x;
    }
    canvas.updateEveryXDrag = 3;
    canvas.ErasePainting();
    for (const float x : {-0.2f, 0.f, 0.2f}) canvas.UpdateTexture({x, 0}, 0);
    EXPECT_EQ(canvas.GetTexture2D()->GetPixel(50, 30), kRed);
    EXPECT_EQ(CountPainted(*canvas.GetTexture2D()), 9u) << "only the third one paints";
}

TEST_F(PaintingTest, ABrushFinishesThePictureAndASpongeWipesIt) {
    PaintableArea& canvas = MakeCanvas();
    canvas.compareOnExit = canvas.finishOnExit = true;
    canvas.brushRadius = 40;
    std::string told;
    canvas.OnPaintingFinished.Add(&canvas, [&](int index) { told += "finished " + std::to_string(index); });
    canvas.OnPaintingErased.Add(&canvas, [&] { told += ", wiped"; });

    Use(MakeTool("Unknown graffitispray", 1), {3, 4});
    Use(MakeTool("Spoon", 0), {3, 4});
    EXPECT_EQ(CountPainted(*canvas.GetTexture2D()), 0u);

    Use(MakeTool("Red GraffitiSpray", 0), {3.05f, 4.05f});
    EXPECT_EQ(CountPainted(*canvas.GetTexture2D()), 3600u) << "the corners were added";
    EXPECT_EQ(canvas.finishedTextureIndex, 0);

    Use(MakeTool("graffitispray sponge", -1), {3.05f, 4.05f});
    EXPECT_EQ(CountPainted(*canvas.GetTexture2D()), 0u);
    EXPECT_EQ(canvas.finishedTextureIndex, -1);
    EXPECT_EQ(told, "finished 0, wiped");
}

static void FurnishWithCanvas(GameObject& root, const std::string& room) {
    if (room != "Street") return;
    GameObject& object = GameObject::Create("canvas", &root.GetTransform());
    object.AddComponent<BoxCollider2D>().SetSize({0.6f, 0.6f});
    object.AddComponent<SpriteRenderer>();
    object.AddComponent<Zone>();
    object.AddComponent<PaintableArea>();
}

TEST(PaintableAreaSavingTest, TheChildFindsItsPicture) {
    TestFolder folder;
    TestTown::Options options;
    options.furnish = &FurnishWithCanvas;
    TestTown town(folder.path, options);
    town.Enter(*town.street);
    const auto getCanvas = [&] { return town.Find("canvas")->GetComponent<PaintableArea>()->GetTexture2D(); };
    getCanvas()->SetPixel(7, 9, kRed);
    town.Enter(*town.kitchen);
    town.Enter(*town.street);
    EXPECT_EQ(getCanvas()->GetPixel(7, 9), kRed);
    EXPECT_EQ(getCanvas()->GetPixel(9, 7), Color(1, 1, 1, 0));
}

TEST_F(PaintingTest, CansUncoverGraffitiAndAFingerRubsThemOff) {
    GameObject& object = world.Spawn("wall", {2, 3});
    object.SetActive(false);
    auto& box = object.AddComponent<BoxCollider2D>();
    box.SetTrigger(true);
    box.SetSize({2, 2});
    box.SetOffset({1, 1});
    object.AddComponent<SortingGroup>();
    object.AddComponent<Clickable>().OnReset();
    object.AddComponent<Zone>().OnReset();
    auto& wall = object.AddComponent<GraffitiWall>();
    wall.textureWidth = wall.textureHeight = 200;
    wall.graffityTextures = {MakePicture({200, 200})};
    wall.brushTexture = MakePicture({10, 10});
    wall.eraserTexture = MakePicture({20, 20});
    object.SetActive(true);

    Use(MakeTool("old graffitispray", 3), {3, 4});
    EXPECT_EQ(CountPainted(*wall.GetTexture2D()), 0u) << "it has no picture of that number";
    Use(MakeTool("red graffitispray", 0), {3, 4});
    EXPECT_EQ(wall.GetTexture2D()->GetPixel(105, 105), kRed) << "a dab begins where it is touched";
    EXPECT_NE(wall.GetTexture2D()->GetPixel(105, 95), kRed);

    Down({2.95f, 3.95f});
    world.StepFrames(3);
    Lift({2.95f, 3.95f});
    EXPECT_NE(wall.GetTexture2D()->GetPixel(105, 105), kRed);
}

TEST_F(PaintingTest, AWallTakesTheBrushsColourInTwoSeconds) {
    auto& brushes = DataAsset::Make<KeyTag>("brush");
    Zone& zone = SpawnZone("zone", {3, 4}, {4, 4});
    GameObject& object = world.Spawn("wall", {1, 2});
    auto& picture = object.AddComponent<SpriteRenderer>();
    picture.SetColor({0, 1, 0});
    auto& wall = object.AddComponent<WallPainting>();
    wall.paintZone = &zone;
    wall.brushKeyTag = &brushes;
    world.StepFrames();

    Draggable& brush = SpawnThing("brush", {-3, 1});
    brush.keyTag = &brushes;
    brush.GetGameObject().AddComponent<DataHolderColor>().values = {Color::white};
    Carry(brush, {3, 4});
    const float before = wall.colorPercentage;
    for (int i = 0; i < 15; ++i) Move({3 + 0.2f * (i % 2), 4.5f});
    EXPECT_NEAR(wall.colorPercentage - before, 0.25f, 0.02f) << "in half a second";
    const Color color = GetDayColor(picture);
    EXPECT_NEAR(color.r, wall.colorPercentage, 0.01f) << "white, the colour at the beginning, is a colour, too";
    EXPECT_NEAR(color.g, 1, 0.01f);
    for (int i = 0; i < 60; ++i) Move({3 + 0.2f * (i % 2), 4.5f});
    EXPECT_EQ(GetDayColor(picture), Color::white);

    // A second brush has to wait until the first one is gone.
    Draggable& second = SpawnThing("second brush", {-3, 1});
    second.keyTag = &brushes;
    second.GetGameObject().AddComponent<DataHolderColor>().values = {kRed};
    Carry(second, {2, 4}, 1);
    Move({2.2f, 4.5f}, 1);
    EXPECT_EQ(GetDayColor(picture), Color::white);
    Lift({3, 4.5f});
    for (int i = 0; i < 65; ++i) Move({2 + 0.2f * (i % 2), 4.5f}, 1);
    EXPECT_EQ(GetDayColor(picture), kRed);
}
