#include "gadgets/creatures/Kr20Insect.h"

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"
#include "gadgets/creatures/Kr20InsectSpawner.h"
#include "gadgets/creatures/OtherPlaces.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

void Kr20Insect::OnStart() {
    if (draggableTransformer)
        draggableTransformer->actionModule.OnRevertStart.Add(this, &Kr20Insect::OnTransformerExecute);
    if (isFlying) Fly();
}

void Kr20Insect::InitializeInsect(Kr20InsectSpawner& spawner) {
    insectSpawner = &spawner;
    Fly();
}

// Flying -------------------------------------------------------------------------------------------------------------

void Kr20Insect::Fly() {
    const Vector2 range = addOffsetFirstDestinationInterval;
    const float offset = World::Get().random.Between(range.x, range.y);
    isFlying = true;
    CancelCalls(&Kr20Insect::Fly);
    Transform* place = !insectSpawner     ? nullptr
                       : firstDestination ? insectSpawner->firstDestination.Get()
                                          : GetRandomDestination();
    if (!place || movementSpeed <= 0) return;
    const Vector2 destination = Vector2(place->GetPosition()) + Vector2(firstDestination ? offset : 0, 0);
    const Vector2 way = destination - Vector2(GetTransform().GetPosition());
    SetScale(way.x);
    OnFlyStarted.Invoke();
    KillTweens(GetTransform());
    const float seconds = GetDuration(way.x, way.y);
    TweenX(GetTransform(), destination.x, seconds).SetEase(Ease::Linear).OnComplete(this, &Kr20Insect::FlyOnComplete);
    TweenY(GetTransform(), destination.y, seconds).SetEase(yCurve);
}

Transform* Kr20Insect::GetRandomDestination() {
    const auto& places = insectSpawner->targetDestinations;
    const int index = DrawOther(static_cast<int>(places.size()), [&](int i) { return i != _lastIndex && places[i]; });
    if (index < 0) return nullptr;
    _lastIndex = index;
    return places[index].Get();
}

float Kr20Insect::GetDuration(float x, float y) const { return std::max(std::abs(x), std::abs(y)) / movementSpeed; }

/// Its pictures look to the left.
void Kr20Insect::SetScale(float x) { GetTransform().SetLocalScale({x > 0 ? -1.f : 1.f, 1}); }

void Kr20Insect::FlyOnComplete() {
    if (std::exchange(firstDestination, false))
        OnFirstDestinationReached.Invoke();
    else
        OnFlyEnded.Invoke();
    CallLater(&Kr20Insect::Fly, waitTimeToNextDestination);
}

void Kr20Insect::StopFlying() {
    KillTweens(GetTransform());
    isFlying = false;
    CancelCalls(&Kr20Insect::Fly);
    OnStopped.Invoke();
    OnFlyEnded.Invoke();
}

// Being caught -------------------------------------------------------------------------------------------------------

void Kr20Insect::OnTransformerExecute() {
    const Transform* parent = GetTransform().GetParent();
    auto* socket = parent ? parent->GetComponent<Socket>() : nullptr;
    if (!socket || !draggableGo) return;
    draggableGo->SetActive(true);
    auto* caught = draggableGo->GetComponent<SocketHandlerBase>();
    if (!socket->CanReceive(caught, nullptr, nullptr, nullptr)) return CallLater(&Kr20Insect::Escape, 0);
    StopFlying();
    // It may hang mirrored below the insect.
    draggableGo->GetTransform().SetParent(&socket->GetTransform());
    draggableGo->GetTransform().SetLocalScale({1, 1});
    socket->TryToReceive(caught, nullptr, nullptr, nullptr);
    if (insectSpawner && prefab) insectSpawner->TakeBack(*prefab);
    OnCatched.Invoke();
    Destroy(&GetGameObject());
}

void Kr20Insect::Escape() { draggableTransformer->Execute(); }

}  // namespace Framework::Custom
