/*
 * Moves a chalk between its tray and the board. A tap copies its settings into the board's
 * `currentChalk` and starts a hop; the board then calls `Follow` for each point drawn and `GoBack`
 * at the end. The hop and the way back both move the same transform, so whatever places the chalk
 * calls `StopMoving` first.
 */
#include "gadgets/paint/BlackboardChalk.h"

#include "engine/core/Time.h"
#include "engine/tween/TransformTweens.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

constexpr float kWritingAngle = 30, kLyingAngle = 90;
constexpr float kWayBackSeconds = 0.2f;
constexpr float kHalfHopSeconds = 0.15f, kHopStep = 0.08f;
constexpr float kWobbleSpeed = 2.5f, kWobbleDegreesPerSecond = 900;

void BlackboardChalk::OnStart() {
    chalk.obj = this;
    chalk.ogPos = GetTransform().GetLocalPosition();
    // The hop works with the height in the world, the way back with the local place in
    // `chalk.ogPos`.
    _initialWorldYPos = GetTransform().GetPosition().y;
    _sprite = GetComponentInChildren<SpriteRenderer>();
    if (_sprite) _restOrder = _sprite->GetSortingOrder();
    if (auto* clickable = GetComponent<Clickable>()) clickable->onPointerUp.Add(this, &BlackboardChalk::Choose);
}

void BlackboardChalk::Choose() {
    if (!board) return;
    // Another chalk still in use has to go back before `currentChalk` forgets it.
    if (board->currentChalk.obj != this) board->CallYGoBack();
    board->currentChalk = chalk;
    StopMoving();
    _hop = StartRoutine(Hop());
}

Routine BlackboardChalk::Hop() {
    Transform& place = GetTransform();
    float step = 0;
    for (const bool isRising : {true, false})
        for (float passed = 0; passed < kHalfHopSeconds; passed += Time::Delta()) {
            // Each frame adds to the height already reached: rising with frames of 0.06 s, the
            // shares 0, 0.4 and 0.8 add up to 0.096. Falling, the share is taken of the distance
            // that is left.
            const float share = passed / kHalfHopSeconds, height = place.GetPosition().y;
            place.SetLocalAngle(place.GetLocalEulerAngles().z +
                                std::sin(step) * kWobbleDegreesPerSecond * Time::Delta());
            step += Time::Delta() * kWobbleSpeed;
            place.SetY(height + (isRising ? kHopStep : _initialWorldYPos - height) * share);
            co_await NextFrame{};
        }
    // The last share stays below 1 and the turning has no fixed end, so height and angle are set
    // exactly here.
    place.SetY(_initialWorldYPos);
    place.SetLocalEulerAngles(rotation);
}

// A stopped hop leaves height and angle as they are in that frame; the caller has to set them or
// start a new hop.
void BlackboardChalk::StopMoving() {
    _wayBack.Kill(KillMode::Complete);
    StopRoutine(_hop);
}

void BlackboardChalk::Follow(Vector2 place, int order) {
    StopMoving();
    GetTransform().SetLocalAngle(chalk.isSponge ? rotation.z : kWritingAngle);
    GetTransform().SetPosition(place);
    if (_sprite) _sprite->SetSortingOrder(order);
    if (dust) dust->Play();
}

void BlackboardChalk::GoBack() {
    StopMoving();
    if (dust) dust->Stop();
    if (_sprite) _sprite->SetSortingOrder(_restOrder);
    GetTransform().SetLocalAngle(chalk.isSponge ? rotation.z : kLyingAngle);
    _wayBack = TweenLocalPosition(GetTransform(), chalk.ogPos, kWayBackSeconds).SetEase(Ease::Linear);
}

// `chalk.obj` is set in `OnStart` together with the resting place, so without it there is no place
// to return to.
void BlackboardChalk::ComeToRest() {
    if (!chalk.obj) return;  // has not started yet
    StopMoving();
    if (dust) dust->Stop();
    GetTransform().SetLocalPosition(chalk.ogPos);
    GetTransform().SetLocalEulerAngles(rotation);
    if (_sprite) _sprite->SetSortingOrder(_restOrder);
}

}  // namespace Framework::Custom
