#include "rules/modules/ActionModuleSpriteTint.h"

#include "engine/tween/TweenTrack.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::ActionModules {

void ActionModuleSpriteRenderer::FindRenderers(Transform& target) {
    if (_target == &target && !_renderers.empty() && !forceInit) return;
    _target = &target;
    _renderers.clear();
    if (recursive) {
        for (SpriteRenderer* renderer :
             target.GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
            _renderers.push_back(renderer);
    } else if (auto* first = target.GetComponentInChildren<SpriteRenderer>(Include::Inactive)) {
        _renderers.push_back(first);
    }
}

void ActionModuleSpriteTint::Execute(Transform* target, const ActionBasicProperty& property) {
    const ActionBasicProperty times = property;  // it may be the module's own
    if (target) {
        FindRenderers(*target);
        initialColors.assign(GetRendererCount(), Color::white);
        ForEachRenderer([&](const SpriteRenderer& renderer, size_t i) { initialColors[i] = GetDayColor(renderer); });
        actionBasicProperty = times;
        Tint(*target, executeValue, times.duration, times.inDelay);
        WhenComplete(_run, &ActionModuleSpriteTint::ExecuteEnd);
    }
    ActionModule::Execute(target, times);
}

void ActionModuleSpriteTint::Revert(Transform* target, const ActionBasicProperty& property) {
    const ActionBasicProperty times = property;
    if (Transform* tinted = target ? target : lastTarget.Get()) {
        FindRenderers(*tinted);
        actionBasicProperty = times;
        Tint(*tinted, revertValue, times.duration, times.outDelay);
        WhenComplete(_run, &ActionModuleSpriteTint::RevertEnd);
    }
    ActionModule::Revert(target, times);
}

void ActionModuleSpriteTint::Tint(Transform& target, Color color, float duration, float delay) {
    _run.Kill();
    // Whoever halts the target's movements doesn't mean this one: it counts on its object.
    _run = TweenTime(target.GetGameObject(), duration + delay).IgnoreTimeScale();
    for (Tween tween : _tweeners) tween.Kill();
    _tweeners.clear();
    _isAnyLit = false;
    ForEachRenderer([&](SpriteRenderer& renderer, size_t) {
        Color end = color;
        const Color now = GetDayColor(renderer);
        if (mode == Mode::AlphaOnly) end = now.WithAlpha(color.a);
        if (mode == Mode::ColorOnly) end = color.WithAlpha(now.a);
        auto* receiver = Cast<FlatLightReceiver>(FlatLightBase::GetReceiver(renderer.GetTransform()));
        if (receiver && receiver->IsControllingRenderer(&renderer)) {
            _isAnyLit = true;
            receiver->StopFadeOriginalColorCoroutine(&renderer);
            receiver->CallFadeOriginalColor(&renderer, end, duration, {}, delay);
        } else {
            _tweeners.push_back(
                TweenValue(renderer, &SpriteRenderer::GetColor, &SpriteRenderer::SetColor, end, duration)
                    .SetDelay(delay)
                    .IgnoreTimeScale());
        }
    });
}

void ActionModuleSpriteTint::ExecuteEnd() {
    ActionModule::ExecuteEnd();
    Transform* target = GetTarget();
    if (loopOptions == LoopOptions::Yoyo) Revert(target, actionBasicProperty);
    if (loopOptions != LoopOptions::Loop) return;
    ForEachRenderer([&](SpriteRenderer& renderer, size_t i) {
        if (i < initialColors.size()) SetDayColor(renderer, initialColors[i]);
    });
    Execute(target, actionBasicProperty);
}

void ActionModuleSpriteTint::RevertEnd() {
    ActionModule::RevertEnd();
    if (loopOptions != LoopOptions::None) Execute(GetTarget(), actionBasicProperty);
}

void ActionModuleSpriteTint::Halt(bool finish) {
    const KillMode mode = finish ? KillMode::Complete : KillMode::Leave;
    for (Tween tween : std::exchange(_tweeners, {})) tween.Kill(mode);
    if (!_isAnyLit) _run.Kill(mode);
    DispatchHaltEvent();
}

void ActionModuleSpriteTint::AfterLoad(Rooms::Room* room) {
    if (loopOptions != LoopOptions::None && tweenStartTime < 0)
        Revert(lastTarget.Get(), actionBasicProperty);
    else
        ActionModule::AfterLoad(room);
}

}  // namespace Framework::ActionModules
