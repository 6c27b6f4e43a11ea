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
    OnMovementStarted();
    for (const Vector2 place : road) {
        if (!object) co_return;
        // Each piece begins where the last one really ended, between two frames.
        const Vector3 begin = object->GetPosition();
        const Vector3 end{place.x, place.y, begin.z};
        const float length = Distance(begin, end) + 0.0001f;
        const float endTime = Time::Now() + length * duration;
        if (useFlipping)
            if (auto* picture = object->GetComponentInChildren<SpriteRenderer>())
                picture->SetFlippedX(end.x > begin.x ? flipX : !flipX);
        while (endTime >= Time::Now()) {
            const float whole = length * duration;
            const float left = whole > 0 ? (endTime - Time::Now()) / whole : 0;
            object->SetPosition(begin + (end - begin) * (1 - std::clamp(left, 0.0f, 1.0f)));
            co_await NextFrame{};
            if (!object) co_return;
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
