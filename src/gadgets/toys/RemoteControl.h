#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "gadgets/common/IRemoteControl.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

class RemoteControlledToy;

/// Four buttons that drive the toy around it. While it is open it keeps its place on the screen, until a finger comes
/// down beside it.
class RemoteControl : public Behaviour, public IRemoteControl {
public:
    Ref<Clickable> left, right, up, down;
    /// Where it is on the screen, from the middle of the view.
    Vector2 mainCameraPos;
    /// Its body.
    Ref<SpriteRenderer> spriteRenderer;
    Ref<AudioClip> clickSound;

    WIRED void PlayClickSound();
    /// Puts it away until it is opened.
    void Initialize(RemoteControlledToy& toy);
    void Toggle(bool enable);
    bool IsOpen() const { return _isOpen; }
    Draggable* GetDrivenToy() const override;

private:
    void InputManager_PointerDown(Vector2 worldPosition, int32_t, int32_t);
    void MenuCharacter_OnOpened(int32_t) { Toggle(false); }

    Ref<RemoteControlledToy> _toy;
    Ref<AudioController> _click;
    bool _isOpen = false;
};

}  // namespace Framework::Custom
