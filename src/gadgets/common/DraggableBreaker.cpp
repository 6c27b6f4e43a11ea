#include "gadgets/common/DraggableBreaker.h"

#include "engine/physics/Rigidbody2D.h"
#include "framework/sound/SoundManager.h"
#include "lighting/FlatLightStatic.h"
#include "parts/CarriedThings.h"
#include "rules/conditions/ConditionWord.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

static const auto isBreakable = ConditionWord::Presence<DraggableBreaker>("is_breakable");

void DraggableBreaker::OnStart() {
    if (!shouldBreak && brokenLook) brokenLook->SetActive(false);
    // The room was left while the pieces lay there.
    if (shouldBreak) End();
}

void DraggableBreaker::RememberHeight() { _originalY = GetTransform().GetPosition().y; }
void DraggableBreaker::RememberFall() {
    if (canBreak) RememberHeight();
}

void DraggableBreaker::OnGroundDropped(const Collision2D&) {
    if (std::exchange(canBreak, false)) Break(false, true, false);
}

void DraggableBreaker::Break(bool ignoreMinDistance, bool playSound, bool brokenByParent) {
    const bool isLowFall = _originalY - GetTransform().GetPosition().y < minBreakDistance;
    if (shouldBreak || (isLowFall && !ignoreMinDistance)) return;
    shouldBreak = true;
    OnBreakStarted();
    BreakStarted.Invoke();
    if (playSound) PlaySoundAt(*this, sound);
    if (!brokenByParent) BreakCarriedThings();
    ShowPieces(true);
    if (Draggable* thing = GetOwner(); thing && thing->draggableRigidbody2D)
        thing->draggableRigidbody2D->SetSimulated(false);
    CallLater(&DraggableBreaker::FadeOut, brokenDuration);
}

void DraggableBreaker::BreakCarriedThings() {
    // All that lies on it, however deep: each leaves what it lies on.
    std::vector<Ref<DraggableBreaker>> breakers;
    for (auto* breaker : GetGameObject().GetComponentsInChildren<DraggableBreaker>(Include::Inactive))
        if (breaker != this) breakers.push_back(breaker);
    LetGoOfCarriedThings(GetGameObject());
    for (const Ref<DraggableBreaker>& breaker : Live(breakers)) {
        LetGoOfCarriedThings(breaker->GetGameObject());
        breaker->Break(true, true, true);
    }
}

void DraggableBreaker::ShowPieces(bool isBroken) {
    if (!brokenLook) return;
    if (intactLook) intactLook->SetActive(!isBroken);
    brokenLook->SetActive(isBroken);
}

void DraggableBreaker::FadeOut() {
    if (brokenLook)
        for (SpriteRenderer* piece : brokenLook->GetComponentsInChildren<SpriteRenderer>()) {
            _fading.emplace_back(piece, FlatLight::GetDayColor(*piece).a);
            FlatLight::TweenDayAlpha(*piece, 0, fadeDuration);
        }
    CallLater(&DraggableBreaker::End, brokenLook ? fadeDuration : 0);
}

void DraggableBreaker::StopFading() {
    for (const auto& [piece, alpha] : std::exchange(_fading, {})) {
        if (!piece) continue;
        KillTweens(*piece);
        FlatLight::SetDayAlpha(*piece, alpha);
    }
}

void DraggableBreaker::End() {
    ShowPieces(false);
    StopFading();
    LetGoOfCarriedThings(GetGameObject());
    shouldBreak = false;
    if (Draggable* thing = GetOwner()) thing->DestroyMe();
    OnBreakEnded();
    BreakEnded.Invoke();
}

}  // namespace Framework::Custom
