#pragma once

#include "minigames/locks/CoralynSecondPuzzleGame.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// The chest beside the puzzle. A key that is put into it brings out a piece of the theme that it is named after.
class CoralynSecondPuzzleKeys : public Behaviour, public IKeepThings {
public:
    // Where the pieces wait.
    Ref<Socket> coralynPuzzles, skyladPuzzles, rosehallPuzzles;
    Ref<Socket> keySocket, chestSocket;
    Ref<CoralynSecondPuzzleGame> puzzleGame;

    /// By the name of the key. Nothing happens while another piece is under way in this room.
    void SpawnPuzzle(const std::string& name);
    /// Whether it waits for its key.
    bool IsWaiting(const Draggable& piece) const;
    /// What waits for its key, or is part of the picture.
    bool IsKeeping(const Draggable& thing) const override;

    void OnStart() override;

private:
    void KeyReceived(SocketBase* socket, SocketHandlerBase* key);
    /// In the chest, on the floor, in somebody's hand.
    bool IsPieceUnderWay() const;
};

}  // namespace Framework::Custom
