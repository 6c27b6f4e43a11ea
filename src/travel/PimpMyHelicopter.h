#pragma once

#include "rules/actions/ActionSpriteTint.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "touch/Clickable.h"
#include "travel/HelicopterStickers.h"

namespace Framework::Core::Rooms {
class Room;
}

namespace Framework::Custom {

/// Paints a helicopter and puts stickers on it. Two buttons choose between colours and stickers, arrows step through
/// them on a model, and a tick takes them over to the big one. The app remembers the choice, and not the room.
class PimpMyHelicopter final : public Behaviour {
public:
    std::vector<Color> helicopterColors;
    std::vector<HelicopterStickers> bigHelicopterStickers;
    // The model's sticker for each set.
    std::vector<Ref<Sprite>> smallHelicopterStickers;
    std::vector<Vector2> smallHelicopterStickerPositions;
    /// The model is only seen while something is chosen.
    bool disableMiniHelicopter = true;
    Ref<Clickable> applyButton, colorsButton, stickersButton, nextArrowButton, previousArrowButton;
    std::vector<Ref<SpriteRenderer>> bigPartsToColor, smallPartsToColor;
    Ref<SpriteRenderer> smallHelicopterSticker;
    Ref<GameObject> miniHelicopter;
    /// Paints one part after another.
    Ref<Actions::ActionSpriteTint> helicopterColorTinter;
    /// Each has its closed and its open door.
    Ref<Actions::ActionGameObjectAnimator> doorFront, doorBack;

    /// Forgets the choice.
    WIRED void DeleteCustomizations();
    // Step on and answer where that leads: round and round.
    int32_t SafeColorIndex(bool increment);
    int32_t SafeStickerIndex(bool increment);
    WIRED void OpenDoorsEditor() { ShowDoors(true); }
    WIRED void CloseDoorsEditor() { ShowDoors(false); }

    void OnStart() override;

private:
    void RoomAfterLoad(Rooms::Room*) { LoadCustomizations(); }
    void RoomBeforeSave(Rooms::Room*) { SaveCurrentCustomizations(); }
    void PressedApply();
    void PressedColors();
    void PressedStickers();
    void PressedNext() { Step(true); }
    void PressedPrevious() { Step(false); }
    void Step(bool increment);
    void LoadCustomizations();
    void SaveCurrentCustomizations();

    /// What the arrows change from now on. The buttons show it.
    void Choose(bool color, bool sticker);
    void LeaveColors() { isChangingColor = false; }
    void LeaveStickers() { isChangingSticker = false; }
    void ShowModel(bool isShown);
    void ShowDoors(bool areOpen);
    void Paint(const std::vector<Ref<SpriteRenderer>>& parts);
    void PutStickerOnModel();
    void PutStickersOnHelicopter();

    int32_t _colorIndex = 0, _stickerIndex = 0;
    SAVED bool isChangingColor = false;
    SAVED bool isChangingSticker = false;
};

}  // namespace Framework::Custom
