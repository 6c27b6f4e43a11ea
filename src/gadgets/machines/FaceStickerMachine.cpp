#include "gadgets/machines/FaceStickerMachine.h"

#include "engine/core/Copy.h"
#include "lighting/FlatLightStatic.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kSecondsToStick = 1;
constexpr float kOpacityAtRest = 0.5f;  // of its buttons

void FaceStickerMachine::OnStart() {
    if (nextSticker) nextSticker->onPointerTap.Add(this, [this](UpInputData) { ShowNext(1); });
    if (previousSticker) previousSticker->onPointerTap.Add(this, [this](UpInputData) { ShowNext(-1); });
    if (startStickerMachine)
        startStickerMachine->onPointerTap.Add(this, [this](UpInputData) { StartMachine(kSecondsToStick); });
    if (chairSocket) {
        chairSocket->onReceivedHandlerBase.Add(this, &FaceStickerMachine::CharacterSat);
        chairSocket->onRemovedHandlerBase.Add(this, &FaceStickerMachine::CharacterLeft);
    }
    if (chairSocket && chairSocket->GetCount() > 0) {
        Seat(chairSocket->ElementAt(0)->GetComponent<CharacterController>());
        TurnOnMachine();
    } else {
        TurnOffMachine();
    }
}

// The chair -----------------------------------------------------------------------------------------------------------

void FaceStickerMachine::Seat(CharacterController* character) {
    characterController = character;
    _isChild = character && character->GetAge() != CharacterAge::Adult;
}

void FaceStickerMachine::CharacterSat(SocketBase*, SocketHandlerBase* handler) {
    Seat(handler->GetComponent<CharacterController>());
    if (characterController) TurnOnMachine();
}

void FaceStickerMachine::CharacterLeft(SocketBase*, SocketHandlerBase*) {
    characterController = nullptr;
    TurnOffMachine();
}

// The screen ----------------------------------------------------------------------------------------------------------

void FaceStickerMachine::TurnOnMachine() {
    _currentStickerIndex = 0;
    ToggleClickables(true);
    ToggleScreen(true);
}

void FaceStickerMachine::TurnOffMachine() {
    ToggleClickables(false);
    ToggleScreen(false);
}

void FaceStickerMachine::ToggleClickables(bool isOn) {
    for (const Ref<Clickable>& button : Live(nextSticker, previousSticker, startStickerMachine)) {
        button->SetEnabled(isOn);
        // A touch on a button that rests is meant for the machine.
        if (button->clickableCollider) button->clickableCollider->SetEnabled(isOn);
        if (auto* picture = button->GetComponent<SpriteRenderer>()) SetDayAlpha(*picture, isOn ? 1 : kOpacityAtRest);
    }
}

void FaceStickerMachine::ToggleScreen(bool isOn) {
    _isRunning = !isOn;
    if (backScreenRenderer) backScreenRenderer->SetSprite(isOn ? screenOn : screenOff);
    if (isOn) return ShowSticker();
    if (!frontScreenRenderer) return;
    frontScreenRenderer->SetSprite(screenOff);
    if (applyOffsetOnScreen) frontScreenRenderer->GetTransform().SetLocalPosition({});
}

const FaceSticker* FaceStickerMachine::GetSticker() const {
    return stickers.empty() ? nullptr : &stickers[_currentStickerIndex];
}

void FaceStickerMachine::ShowSticker() {
    const FaceSticker* sticker = GetSticker();
    if (!sticker || !sticker->sprite || !frontScreenRenderer) return;
    frontScreenRenderer->SetSprite(sticker->sprite);
    if (applyOffsetOnScreen) frontScreenRenderer->GetTransform().SetLocalPosition(sticker->adultOffset);
}

void FaceStickerMachine::MoveIndex(int way) {
    const int count = static_cast<int>(stickers.size());
    if (count > 0) _currentStickerIndex = (_currentStickerIndex + way + count) % count;
}

void FaceStickerMachine::ShowNext(int way) {
    if (_isRunning) return;
    MoveIndex(way);
    ShowSticker();
}

// Stickers ------------------------------------------------------------------------------------------------------------

void FaceStickerMachine::StartMachine(float workTime) {
    if (!characterController || _isRunning) return;
    onMachineStart.Invoke();
    _isRunning = true;
    // Somebody else may have sat there a moment ago.
    CallAnew(&FaceStickerMachine::ApplySticker, workTime);
}

void FaceStickerMachine::ApplySticker() {
    const FaceSticker* sticker = GetSticker();
    Socket* face = characterController ? characterController->socketData.face.Get() : nullptr;
    if (face && sticker && faceMaskPrefab) {
        // It belongs to the room, and falls there if the face doesn't take it.
        GameObject& mask =
            Copy(*faceMaskPrefab, (spawnPosition ? *spawnPosition : GetTransform()).GetPosition(), {}, &GetTransform());
        if (auto* picture = mask.GetComponentInChildren<SpriteRenderer>()) {
            picture->SetSprite(sticker->sprite);
            picture->GetTransform().SetLocalPosition(_isChild ? sticker->childOffset : sticker->adultOffset);
        }
        auto* thing = mask.GetComponent<Draggable>();
        if (!face->TryToReceive(mask.GetComponent<SocketHandlerBase>(), nullptr, nullptr, nullptr) && thing)
            thing->BeginFall();
    }
    _isRunning = !characterController;
    onMachineEnd.Invoke();
}

}  // namespace Framework::Custom
