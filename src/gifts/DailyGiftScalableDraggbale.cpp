#include "gifts/DailyGiftScalableDraggbale.h"

#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kGrowSeconds = 1;

void DailyGiftScalableDraggbale::OnStart() {
    if (!IsGiftFromCurrentGame()) return;
    if (WasReceived()) {
        notReceivedYet = false;
        if (GetTransform().GetLocalScale().x == 0) Scale(true);
    } else if (notReceivedYet) {
        if (auto* body = GetComponent<Rigidbody2D>()) body->SetBodyType(BodyType::Kinematic);
        GetTransform().SetLocalScale({0, 0, 0});
    }
}

void DailyGiftScalableDraggbale::GiveGift() {
    // Given again, it may lie in a basket, as small as things are there.
    if (notReceivedYet) {
        Scale(true);
        PlaySoundAt(*this, audioClip);
    }
    DailyGiftDraggable::GiveGift();
}

void DailyGiftScalableDraggbale::Scale(bool up) {
    KillTweens(GetTransform());
    const Tween tween = TweenScale(GetTransform(), up ? 1 : 0, kGrowSeconds);
    _isGrowing = up;
    if (up) tween.OnComplete(this, &DailyGiftScalableDraggbale::Grown);
}

void DailyGiftScalableDraggbale::Grown() {
    _isGrowing = false;
    auto* thing = GetComponent<Draggable>();
    if (!thing) return;
    if (thing->draggableCollider) thing->draggableCollider->SetEnabled(true);
    if (thing->supportCollider) thing->supportCollider->SetEnabled(true);
    thing->RefreshColliders();
}

void DailyGiftScalableDraggbale::ComeToRest() {
    if (!_isGrowing) return;
    KillTweens(GetTransform());
    GetTransform().SetLocalScale({1, 1});
    Grown();
}

}  // namespace Framework::Custom
