#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "rooms/RoomManager.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Somebody peeps out here and there, and a tap catches him. When all are caught, the game is won. One that was on when the
/// room was left goes on when it is entered again.
class Kr21ThiefGame : public Behaviour {
public:
    struct RECORD Thief {
        /// What is shown while he peeps out.
        Ref<GameObject> mainGameObject;
        Ref<Clickable> clickable;
        Ref<SpriteRenderer> spriteRenderer;
        Ref<Sprite> defaultSprite, caughtSprite;
        bool caught = false;
    };

    std::vector<Thief> thieves;
    bool isOn = false;
    // Seconds, drawn between x and y.
    Vector2 nextThiefDelay{1, 2};
    /// How long one can be seen.
    Vector2 deactivateThiefDelay{1, 2};
    FrameworkEvent OnStarted, OnStopped, OnWin, OnThiefCaught;

    WIRED void StartGame();
    WIRED void StopGame();
    /// All are free again, and hidden. It starts nothing.
    WIRED void ResetGame();

    void OnCreate() override;
    void OnStart() override;

private:
    Routine YGame();
    void PlayOn();
    void RoomLoaded(Room* room);
    void Tapped(UpInputData data);
    /// Places in the list of those who are still free.
    std::vector<size_t> GetRemaining() const;
    static float GetRandomDelay(Vector2 range);

    RoutineHandle _game;
};

}  // namespace Framework::Custom
