#include "menus/ContextMenu.h"

#include "engine/core/Time.h"
#include "engine/tween/TransformTweens.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

constexpr float kShortestTime = 0.001f;
/// A touch that opened the fan doesn't close it again.
constexpr float kGraceTime = 0.2f;

void ContextMenu::OnCreate() {
    _inputManager = FindManager<InputManager>();
    if (_inputManager) _inputManager->pointerDown.Add(this, &ContextMenu::TouchedElsewhere);
    for (size_t i = 0; i < modules.size(); ++i) {
        ContextMenuModule& module = modules[i];
        if (!module.interactionBase) continue;
        module.interactionBase->GetGameObject().SetActive(true);
        module.interactionBase->OnTap.Add(this, &ContextMenu::Tapped);
        module.Refresh(module.enabled, disabledTint);
        module.interactionBase->Init(static_cast<int>(i));
    }
    FillModulesFromChildren(false);
    Fold(0, true);
}

// Opening and closing -------------------------------------------------------------------------------------------------

void ContextMenu::Open(float speed, bool force, bool silent) {
    if (!IsActiveAndEnabled() || (_isAnimating && !interruptable && !force)) return;
    if (isOpen) {
        if (closeMode == CloseMode::OnButton || closeMode == CloseMode::Toggle) return Close();
        if (!force) return;
    }
    if (speed < kShortestTime) speed = duration;
    _timer = Time::Now();
    if (flipMode != FlipMode::Never) {
        const bool isFlipped = std::any_of(modules.begin(), modules.end(),
                                           [this](ContextMenuModule& m) { return m.ShouldBeFlipped(flipMode); });
        for (ContextMenuModule& module : modules) module.flippedX = isFlipped;
    }
    for (size_t i = 0; i < modules.size(); ++i) modules[i].Show(distance, speed, sequencing * i);
    if (!silent) PlayEverywhere(openClip, volume);
    _isAnimating = true;
    CancelCalls(&ContextMenu::EndOpening);
    CancelCalls(&ContextMenu::EndClosing);
    CallLater(&ContextMenu::EndOpening, duration + sequencing * modules.size());
    ResetAutoClose();
    OnMenuOpen();
    Opened.Invoke();
}

void ContextMenu::EndOpening() {
    isOpen = true;
    _isAnimating = false;
}

void ContextMenu::Close(float closeDuration, bool force, bool silent) {
    if (!IsActiveAndEnabled() || (_isAnimating && !interruptable && !force) || (!isOpen && !force)) return;
    Fold(closeDuration < 0 ? duration : closeDuration, silent);
}

void ContextMenu::Fold(float closeDuration, bool silent) {
    const size_t count = modules.size();
    for (size_t i = 0; i < count; ++i)
        modules[i].Hide(distance, closeDuration,
                        inverseCloseSequence && closeDuration > 0 ? sequencing * (count - i) : 0, spin);
    if (!silent) PlayEverywhere(closeClip, volume);
    _isAnimating = true;
    isOpen = false;
    CancelCalls(&ContextMenu::CloseByItself);
    CancelCalls(&ContextMenu::EndOpening);
    CallAnew(&ContextMenu::EndClosing, closeDuration + sequencing * count);
    OnMenuClose();
    Closed.Invoke();
}

void ContextMenu::ResetAutoClose() {
    CancelCalls(&ContextMenu::CloseByItself);
    if (autoClose > kShortestTime) CallLater(&ContextMenu::CloseByItself, autoClose);
}

void ContextMenu::ToggleAutoClose(bool enable) {
    if (enable)
        ResetAutoClose();
    else
        CancelCalls(&ContextMenu::CloseByItself);
}

// Fingers -------------------------------------------------------------------------------------------------------------

void ContextMenu::Tapped(ContextMenuBase* clickable, int) {
    if (closeMode == CloseMode::Always || closeMode == CloseMode::OnButton)
        Close();
    else
        AnimateTap(clickable, 1, 1);
    PlayEverywhere(clickClip, volume);
    ResetAutoClose();
    AnyClicked.Invoke();
}

void ContextMenu::TouchedElsewhere(Vector2, int32_t, int32_t) {
    if (closeMode == CloseMode::Always && Time::Now() - _timer >= kGraceTime) Close();
}

void ContextMenu::AnimateTap(ContextMenuBase* clickable, float strength, float length) {
    Transform& transform = clickable->GetTransform();
    KillTweens(transform);
    TweenScale(transform, 1, 0.1f).OnComplete(this, [this, &transform, strength, length] {
        TweenScale(transform, 1.1f * strength, std::min(duration * length, 0.5f)).SetEase(clickAnimation);
    });
}

// Buttons -------------------------------------------------------------------------------------------------------------

void ContextMenu::ChangeButtonState(int index, bool enabled, bool active) {
    if (index < 0 || index >= static_cast<int>(modules.size())) return;
    modules[index].enabled = enabled;
    modules[index].Refresh(active, disabledTint);
}

void ContextMenu::ChangeButtonDisableTint(int index, Color color) {
    if (index < 0 || index >= static_cast<int>(modules.size())) return;
    modules[index].disabledTint = color;
    modules[index].disabledTintUsage = ContextMenuModule::TintUsage::Custom;
}

void ContextMenu::ChangeButtonDisableTint(int index) {
    if (index >= 0 && index < static_cast<int>(modules.size()))
        modules[index].disabledTintUsage = ContextMenuModule::TintUsage::Default;
}

void ContextMenu::FillModulesFromTransform(Transform& parent, bool force) {
    const auto buttons = parent.GetGameObject().GetComponentsInChildren<ContextMenuBase>(Include::Inactive);
    for (size_t i = 0; i < std::min(buttons.size(), modules.size()); ++i)
        if (force || !modules[i].interactionBase) modules[i].interactionBase = buttons[i];
}

}  // namespace Framework::Custom
