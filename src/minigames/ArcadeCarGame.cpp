#include "minigames/ArcadeCarGame.h"

namespace Framework::Custom {

constexpr float kSecondsBetweenCars = 2;

void ArcadeCarGame::OnStart() {
    if (characterSocket) {
        characterSocket->onReceivedHandlerBase.Add(this, &ArcadeCarGame::StartGame);
        characterSocket->onRemovedHandlerBase.Add(this, &ArcadeCarGame::StopGame);
    }
    if (!isOn || !characterSocket || characterSocket->GetCount() == 0) return StopGame();
    ResetGame();
    StartGame();
}

void ArcadeCarGame::StartGame() {
    isOn = true;
    if (screen) screen->SetActive(true);
    CallAnew(&ArcadeCarGame::GenerateRandomCars, 0, kSecondsBetweenCars);
    onGameStart.Invoke();
}

void ArcadeCarGame::StopGame() {
    isOn = false;
    ResetGame();
    onGameStop.Invoke();
}

void ArcadeCarGame::ToggleGame() {
    if (isOn)
        StopGame();
    else
        StartGame();
}

void ArcadeCarGame::ResetGame() {
    if (screen) screen->SetActive(false);
    StopGeneratingNewCars();
    ResetCrashedNumber();
    ResetAutomatedCars();
}

void ArcadeCarGame::DiscardCharactersOnGameHide() {
    if (characterSocket) characterSocket->TryToRemoveAll(true, false);
}

void ArcadeCarGame::ResetAutomatedCars() {
    for (const Ref<CarBot>& car : Live(automatedCarArray)) {
        car->ResetCar();
        car->GetTransform().SetLocalY(automatedCarYStartingPosition);
    }
}

void ArcadeCarGame::GenerateRandomCars() {
    CarBot* car = RandomizeAutomatedIndexCar();
    if (!car) return;
    car->GetTransform().SetLocalPosition(GetPositionToGenerateNewCar());
    car->StartCar();
}

CarBot* ArcadeCarGame::RandomizeAutomatedIndexCar() const {
    std::vector<CarBot*> waiting;
    for (const Ref<CarBot>& car : Live(automatedCarArray))
        if (!car->IsUsed()) waiting.push_back(car.Get());
    return waiting.empty() ? nullptr : World::Get().random.Pick(waiting);
}

float ArcadeCarGame::RandomizeStreetSide() const {
    return automatedCarXStartingPositions.empty() ? 0 : World::Get().random.Pick(automatedCarXStartingPositions);
}

Vector3 ArcadeCarGame::GetPositionToGenerateNewCar() {
    positionToGenerateNewCar.x = RandomizeStreetSide();
    positionToGenerateNewCar.y = automatedCarYStartingPosition;
    return positionToGenerateNewCar;
}

void ArcadeCarGame::CountCrash() {
    if (++_crashesNumber == maxNumberOfCrashes) StopGame();
}

}  // namespace Framework::Custom
