#include "TestDisplay.h"
#include "gadgets/common/SelfDestroyer.h"
#include "gadgets/paint/CameraWithPrinter.h"
#include "gadgets/paint/PhotoCamera.h"
#include "gadgets/paint/PhotoPinSpawner.h"
#include "gadgets/paint/StageCamera.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class PhotographsTest : public TouchFixture {
protected:
    static Sprite* MakePicture(Color color, Vector2Int size = {100, 50}) {
        Texture2D* texture = Texture2D::Create(size);
        texture->Fill(color);
        texture->Apply();
        return Sprite::Create(texture, Vector2());
    }
};

TEST_F(PhotographsTest, BetterPicturesAreAsLargeInTheRoom) {
    TestDisplay();
    world.Spawn<SpriteRenderer>("star", {2, 3}).SetSprite(MakePicture({1, 0, 0}));
    auto& camera = world.Spawn<CameraWithPrinter>("camera");
    camera.pictiureToTakePositionGameobject = &world.Spawn("view", {2.5f, 3.25f});
    camera.printedPictureSize = {40, 20};
    camera.pictureZoom = 0.05f;
    world.StepFrames();
    for (const int quality : {1, 2}) {
        camera.pictureQuality = quality;
        const Sprite* picture = camera.TakePicture();
        ASSERT_TRUE(picture);
        EXPECT_EQ(picture->GetSize(), Vector2(0.4f, 0.2f));
        EXPECT_EQ(picture->GetTexture()->GetWidth(), 40 * quality);
        EXPECT_TRUE(LooksLike(ToColor32(Cast<Texture2D>(picture->GetTexture())->GetPixel(20, 10)), {255, 0, 0, 255}));
    }
}

TEST_F(PhotographsTest, ABlankPhotographIsUsedOnce) {
    TestDisplay();
    auto& camera = world.Spawn<PhotoCamera>("camera", {0, 3});
    Transform& pool = world.Spawn("pool", {}, &camera.GetTransform()).GetTransform();
    camera.imagePool = &pool;
    world.StepFrames();
    camera.CaptureImage();  // without film

    auto& photo = world.Spawn<SpriteRenderer>("photo", {}, &pool);
    photo.SetSprite(MakePicture(Color::white));
    camera.CaptureImage();
    const Sprite* first = photo.GetSprite().Get();
    EXPECT_EQ(first->GetName(), "capturedImage");
    EXPECT_EQ(first->GetSize(), Vector2(1, 0.5f));
    camera.CaptureImage();
    EXPECT_EQ(photo.GetSprite(), first);
    EXPECT_TRUE(camera.GetGameObject().IsActiveSelf());
}

TEST_F(PhotographsTest, AScreenShowsWhatItsLensSees) {
    TestDisplay();
    world.Spawn<SpriteRenderer>("star", {2, 3}).SetSprite(MakePicture({1, 0, 0}));
    auto& stage = world.Spawn<StageCamera>("stage");
    auto& lens = world.Spawn<Camera>("lens", {2.5f, 3.25f, -10}, &stage.GetTransform());
    lens.SetEnabled(false);
    lens.orthographicSize = 0.1f;
    auto& screen = world.Spawn<SpriteRenderer>("screen", {8, 0}, &stage.GetTransform());
    Sprite* blank = MakePicture(Color::white, {40, 20});
    screen.SetSprite(blank);
    stage.spriteRenderers = {&screen};
    auto& button = world.Spawn<Clickable>("button");
    stage.clickable = &button;
    world.StepFrames();
    EXPECT_FALSE(screen.IsEnabled());
    button.onPointerTap({});
    world.Run(0.3f);
    EXPECT_TRUE(screen.IsEnabled());
    EXPECT_NE(screen.GetSprite(), blank);
    Texture2D* film = Texture2D::Create({40, 20});
    film->Read(*lens.target, {0, 0, 40, 20});
    EXPECT_TRUE(LooksLike(ToColor32(film->GetPixel(20, 10)), {255, 0, 0, 255}));
    stage.ComeToRest();
    EXPECT_EQ(screen.GetSprite(), blank);
    button.onPointerTap({});
    EXPECT_FALSE(screen.IsEnabled());
}

TEST_F(PhotographsTest, EachPhotographHasItsOwnPin) {
    auto& paper = DataAsset::Make<SocketTag>("paper");
    Zone& cork = SpawnZone("board", {3, 4}, {4, 4});
    cork.GetGameObject().SetActive(false);
    auto& socket = cork.GetGameObject().AddComponent<Socket>();
    socket.zone = &cork;
    socket.tags = {&paper};
    socket.receiveData.snapTransform = &cork.GetTransform();  // each stays where it is put
    auto& board = cork.GetGameObject().AddComponent<PhotoPinSpawner>();
    board.pinPrefabs = {&GameObject::CreateTemplate("pin")};
    cork.GetGameObject().SetActive(true);
    world.StepFrames();

    std::vector<Draggable*> photos;
    for (const float x : {2.f, 3.f, 4.f}) {
        photos.push_back(&SpawnThing("photo", {-3, 1}, nullptr, &paper));
        SelfDestroyer::Start(photos.back()->GetGameObject(), 2);
        CarryAndDrop(*photos.back(), {x, 4});
        world.Run(0.5f);
    }
    ASSERT_EQ(board.photoPinPairs.size(), 3u);
    const Ref<GameObject> pin = board.photoPinPairs[1].pin, other = board.photoPinPairs[0].pin;
    CarryAndDrop(*photos[1], {-3, 1});
    EXPECT_EQ(board.photoPinPairs.size(), 2u);
    EXPECT_FALSE(pin);
    EXPECT_TRUE(other);

    // Taken off before the pin has come.
    socket.TryToReceive(photos[1]->GetComponent<DraggableSocketHandler>(), nullptr, nullptr, nullptr);
    socket.TryToRemove(photos[1], true, false);
    world.Run(3);
    EXPECT_EQ(board.photoPinPairs.size(), 2u);
    EXPECT_TRUE(photos[0]->IsAlive()) << "what hangs on a board stays";
}
