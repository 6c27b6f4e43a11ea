#pragma once

#include "characters/CharacterController.h"
#include "minigames/UFOBot.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// A sky full of saucers, with a seat on either side. They come as long as somebody plays; who is given a bubble blower
/// hits all that fly on that side, and again at each tap on it. When too many have got away the game is over, until
/// somebody sits down again.
class ArcadeUFOGame : public Behaviour {
public:
    std::vector<Ref<UFOBot>> ufoArray;
    // Kept for content; they have no effect.
    std::vector<float> ufoXStartingPositions;
    float ufoYStartingPosition = 0;
    Ref<Socket> leftCharacterSocket, rightCharacterSocket;
    /// So many end the game.
    int32_t maxMissedPointsAllowed = 10;
    /// What a bubble blower has among its key tags.
    Ref<KeyTag> gunUfoKeyTag;
    bool isOn = false;

    WIRED void StartGame();
    WIRED void StopGame();
    WIRED void ResetGame();
    WIRED void ResetPoints() { _missedPoints = _shootedPoints = 0; }
    /// Whoever plays gets up.
    WIRED void DiscardCharactersOnGameHide();
    WIRED void StopRegerenatingUfos() { CancelCalls(&ArcadeUFOGame::PlaceRandomUfosOnStartingPosition); }
    WIRED void HildeAllUfos();
    /// Sends one more saucer, if any waits.
    WIRED void PlaceRandomUfosOnStartingPosition();
    WIRED void IncrementMissedPoints(int32_t valueToIncrement);
    /// Hits all that fly in one half of the sky.
    WIRED void ShootUfos(bool fromLeftPartofScreen);
    bool CharacterHasGunInHand(Socket* socket) const;

    int32_t GetMissedPoints() const { return _missedPoints; }
    int32_t GetShootedPoints() const { return _shootedPoints; }

    void OnStart() override;

private:
    UFOBot* RandomizeUfoIndex() const;
    void LeftReceived(SocketBase*, SocketHandlerBase* player) { SitDown(*player, true); }
    void RightReceived(SocketBase*, SocketHandlerBase* player) { SitDown(*player, false); }
    void SitDown(const SocketHandlerBase& player, bool isLeft);
    void LeftHandReceived(SocketBase* hand) { HandReceived(hand, true); }
    void RightHandReceived(SocketBase* hand) { HandReceived(hand, false); }
    void HandReceived(SocketBase* hand, bool isLeft);
    void BlowerTapped(UpInputData data);
    /// The bubble blower of whoever plays on that side, if it is in the outer hand.
    Draggable* FindBlower(bool isLeft);
    /// The outer hand of whoever sits on that side.
    Ref<Socket>& GetHand(bool isLeft) { return isLeft ? _currentLleftHandSocket : _currentRRightHandSocket; }

    Ref<Socket> _currentRRightHandSocket, _currentLleftHandSocket;
    int32_t _missedPoints = 0, _shootedPoints = 0;
};

}  // namespace Framework::Custom
