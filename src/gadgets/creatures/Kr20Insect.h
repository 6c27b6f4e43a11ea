#pragma once

#include "engine/core/Component.h"
#include "engine/math/AnimationCurve.h"
#include "framework/core/ComeToRest.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Actions {
class ActionGameObjectSwap;
}

namespace Framework::Custom {

class Kr20InsectSpawner;

/// A flying insect: first it goes to one certain place, then from flower to flower, and rests at each. It is caught when
/// its swap runs back: then a thing lies in the socket that the insect hangs below, and the insect is gone.
class Kr20Insect final : public Behaviour {
public:
    Ref<Actions::ActionGameObjectSwap> draggableTransformer;
    /// What it is once it is caught.
    Ref<GameObject> draggableGo;
    /// What it is a copy of.
    Ref<Kr20Insect> prefab;
    float movementSpeed = 0;
    /// Seconds.
    float waitTimeToNextDestination = 10;
    AnimationCurve yCurve;
    /// How far beside the first place it may end up.
    Vector2 addOffsetFirstDestinationInterval{-0.5f, 0.5f};
    FrameworkEvent OnFlyStarted, OnFlyEnded, OnStopped, OnCatched, OnFirstDestinationReached;
    Ref<Kr20InsectSpawner> insectSpawner;
    bool firstDestination = true;
    /// Also while it rests between two flights.
    bool isFlying = false;

    void InitializeInsect(Kr20InsectSpawner& spawner);
    WIRED void Fly();
    WIRED void StopFlying();

    void OnStart() override;

private:
    void FlyOnComplete();
    void OnTransformerExecute();
    /// It could not be put into the socket.
    void Escape();
    /// Any but the last one; none where there is no other.
    Transform* GetRandomDestination();
    float GetDuration(float x, float y) const;
    void SetScale(float x);

    int _lastIndex = -1;
};

}  // namespace Framework::Custom
