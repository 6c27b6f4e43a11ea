#include "touch/Clickable.h"

#include "engine/core/Time.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Core {

void Clickable::PointerDown(Vector2 worldPosition, int32_t, int32_t pointerIndex) {
    if (!TakesNotice()) return;
    _pointerDownTime = Time::Now();
    if (!playSoundOnlyOnTap) PlayClickSound();
    pointerDown.Invoke();
    onPointerDown({worldPosition, pointerIndex, this});
}

void Clickable::PointerHold(Vector2 worldPosition, int32_t, int32_t pointerIndex) {
    if (!TakesNotice()) return;
    pointerHold.Invoke();
    onPointerHold({worldPosition, pointerIndex, this});
}

void Clickable::PointerUp(Vector2 worldPosition, int32_t, int32_t pointerIndex, bool) {
    if (!TakesNotice()) return;
    _inputCoolingDown = true;
    CallLater(&Clickable::EndInputCoolingDown, inputCoolDown);
    const bool isTap = Time::Now() - _pointerDownTime < TAP_BIAS;
    pointerUp.Invoke();
    onPointerUp({worldPosition, pointerIndex, isTap, false, this});
    if (!isTap) return;
    if (playSoundOnlyOnTap) PlayClickSound();
    pointerTap.Invoke();
    onPointerTap({worldPosition, pointerIndex, true, false, this});
}

void Clickable::SimulateTap() {
    _pointerDownTime = Time::Now();
    PointerUp(GetTransform().GetPosition(), -1, -1, false);
}

void Clickable::PlayClickSound() {
    auto* sounds = FindManager<SoundManager>();
    if (!AudioController && clickSound && sounds)
        AudioController = sounds->Allocate(clickSound.Get(), lockAudioController, true, &GetTransform());
    if (!AudioController) return;
    AudioController->SetParent(&GetTransform());  // others may share it
    AudioController->Play();
}

void Clickable::CalculateColliders() {
    const Rect pictures = CalculateBoundsFromRenderers(*this);
    if (!clickableCollider || std::isnan(pictures.x) || std::isnan(pictures.y)) return;
    clickableCollider->SetOffset(Vector2(pictures.x, pictures.y) - Vector2(GetTransform().GetPosition()));
    if (auto* box = Cast<BoxCollider2D>(clickableCollider.Get())) box->SetSize(pictures.Size());
    if (auto* circle = Cast<CircleCollider2D>(clickableCollider.Get()))
        circle->SetRadius((pictures.width + pictures.height) / 4);
}

void Clickable::OnReset() {
    if (!sortingGroup) sortingGroup = GetComponent<SortingGroup>();
    if (!clickableCollider)
        clickableCollider = GetComponentWhere<Collider2D>(*this, [](const Collider2D& c) { return c.IsTrigger(); });
}

}  // namespace Framework::Core
