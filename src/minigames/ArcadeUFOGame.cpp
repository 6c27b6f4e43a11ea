#include "minigames/ArcadeUFOGame.h"

#include "rules/holders/DataHolderKeyTag.h"

namespace Framework::Custom {

constexpr float kSecondsBetweenSaucers = 2;

void ArcadeUFOGame::OnStart() {
    if (leftCharacterSocket) leftCharacterSocket->onReceivedHandlerBase.Add(this, &ArcadeUFOGame::LeftReceived);
    if (rightCharacterSocket) rightCharacterSocket->onReceivedHandlerBase.Add(this, &ArcadeUFOGame::RightReceived);
    // A saved game goes on with those who still sit there.
    const bool wasOn = isOn;
    StopGame();
    if (!wasOn) return;
    for (const bool isLeft : {true, false}) {
        const Ref<Socket>& seat = isLeft ? leftCharacterSocket : rightCharacterSocket;
        if (seat && seat->GetCount() > 0) SitDown(*seat->ElementAt(0), isLeft);
    }
}

// The game -----------------------------------------------------------------------------------------------------------

void ArcadeUFOGame::StartGame() {
    isOn = true;
    CallRepeatedly(&ArcadeUFOGame::PlaceRandomUfosOnStartingPosition, 0, kSecondsBetweenSaucers);
}

void ArcadeUFOGame::StopGame() {
    isOn = false;
    ResetGame();
}

void ArcadeUFOGame::ResetGame() {
    StopRegerenatingUfos();
    HildeAllUfos();
    ResetPoints();
}

void ArcadeUFOGame::DiscardCharactersOnGameHide() {
    for (const Ref<Socket>& seat : Live(leftCharacterSocket, rightCharacterSocket)) seat->TryToRemoveAll(true, false);
}

void ArcadeUFOGame::HildeAllUfos() {
    for (const Ref<UFOBot>& saucer : Live(ufoArray)) saucer->Hide();
}

void ArcadeUFOGame::PlaceRandomUfosOnStartingPosition() {
    if (UFOBot* saucer = RandomizeUfoIndex()) saucer->UfoStartMoving();
}

UFOBot* ArcadeUFOGame::RandomizeUfoIndex() const {
    std::vector<UFOBot*> waiting;
    for (const Ref<UFOBot>& saucer : Live(ufoArray))
        if (!saucer->IsUsed()) waiting.push_back(saucer.Get());
    return waiting.empty() ? nullptr : World::Get().random.Pick(waiting);
}

void ArcadeUFOGame::IncrementMissedPoints(int32_t valueToIncrement) {
    _missedPoints += valueToIncrement;
    if (_missedPoints >= maxMissedPointsAllowed) StopGame();
}

// The players --------------------------------------------------------------------------------------------------------

void ArcadeUFOGame::SitDown(const SocketHandlerBase& player, bool isLeft) {
    if (!isOn) StartGame();
    const auto* person = player.GetComponentInChildren<CharacterController>();
    if (!person) return;
    // People face the child: their right hand is on the left.
    Ref<Socket>& hand = GetHand(isLeft);
    hand = isLeft ? person->socketData.handRight : person->socketData.handLeft;
    if (!hand) return;
    hand->onReceivedHandlerBase.Add(this,
                                    isLeft ? &ArcadeUFOGame::LeftHandReceived : &ArcadeUFOGame::RightHandReceived);
    HandReceived(hand.Get(), isLeft);
}

void ArcadeUFOGame::HandReceived(SocketBase* hand, bool isLeft) {
    Draggable* blower = GetHand(isLeft).Get() == hand ? FindBlower(isLeft) : nullptr;
    if (!blower) return;
    ShootUfos(isLeft);
    blower->onPointerTap.Remove(this, &ArcadeUFOGame::BlowerTapped);
    blower->onPointerTap.Add(this, &ArcadeUFOGame::BlowerTapped);
}

Draggable* ArcadeUFOGame::FindBlower(bool isLeft) {
    // Who has got up again plays no more.
    const Ref<Socket>& seat = isLeft ? leftCharacterSocket : rightCharacterSocket;
    Socket* hand = GetHand(isLeft).Get();
    if (!seat || seat->GetCount() == 0 || !CharacterHasGunInHand(hand)) return nullptr;
    return hand->ElementAt(0)->GetComponent<Draggable>();
}

void ArcadeUFOGame::BlowerTapped(UpInputData data) {
    for (const bool isLeft : {true, false})
        if (data.target == FindBlower(isLeft)) ShootUfos(isLeft);
}

bool ArcadeUFOGame::CharacterHasGunInHand(Socket* socket) const {
    if (!socket || socket->GetCount() == 0) return false;
    auto* tags = socket->GetComponentInChildren<DataHolderKeyTag>();
    return tags && tags->ValueExists(gunUfoKeyTag.Get());
}

void ArcadeUFOGame::ShootUfos(bool fromLeftPartofScreen) {
    for (const Ref<UFOBot>& saucer : Live(ufoArray)) {
        if (!saucer->IsUsed() || saucer->IsInLeftPart() != fromLeftPartofScreen) continue;
        ++_shootedPoints;
        saucer->ShootUfo();
    }
}

}  // namespace Framework::Custom
