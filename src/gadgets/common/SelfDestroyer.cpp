#include "gadgets/common/SelfDestroyer.h"

#include "engine/core/Time.h"
#include "engine/tween/TransformTweens.h"
#include "parts/CarriedThings.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kShrinkSeconds = 0.25f;

SelfDestroyer& SelfDestroyer::Start(GameObject& object, float seconds) {
    auto& destroyer = object.AddComponent<SelfDestroyer>();
    destroyer.StartAnew(seconds);
    return destroyer;
}

void SelfDestroyer::StartAnew(float seconds) {
    secondsLeft = seconds;
    OnCreate();
}

void SelfDestroyer::OnCreate() {
    if (secondsLeft <= 0 && _due < 0) return;  // being made: the time is still to come
    _due = Time::Now() + secondsLeft;
    CallAnew(&SelfDestroyer::End, secondsLeft);
}

void SelfDestroyer::OnBeforeSerialize() {
    if (_due >= 0) secondsLeft = std::max(_due - Time::Now(), 0.1f);
}

void SelfDestroyer::End() {
    const auto* thing = GetComponent<Draggable>();
    if (thing && thing->IsInHand()) return CallLater(&SelfDestroyer::End, 5);
    for (Draggable* carried : GetCarriedThings(GetGameObject())) {
        // Nobody has seen the slices of an uncut pizza: they go with it.
        const bool isPart = !carried->GetGameObject().IsActiveSelf() && carried->GetComponent<SelfDestroyer>();
        if (!isPart) LetFall(*carried);
    }
    if (!GetGameObject().IsActiveInHierarchy()) return Vanish();
    TweenScale(GetTransform(), 0, kShrinkSeconds).OnComplete(this, &SelfDestroyer::Vanish);
}

void SelfDestroyer::Vanish() {
    if (auto* thing = GetComponent<Draggable>())
        thing->DestroyMe(true);
    else
        Destroy(&GetGameObject());
}

}  // namespace Framework::Custom
