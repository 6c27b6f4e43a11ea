#pragma once

#include "characters/CharacterController.h"
#include "engine/graphics/SpriteRenderer.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A picture for a face, and where it lies there.
struct RECORD FaceSticker {
    Ref<Sprite> sprite;
    /// On grown-ups, and on the screen.
    Vector2 adultOffset;
    Vector2 childOffset;
};

/// Puts a picture on the face of whoever sits in its chair. Its buttons choose one on the screen, which is dark while
/// the chair is empty.
class FaceStickerMachine : public Behaviour {
public:
    std::vector<FaceSticker> stickers;
    Ref<Clickable> nextSticker, previousSticker, startStickerMachine;
    /// A thing to wear on the face, with a picture below it.
    Ref<GameObject> faceMaskPrefab;
    Ref<Socket> chairSocket;
    Ref<SpriteRenderer> frontScreenRenderer, backScreenRenderer;
    Ref<Sprite> screenOn, screenOff;
    /// Where stickers come from.
    Ref<Transform> spawnPosition;
    /// The picture on the screen lies as on a face.
    bool applyOffsetOnScreen = false;
    FrameworkEvent onMachineStart, onMachineEnd;
    /// Who sits there.
    Ref<CharacterController> characterController;

    WIRED void TurnOnMachine();
    WIRED void TurnOffMachine();
    WIRED void StartMachine(float workTime);
    // After the last comes the first. The screen stays as it is.
    WIRED void IncrementIndex() { MoveIndex(1); }
    WIRED void DecrementIndex() { MoveIndex(-1); }

    void OnStart() override;

private:
    void CharacterSat(SocketBase*, SocketHandlerBase* handler);
    void CharacterLeft(SocketBase*, SocketHandlerBase*);
    void Seat(CharacterController* character);
    void MoveIndex(int way);
    void ShowNext(int way);
    void ShowSticker();
    void ToggleScreen(bool isOn);
    void ToggleClickables(bool isOn);
    void ApplySticker();
    const FaceSticker* GetSticker() const;

    int _currentStickerIndex = 0;
    bool _isRunning = true;  // or dark
    bool _isChild = false;
};

}  // namespace Framework::Custom
