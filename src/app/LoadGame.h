#pragma once

#include "app/GameInformations.h"
#include "app/ui/SplashAnimation.h"
#include "engine/core/GameObject.h"

namespace Framework::Core::App {

/// The first thing that runs: it makes sure that the game can be saved, looks for the hub app, and opens the game. The
/// same happens each time the game starts anew.
class LoadGame : public Behaviour {
public:
    /// Deletes what the last run has left behind, before the free space counts. Once in a run.
    static inline std::function<void()> tidyUp;

    /// Comes with the scene.
    Ref<GameInformations> _gameInformations;
    int32_t SceneToLoad = 1;
    /// Goes along into the game.
    Ref<UI::SplashAnimation> _skyAnimation;

    void OnCreate() override;
    void OnStart() override;
    void OnFocus(bool hasFocus) override;

private:
    void TryToOpen();
    /// Where the device was full: the app is used again, or the message is closed.
    void TryAgain();
    /// Tells the child where it has not.
    bool HasEnoughSpace() const;
    void CoreAppConnectionStateChanged(bool isConnected);
    void StartLoad();

    bool _isWaitingForSpace = false;
    bool _hasStartedLoad = false;
};

}  // namespace Framework::Core::App
