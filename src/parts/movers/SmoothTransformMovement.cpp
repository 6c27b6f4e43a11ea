#include "parts/movers/SmoothTransformMovement.h"

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/graphics/SpriteRenderer.h"

namespace Framework::Custom {

void SmoothTransformMovement::StartMovement() {
    if (!transformToMove) return;
    StopRoutine(_road);
    startPosition = transformToMove->GetPosition();
    _road = StartRoutine(FlyAnimation(transformToMove, GenerateRoad(*transformToMove)));
}

void SmoothTransformMovement::StopMovement() { StopAllRoutines(); }

void SmoothTransformMovement::SpeedUpMovement(float slowDownDelay) {
    CancelCalls();
    StopAllRoutines();
    duration = onTapDurationMultiplier;
    StartMovement();
    StartRoutine(YSlowDown(slowDownDelay));
}

std::vector<Vector2> SmoothTransformMovement::GenerateRoad(const Transform& object) const {
    constexpr int kPlaces = 7, kPlacesOnTheWayBack = 2, kRounds = 3;
    Random& random = World::Get().random;
    const Vector2 home = object.GetPosition();
    std::vector<Vector2> road{home};
    for (int i = 0; i < kPlaces; ++i) {
        const float x = random.Between(xPosRange.x, xPosRange.y);
        road.push_back({x, random.Between(yPosRange.x, yPosRange.y)});
    }
    for (int i = 0; i < kPlacesOnTheWayBack; ++i) {
        const Vector2 last = road.back();
        const float x = random.Between(home.x, last.x);
        road.push_back({x, random.Between(home.y, last.y)});
    }
    road.push_back(home);
    for (int i = 0; i < kRounds; ++i) road = Chaikin(road);
    return road;
}

std::vector<Vector2> SmoothTransformMovement::Chaikin(const std::vector<Vector2>& points) {
    if (points.size() < 2) return points;
    std::vector<Vector2> smooth{points.front()};
    for (size_t i = 0; i + 2 < points.size(); ++i) {
        smooth.push_back(points[i] + (points[i + 1] - points[i]) * 0.75f);
        smooth.push_back(points[i + 1] + (points[i + 2] - points[i + 1]) * 0.25f);
    }
    smooth.push_back(points.back());
    return smooth;
}

Routine SmoothTransformMovement::FlyAnimation(Ref<Transform> object, std::vector<Vector2> road) {
    constexpr float kFastest = 0.001f;
    OnMovementStarted();
    float time = 0;  // what is left of this frame: it may last for several short pieces
    for (const Vector2 place : road) {
        const Vector3 end{place.x, place.y, object->GetPosition().z};
        const float across = end.x - object->GetPosition().x;
        if (auto* picture = useFlipping && across != 0 ? object->GetComponentInChildren<SpriteRenderer>() : nullptr)
            picture->SetFlippedX(across > 0 ? flipX : !flipX);
        for (;;) {
            const Vector3 here = object->GetPosition();
            const float needed = Distance(here, end) * std::max(duration, kFastest);
            if (needed < time) {
                time -= needed;
                object->SetPosition(end);
                break;
            }
            if (needed > 0) object->SetPosition(here + (end - here) * (time / needed));
            co_await NextFrame{};
            if (!object) co_return;
            time = Time::Delta();
        }
    }
    object->SetPosition(startPosition);
    OnMovementEnded();
}

Routine SmoothTransformMovement::YSlowDown(float slowDownDuration) {
    const float perSecond = slowDownDuration > 0 ? (durationMultiplier - duration) / slowDownDuration : 0;
    while (perSecond > 0 && duration < durationMultiplier) {
        duration += perSecond * Time::Delta();
        co_await NextFrame{};
    }
    SlowDownMovement();
}

}  // namespace Framework::Custom
