#include "gadgets/common/BeforeDestroyHandler.h"

#include "engine/core/Copy.h"
#include "engine/tween/TransformTweens.h"
#include "lighting/FlatLightStatic.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void BeforeDestroyHandler::OnStart() {
    if (auto* socket = GetComponent<Socket>())
        socket->onReceivedHandlerBase.Add(this, &BeforeDestroyHandler::HandleReceived);
}

void BeforeDestroyHandler::HandleReceived(SocketBase*, SocketHandlerBase* item) {
    _tweener.Kill();
    _draggable = item->GetComponent<Draggable>();
    if (!_draggable) return;
    // What it carries comes back by itself.
    for (Draggable* thing : _draggable->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive)) {
        thing->onBeforeRespawned.RemoveOwner(this);
        thing->onBeforeRespawned.Add(this, &BeforeDestroyHandler::HandleRespawned);
    }
    const Vector3 place = _draggable->GetTransform().GetPosition();
    GameObject* puff = psGo ? &Copy(*psGo, place, {}) : nullptr;
    if (auto* system = puff ? puff->GetComponent<ParticleSystem>() : nullptr) {
        puff->hideFlags = HideFlags::DontSave;
        if (auto* group = puff->GetComponent<SortingGroup>(); group && _draggable->sortingGroup) {
            group->SetSortingLayerId(_draggable->sortingGroup->GetSortingLayerId());
            group->SetSortingOrder(_draggable->sortingGroup->GetSortingOrder() + 1);
        }
        system->Play();
        CallLater(&BeforeDestroyHandler::StopAndDeleteParticleSystem, Ref<ParticleSystem>(system), 1);
    }
    _tweener = TweenScale(_draggable->GetTransform(), 0.3f, scaleTime)
                   .SetEase(Ease::BounceIn)
                   .OnComplete(this, &BeforeDestroyHandler::Darken);
}

void BeforeDestroyHandler::StopAndDeleteParticleSystem(Ref<ParticleSystem> puff) {
    if (puff) Destroy(&puff->GetGameObject());
}

void BeforeDestroyHandler::Darken() {
    if (!_draggable) return;
    for (SpriteRenderer* renderer : _draggable->GetGameObject().GetComponentsInChildren<SpriteRenderer>()) {
        _looks.push_back({renderer, FlatLight::GetDayColor(*renderer)});
        _tweener = FlatLight::TweenDayColor(*renderer, Color::black, 0.1f);
    }
}

void BeforeDestroyHandler::HandleRespawned(Draggable* thing) {
    thing->onBeforeRespawned.RemoveOwner(this);
    Restore(thing);
}

void BeforeDestroyHandler::Restore(const Draggable* thing) {
    std::erase_if(_looks, [=](const Look& look) {
        if (!look.renderer) return true;
        if (thing && !look.renderer->GetTransform().IsBelow(thing->GetTransform())) return false;
        KillTweens(*look.renderer);
        FlatLight::SetDayColor(*look.renderer, look.color);
        return true;
    });
}

void BeforeDestroyHandler::ComeToRest() {
    _tweener.Kill();
    Restore(nullptr);
}

}  // namespace Framework::Custom
