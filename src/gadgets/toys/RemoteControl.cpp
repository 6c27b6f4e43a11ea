/*
 * Turns presses on four buttons into calls on the toy, and moves the remote between the toy and
 * the camera. Initialize has to run first: until then there is no toy, and Toggle does nothing.
 * After that, opening and closing both go through Toggle, which calls the toy's Lift or Drop on
 * each change.
 */
#include "gadgets/toys/RemoteControl.h"

#include "engine/graphics/Camera.h"
#include "framework/input/InputManager.h"
#include "gadgets/toys/RemoteControlledToy.h"
#include "menus/MenuCharacterBase.h"
#include "menus/MenuManager.h"

namespace Framework::Custom {

void RemoteControl::Initialize(RemoteControlledToy& toy) {
    using Directions = RemoteControlledToy::Directions;
    _toy = &toy;
    const auto drive = [&](const Ref<Clickable>& button, Directions direction) {
        if (!button) return;
        // The handlers outlive this call, so they hold the toy itself and a copy of the direction.
        button->onPointerDown.Add(&toy, [&toy, direction](DownInputData) { toy.StartMoving(direction); });
        button->onPointerUp.Add(&toy, [&toy](UpInputData) { toy.StopMoving(); });
    };
    drive(left, Directions::Left);
    drive(right, Directions::Right);
    drive(up, Directions::Up);
    drive(down, Directions::Down);
    if (auto* input = FindManager<InputManager>())
        input->pointerDown.Add(this, &RemoteControl::InputManager_PointerDown);
    if (auto* menus = FindManager<MenuManager>(); menus && menus->GetMenuCharacter())
        menus->GetMenuCharacter()->OnOpened.Add(this, &RemoteControl::MenuCharacter_OnOpened);
    _click = ReserveSoundAt(*this, clickSound);
    GetGameObject().SetActive(false);
}

void RemoteControl::PlayClickSound() {
    if (_isOpen && _click && !_click->IsPlaying()) _click->Play();
}

Draggable* RemoteControl::GetDrivenToy() const { return _isOpen && _toy ? _toy->GetDraggable() : nullptr; }

void RemoteControl::Toggle(bool enable) {
    const Camera* camera = Camera::GetMain();
    // A camera is needed only to open. A repeated request changes nothing, so Lift and Drop take
    // turns.
    if (enable == _isOpen || !_toy || (enable && !camera)) return;
    _isOpen = enable;
    Transform& place = GetTransform();
    if (enable) {
        constexpr float kBeforeCamera = 10;
        // Somebody may have held the toy at a slant.
        place.SetParent(&camera->GetTransform(), Keep::LocalPlacement);
        place.SetLocalPosition({mainCameraPos.x, mainCameraPos.y, kBeforeCamera});
        // The remote has already left the toy, so straightening and unparenting the toy does not
        // carry it along.
        _toy->Lift();
    } else {
        _toy->Drop();
        place.SetParent(&_toy->GetTransform(), Keep::LocalPlacement);
        place.SetLocalPosition({});
    }
    GetGameObject().SetActive(enable);
}

void RemoteControl::InputManager_PointerDown(Vector2 worldPosition, int32_t, int32_t) {
    if (!_isOpen) return;
    // Extents are half the size: with 2 by 1, a press 1.5 to the side keeps it open and one 2.5 to
    // the side closes it. Without a renderer the size is zero, and a press anywhere but the exact
    // middle closes it.
    const Vector2 size = spriteRenderer ? Vector2(spriteRenderer->GetBounds().extents) : Vector2();
    const Vector2 way = worldPosition - Vector2(GetTransform().GetPosition());
    if (std::abs(way.x) > size.x || std::abs(way.y) > size.y) Toggle(false);
}

}  // namespace Framework::Custom
