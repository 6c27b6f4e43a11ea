#pragma once

#include "framework/events/FrameworkEvent.h"
#include "minigames/CarBot.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A car to sit in, before a screen with a road. While somebody sits there others come down the lanes, and the one with
/// the `CarController` gives way to them; after some bumps the game is over, until somebody takes the seat again.
class ArcadeCarGame : public Behaviour {
public:
    /// The cars that come down the road. They wait at its far end.
    std::vector<Ref<CarBot>> automatedCarArray;
    // Where they begin, from the middle of the screen.
    std::vector<float> automatedCarXStartingPositions;
    float automatedCarYStartingPosition = 0;
    Ref<Socket> characterSocket;
    /// Shown during a game.
    Ref<GameObject> screen;
    /// This one ends the game.
    int32_t maxNumberOfCrashes = 3;
    bool isOn = false;
    /// Where the last car began.
    UNSAVED Vector3 positionToGenerateNewCar;

    FrameworkEvent onGameStart, onGameStop;

    WIRED void StartGame();
    WIRED void StopGame();
    WIRED void ResetGame();
    WIRED void ToggleGame();
    WIRED void ResetCrashedNumber() { _crashesNumber = 0; }
    /// Whoever sits there gets up.
    WIRED void DiscardCharactersOnGameHide();
    WIRED void StopGeneratingNewCars() { CancelCalls(&ArcadeCarGame::GenerateRandomCars); }
    WIRED void ResetAutomatedCars();
    /// Sends one more car, if any waits.
    WIRED void GenerateRandomCars();
    /// Finds another place for the next one.
    WIRED Vector3 GetPositionToGenerateNewCar();

    int32_t GetCrashesNumber() const { return _crashesNumber; }
    void CountCrash();

    void OnStart() override;

private:
    /// Any that isn't on the road, or none.
    CarBot* RandomizeAutomatedIndexCar() const;
    /// Any lane.
    float RandomizeStreetSide() const;

    int32_t _crashesNumber = 0;
};

}  // namespace Framework::Custom
