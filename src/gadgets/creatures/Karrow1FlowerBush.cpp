#include "gadgets/creatures/Karrow1FlowerBush.h"

#include "engine/core/Copy.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

constexpr float kGrowSeconds = 0.5f;

void Karrow1FlowerBush::OnStart() {
    if (auto* button = GetComponent<Clickable>()) {
        button->onPointerTap.Add(this, &Karrow1FlowerBush::PointerTap);
        button->onPointerDown.Add(this, &Karrow1FlowerBush::Clickable_onPointerDown);
    }
    // Those of earlier visits.
    for (Transform* child : GetTransform().GetChildren())
        if (child->GetComponent<CircleCollider2D>()) _flowersPos.push_back(child);
}

bool Karrow1FlowerBush::VerifyPos() const {
    return std::ranges::none_of(_flowersPos, [this](const Ref<Transform>& flower) {
        const auto* circle = flower ? flower->GetComponent<CircleCollider2D>() : nullptr;
        return circle && circle->ContainsPoint(_pos);
    });
}

void Karrow1FlowerBush::InstantiateGo() {
    if (!flowerToGenerate || !VerifyPos()) return;
    Transform& flower = Copy(*flowerToGenerate, GetTransform()).GetTransform();
    flower.SetPosition({_pos.x, _pos.y, 0});
    _flowersPos.push_back(&flower);
    PlaySoundAt(*this, sound);
    TweenScale(flower, 1, kGrowSeconds).SetEase(Ease::ElasticOut);
}

void Karrow1FlowerBush::ComeToRest() {
    for (const Ref<Transform>& flower : Live(_flowersPos)) KillTweens(*flower, KillMode::Complete);
}

}  // namespace Framework::Custom
