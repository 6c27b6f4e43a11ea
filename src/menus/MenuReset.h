#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "framework/sound/AudioController.h"
#include "menus/BaseMenuItem.h"
#include "menus/MenuResetButton.h"

namespace Framework::Custom {

/// Makes the whole town as new, once a finger has rested on it long enough for a ring to fill. A finger that lifts, a
/// button that goes away and an app that is put aside end the press.
class MenuReset : public BaseMenuItem, public IPointerDownHandler, public IPointerUpHandler {
public:
    Event<> OnResetBegin, OnResetInterrupted, OnResetEnd;

    /// Seconds, above 0: a mere touch must never reset the town.
    DESIGNED float GetHoldLength() const { return _holdLength; }
    void SetHoldLength(float seconds);
    Ref<AudioClip> audioClip;
    float audioVolume = 1;

    WIRED void ResetAllRooms();

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnStart() override;
    void OnDisable() override { EndPress(); }
    void OnFocus(bool hasFocus) override;

private:
    void EndPress();

    float _holdLength = 3;
    Ref<Image> _resetProgressImage;
    Ref<MenuResetButton> _resetButton;
    Ref<AudioController> _audioController;
    Tween _hold;
};

}  // namespace Framework::Custom
