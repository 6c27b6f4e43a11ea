/*
 * Lets the child try colours and stickers on a small helicopter and take them over to the big one.
 * Two indexes hold the current choice, and two flags decide which of them the arrows move.
 * Stepping repaints only the model; `PressedApply` brings both choices to the big helicopter. The
 * indexes are read from the preferences after a room has loaded, which repaints both helicopters,
 * and written back before a room is saved.
 */
#include "travel/PimpMyHelicopter.h"

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionSpriteSwap.h"

namespace Framework::Custom {
namespace {

// Both keys store a place in a list, not the colour or sticker itself. Reordering the lists
// therefore changes what an earlier choice looks like.
constexpr const char* kColorKey = "HelicopterPimpColor";
constexpr const char* kStickerKey = "HelicopterPimpSticker";

// Steps in a ring. With three entries, 2 goes on to 0 and 0 goes back to 2. An empty list gives 0,
// so callers must still compare the index with the size before using it.
int32_t StepRound(int32_t index, size_t count, bool increment) {
    const auto last = static_cast<int32_t>(count) - 1;
    if (last < 0) return 0;
    if (increment) return index >= last ? 0 : index + 1;
    return index <= 0 ? last : index - 1;
}

/// An app that offered more may have written it.
int32_t ReadIndex(const char* key, int32_t fallback, size_t count) {
    // The fallback counts only where nothing is stored. A stored 7 in a list of five becomes 0,
    // not the fallback.
    const int32_t index = Device::Get().GetPreferences().GetInt(key, fallback);
    return index >= 0 && index < static_cast<int32_t>(count) ? index : 0;
}

// Null where the button is missing or has no such action, so callers test the result.
Actions::ActionSpriteSwap* GetLook(const Ref<Clickable>& button) {
    return button ? button->GetComponent<Actions::ActionSpriteSwap>() : nullptr;
}

}  // namespace

void PimpMyHelicopter::OnStart() {
    if (auto* rooms = FindManager<RoomManager>()) {
        rooms->OnRoomBeforeSave.Add(this, &PimpMyHelicopter::RoomBeforeSave);
        rooms->OnRoomLoaded.Add(this, &PimpMyHelicopter::RoomAfterLoad);
    }
    const auto listen = [this](const Ref<Clickable>& button, void (PimpMyHelicopter::*pressed)()) {
        if (button) button->onPointerTap.Add(this, pressed);
    };
    listen(applyButton, &PimpMyHelicopter::PressedApply);
    listen(colorsButton, &PimpMyHelicopter::PressedColors);
    listen(stickersButton, &PimpMyHelicopter::PressedStickers);
    listen(nextArrowButton, &PimpMyHelicopter::PressedNext);
    listen(previousArrowButton, &PimpMyHelicopter::PressedPrevious);
    // Others release the buttons when the helicopter leaves: then nothing is being chosen any more.
    if (auto* look = GetLook(colorsButton)) look->RevertEnd.Add(this, &PimpMyHelicopter::LeaveColors);
    if (auto* look = GetLook(stickersButton)) look->RevertEnd.Add(this, &PimpMyHelicopter::LeaveStickers);
}

// Buttons -------------------------------------------------------------------------------------------------------------

void PimpMyHelicopter::PressedColors() {
    // A second press on the same button turns the choice off. When it is turned on, stickers are
    // switched off, so the arrows serve one list at a time.
    const bool isOn = !isChangingColor;
    ShowModel(isOn);
    Choose(isOn, isOn ? false : isChangingSticker);
}

void PimpMyHelicopter::PressedStickers() {
    const bool isOn = !isChangingSticker;
    ShowModel(isOn);
    Choose(isOn ? false : isChangingColor, isOn);
}

// Going from colours to stickers releases the first button and presses the second. The flags are
// set last, so a `RevertEnd` that comes at once can't leave them different from what was asked.
void PimpMyHelicopter::Choose(bool color, bool sticker) {
    const auto show = [](const Ref<Clickable>& button, bool isPressed) {
        auto* look = GetLook(button);
        if (look && isPressed) look->Execute();
        if (look && !isPressed) look->Revert();
    };
    show(colorsButton, color);
    show(stickersButton, sticker);
    isChangingColor = color;
    isChangingSticker = sticker;
}

void PimpMyHelicopter::ShowModel(bool isShown) {
    // Where the model is to stay visible, with `disableMiniHelicopter` off, hiding does nothing.
    // Showing works in either case.
    if (miniHelicopter && (isShown || disableMiniHelicopter)) miniHelicopter->SetActive(isShown);
    if (!isShown) return;
    Paint(smallPartsToColor);
    PutStickerOnModel();
}

// With neither flag set the arrows do nothing. The big helicopter keeps its look until the tick is
// pressed.
void PimpMyHelicopter::Step(bool increment) {
    if (isChangingColor) {
        SafeColorIndex(increment);
        Paint(smallPartsToColor);
    } else if (isChangingSticker) {
        SafeStickerIndex(increment);
        PutStickerOnModel();
    }
}

// Takes over colour and sticker together, whichever of them is being chosen, and leaves the
// buttons as they are.
void PimpMyHelicopter::PressedApply() {
    Paint(bigPartsToColor);
    PutStickersOnHelicopter();
}

int32_t PimpMyHelicopter::SafeColorIndex(bool increment) {
    return _colorIndex = StepRound(_colorIndex, helicopterColors.size(), increment);
}
int32_t PimpMyHelicopter::SafeStickerIndex(bool increment) {
    // The sets for the big helicopter decide how many stickers there are. The model's lists should
    // match them entry by entry.
    return _stickerIndex = StepRound(_stickerIndex, bigHelicopterStickers.size(), increment);
}

// Looks ---------------------------------------------------------------------------------------------------------------

void PimpMyHelicopter::Paint(const std::vector<Ref<SpriteRenderer>>& parts) {
    // Also covers an empty colour list, where index 0 is already too high. Below 0 the index never
    // falls, as `StepRound` and `ReadIndex` both prevent it.
    if (!helicopterColorTinter || _colorIndex >= static_cast<int32_t>(helicopterColors.size())) return;
    for (const Ref<SpriteRenderer>& part : Live(parts)) {
        // A part that nobody lights would stop half painted.
        helicopterColorTinter->Halt(true);
        // One tinter serves all parts in turn, which is why it gets a new target on each round.
        helicopterColorTinter->SetTarget(&part->GetTransform());
        helicopterColorTinter->SetExecuteColor(helicopterColors[_colorIndex]);
        helicopterColorTinter->Execute();
    }
}

void PimpMyHelicopter::PutStickerOnModel() {
    const auto index = static_cast<size_t>(_stickerIndex);
    if (!smallHelicopterSticker || index >= smallHelicopterStickers.size()) return;
    smallHelicopterSticker->SetSprite(smallHelicopterStickers[index]);
    // A sticker without a position of its own is still shown, at the place where the previous one
    // was.
    if (index < smallHelicopterStickerPositions.size())
        smallHelicopterSticker->GetTransform().SetLocalPosition(smallHelicopterStickerPositions[index]);
}

void PimpMyHelicopter::PutStickersOnHelicopter() {
    const auto index = static_cast<size_t>(_stickerIndex);
    if (index < bigHelicopterStickers.size()) bigHelicopterStickers[index].SetSprites();
}

void PimpMyHelicopter::ShowDoors(bool areOpen) {
    // Entry 0 is the closed door and entry 1 the open one. With `areOpen` true, entry 0 is hidden
    // and entry 1 shown; with false it is the other way round. Further entries are not touched.
    for (const auto& door : {doorFront, doorBack})
        for (size_t i = 0; door && i < 2 && i < door->gameObjects.size(); ++i)
            if (door->gameObjects[i]) door->gameObjects[i]->SetActive((i == 1) == areOpen);
}

// What the app remembers ----------------------------------------------------------------------------------------------

void PimpMyHelicopter::LoadCustomizations() {
    // Where nothing is stored, the present index is the fallback, so the choice stays as it is.
    _colorIndex = ReadIndex(kColorKey, _colorIndex, helicopterColors.size());
    _stickerIndex = ReadIndex(kStickerKey, _stickerIndex, bigHelicopterStickers.size());
    Paint(smallPartsToColor);
    PutStickerOnModel();
    // Uses the same way as the tick, so the big helicopter matches the model after loading.
    PressedApply();
}

void PimpMyHelicopter::SaveCurrentCustomizations() {
    Device::Get().GetPreferences().SetInt(kColorKey, _colorIndex);
    Device::Get().GetPreferences().SetInt(kStickerKey, _stickerIndex);
}

void PimpMyHelicopter::DeleteCustomizations() {
    Device::Get().GetPreferences().Delete(kColorKey);
    Device::Get().GetPreferences().Delete(kStickerKey);
}

}  // namespace Framework::Custom
