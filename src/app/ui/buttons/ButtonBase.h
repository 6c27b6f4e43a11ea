#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/sound/AudioController.h"

namespace Framework::UI {

/// A button for small hands: a finger on one lets go of all others, and after a tap they all rest for a moment. Its
/// own image must not be the only thing that takes touches there: while it rests, fingers reach what lies behind. Beside a
/// `Button` it sees to it that this one is clicked alone.
class ButtonBase : public Behaviour, public IPointerDownHandler, public IPointerUpHandler {
public:
    /// Seconds that it rests after a tap, or after another button took its press.
    float _cooldown = 1;
    /// Off: other buttons take its press, but it doesn't rest then.
    bool _canCooldownExternal = true;
    /// Off: other buttons leave it alone.
    bool _canBeCooldown = true;
    FrameworkEvent _onTap;
    /// When a finger comes down, and for a whole tap.
    Ref<AudioClip> _tapSound, _tappedSound;
    /// Its sounds have a player of their own.
    bool lockController = true;

    // The finger is coming down, is down, and was lifted on the button.
    Event<ButtonBase*> OnBeforePointerDown, OnTap, OnTapped;

    Image* GetImage() const { return _image.Get(); }
    std::vector<Image*> GetChildImages() const;
    bool IsPressed() const { return _isPressed; }
    /// Whether a movement of it runs.
    bool HasEffect() const { return _hasEffect; }
    void EnableEffect() { _hasEffect = true; }

    /// Ends a press without a tap. From another button the rest may be left out.
    virtual void CancelButtonPress(bool checkExternalCall);
    void StartCooldown();
    virtual void SetInteractibility(bool isInteractible);
    WIRED void SetInteractibilityTrue() { SetInteractibility(true); }
    WIRED void SetInteractibilityFalse() { SetInteractibility(false); }
    void PlaySound(AudioClip* clip);

    void OnPointerDown(const PointerEvent& eventData) override;
    void OnPointerUp(const PointerEvent& eventData) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;

protected:
    virtual void Tap();
    virtual void Tapped();
    virtual void FailedTap() {}

    bool _hasEffect = true;

private:
    static inline std::vector<Ref<ButtonBase>> buttons;

    Ref<Image> _image;
    Ref<AudioController> _audioController;
    bool _isPressed = false;
};

}  // namespace Framework::UI
