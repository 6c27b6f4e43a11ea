#pragma once

#include "framework/input/InputManager.h"
#include "menus/ContextMenuModule.h"

namespace Framework::Custom {

/// A fan of buttons that fly out of one point and back again: the town's menu, or the moods around a person.
class ContextMenu : public Behaviour {
public:
    using FlipMode = ContextMenuModule::FlipMode;
    /// What closes it: anything, only its buttons, only opening it once more, or nothing.
    enum class CloseMode { Always = 0, OnButton = 1, Toggle = 2, Never = 3 };

    std::vector<ContextMenuModule> modules;
    /// Seconds that a button takes, and the pause between one and the next.
    float duration = 0.3f, sequencing = 0.1f;
    /// The angle to which buttons turn on their way back.
    float spin = 45;
    /// How much of the way back to the middle they go: 0 to 1.
    float distance = 1;
    /// On the way back the last button goes first.
    bool inverseCloseSequence = false;
    float spacialScale = 1;
    /// It may open and close again while it still moves.
    bool interruptable = false;
    /// Closes by itself after so many seconds; 0 never.
    float autoClose = 0;
    /// How a tapped button bounces.
    AnimationCurve clickAnimation;
    Color disabledTint{1, 1, 1, 0.5f};
    FlipMode flipMode = FlipMode::Never;
    CloseMode closeMode = CloseMode::Always;
    FrameworkEvent Opened, Closed, AnyClicked;
    Ref<AudioClip> openClip, closeClip, clickClip, disabledClip;
    float volume = 1;

    /// It has opened completely.
    UNSAVED bool isOpen = false;
    Event<> OnMenuOpen, OnMenuClose;

    WIRED void Open() { Open(0, false, false); }
    /// A speed is the length of the way in seconds; 0 the usual one. With force also while it moves or is open.
    void Open(float speed, bool force, bool silent);
    WIRED void Close() { Close(-1, false, false); }
    /// A negative length is the usual one, 0 closes at once.
    void Close(float closeDuration, bool force, bool silent);
    bool IsAnimating() const { return _isAnimating; }

    // Numbers that no button has are ignored.
    void ChangeButtonState(int index, bool enabled, bool active);
    void ChangeButtonDisableTint(int index, Color color);
    void ChangeButtonDisableTint(int index);

    /// Counts the time until it closes by itself from now.
    WIRED void ResetAutoClose();
    WIRED void ToggleAutoClose(bool enable);

    /// Gives buttons below it to the modules, in their order; with force also to those that have one.
    void FillModulesFromChildren(bool force) { FillModulesFromTransform(GetTransform(), force); }
    void FillModulesFromTransform(Transform& parent, bool force);
    void AnimateTap(ContextMenuBase* clickable, float strength, float length);

    void OnCreate() override;

private:
    void Tapped(ContextMenuBase* clickable, int index);
    void TouchedElsewhere(Vector2 position, int32_t pointerID, int32_t pointerIndex);
    void Fold(float closeDuration, bool silent);
    void EndOpening();
    void EndClosing() { _isAnimating = false; }
    void CloseByItself() { Close(); }

    Ref<InputManager> _inputManager;
    float _timer = 0;  // when it was opened last
    bool _isAnimating = false;
};

}  // namespace Framework::Custom
