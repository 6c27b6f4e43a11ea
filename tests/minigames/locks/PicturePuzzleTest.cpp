#include "engine/physics/BoxCollider2D.h"

#include "framework/core/ComeToRest.h"
#include "lighting/FlatLightStatic.h"
#include "minigames/locks/CoralynSecondPuzzleKeys.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "touch/sockets/SocketParts.h"

namespace Framework::Custom {

/// A picture that lacks a piece of each theme.
class PicturePuzzleTest : public testing::Test {
protected:
    PicturePuzzleTest() {
        board.receiveData.snapTransform = nullptr;
        for (Socket* socket : {&board, &chest, &clouds, &shells, &roses, &keyhole}) Awake(*socket);
        game.puzzleSocket = &board;
        game.chestSocket = &chest;
        game.doneWallpaper = &world.Spawn<SpriteRenderer>("picture");
        SetDayColor(*game.doneWallpaper, Color(1, 1, 1, 0));
        game.leftCharacterDoor = &world.Spawn<ActionTransform>("left door");
        game.rightCharacterDoor = &world.Spawn<ActionTransform>("right door");
        game.teleporter = &world.Spawn<ActionTransform>("way");
        way.SetEnabled(false);
        keys.coralynPuzzles = &shells;
        keys.skyladPuzzles = &clouds;
        keys.rosehallPuzzles = &roses;
        keys.keySocket = &keyhole;
        keys.chestSocket = &chest;
        keys.puzzleGame = &game;
        const std::pair<const char*, Socket*> pieces[] = {
            {"Skylad 1", &clouds}, {"Coralyn 1", &shells}, {"Rosehall 1", &roses}};
        for (const auto& [name, socket] : pieces) {
            game.places.push_back({name, &world.Spawn(name, {float(game.places.size()), 0}).GetTransform()});
            Put(MakeThing(name), *socket);
        }
        world.StepFrames();
    }
    static void Put(DraggableSocketHandler& thing, Socket& socket) {
        const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
        thing.DiscardFromCurrentSocket(false);
        EXPECT_TRUE(socket.TryToReceive(&thing, nullptr, nullptr, &atOnce));
    }
    /// The piece in the chest, or none.
    DraggableSocketHandler* Find() {
        return chest.GetCount() ? Cast<DraggableSocketHandler>(chest.ElementAt(0)) : nullptr;
    }
    void LetGoOnBoard(DraggableSocketHandler& piece, Vector2 place) {
        piece.DiscardFromCurrentSocket(false);
        const Vector3 there(place.x, place.y, 0);
        const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
        board.GetTransform().SetPosition(there);  // the thing stays where it is let go
        piece.GetTransform().SetPosition(there);
        EXPECT_TRUE(board.TryToReceive(&piece, nullptr, nullptr, &atOnce));
    }

    TestWorld world;
    Socket& board = MakeSocket("board");
    Socket& chest = MakeSocket("chest", {-5, 0});
    Socket& clouds = MakeSocket("clouds", {-5, 1});
    Socket& shells = MakeSocket("shells", {-5, 1});
    Socket& roses = MakeSocket("roses", {-5, 1});
    Socket& keyhole = MakeSocket("keyhole", {-5, 2});
    CoralynSecondPuzzleGame& game = world.Spawn<CoralynSecondPuzzleGame>("game");
    CoralynSecondPuzzleKeys& keys = world.Spawn<CoralynSecondPuzzleKeys>("keys");
    BoxCollider2D& way = world.Spawn<BoxCollider2D>("box");
};

TEST_F(PicturePuzzleTest, EachKeyBringsAPieceAndTheLastOneOpensTheDoors) {
    way.GetTransform().SetParent(&game.teleporter->GetTransform());
    float x = 0;
    for (const char* theme : {"skylad", "Coralyn", "ROSEHALL"}) {
        EXPECT_FALSE(way.IsEnabled() || game.leftCharacterDoor->IsOn());
        Put(MakeThing(theme + std::string(" key")), keyhole);
        ASSERT_TRUE(Find()) << theme;
        keys.SpawnPuzzle("Coralyn");  // one at a time
        EXPECT_EQ(chest.GetCount(), 1);
        DraggableSocketHandler& piece = *Find();
        LetGoOnBoard(piece, {x + 0.2f, 0});
        EXPECT_EQ(PlaceOf(piece).x, x++);
        EXPECT_FALSE(piece.draggable->draggableCollider->IsEnabled());
        keyhole.TryToRemoveAll(false, true);
    }
    EXPECT_TRUE(way.IsEnabled() && game.leftCharacterDoor->IsOn() && game.rightCharacterDoor->IsOn());
    world.StepFrames(3);
    EXPECT_LT(GetDayColor(*game.doneWallpaper).a, 1);
    Core::BringEverythingToRest();
    EXPECT_EQ(GetDayColor(*game.doneWallpaper).a, 1);
}

TEST_F(PicturePuzzleTest, APieceInTheWrongPlaceFliesBack) {
    for (const bool isSavedMeanwhile : {false, true}) {
        keys.SpawnPuzzle("Skylad key");
        DraggableSocketHandler& piece = *Find();
        LetGoOnBoard(piece, {0.31f, 0});
        EXPECT_FALSE(piece.InSocket());
        if (isSavedMeanwhile)
            Core::BringEverythingToRest();
        else
            world.Run(0.2f);
        EXPECT_EQ(Find(), &piece);
        EXPECT_EQ(PlaceOf(piece), PlaceOf(chest));
        EXPECT_TRUE(piece.draggable->draggableCollider->IsEnabled());
        Put(piece, clouds);
    }
}

TEST_F(PicturePuzzleTest, KeysWorkUnlessAPieceIsUnderWay) {
    keys.SpawnPuzzle("Skylad");
    DraggableSocketHandler& piece = *Find();
    piece.DiscardFromCurrentSocket(false);  // somewhere in the room
    keys.SpawnPuzzle("Rosehall");
    EXPECT_FALSE(Find());
    Put(piece, clouds);  // thrown away, and home again
    keys.SpawnPuzzle("Rosehall");
    ASSERT_TRUE(Find());
    EXPECT_EQ(Find()->GetName(), "Rosehall 1");
}

}  // namespace Framework::Custom
