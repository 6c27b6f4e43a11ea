#include "travel/lifts/CraneRopeHandler.h"

#include "characters/CharacterController.h"
#include "engine/core/Time.h"
#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {
namespace {

// How much longer the rope is in the next notch below, and in the lowest one.
constexpr float kNotch = 28, kLowestNotch = 41.5f;
constexpr float kRopeSeconds = 1.5f;
constexpr float kTimeBetweenRopeSounds = 1;

}  // namespace

void CraneRopeHandler::OnStart() {
    canTap = true;
    _audioController = ReserveSoundAt(*this, audioClip);
    if (leverClickable) leverClickable->onPointerTap.Add(this, &CraneRopeHandler::PullLever);
    if (!characterSocket) return;
    characterSocket->onReceivedHandlerBase.Add(this, &CraneRopeHandler::FitHarness);
    characterSocket->onRemovedHandlerBase.Add(this, &CraneRopeHandler::ResetHarness);
}

// The rope ------------------------------------------------------------------------------------------------------------

void CraneRopeHandler::PullLever() {
    if (!canTap || !rope) return;
    if (position >= kTop) direction = 0;
    if (position <= 0) direction = 1;
    const bool isLowered = direction == 0;
    position = std::clamp(position + (isLowered ? -1 : 1), 0, kTop);
    if (position < static_cast<int32_t>(leverRotations.size()))
        leverClickable->GetTransform().SetLocalAngle(leverRotations[position]);

    canTap = false;
    const float notch = position == (isLowered ? 0 : 1) ? kLowestNotch : kNotch;
    const float length = rope->GetLocalScale().y + (isLowered ? notch : -notch);
    _tweener = TweenScaleY(*rope, length, kRopeSeconds)
                   .OnUpdate(this, &CraneRopeHandler::FollowRope)
                   .OnComplete(this, &CraneRopeHandler::Arrive);
    FollowRope();
}

void CraneRopeHandler::FollowRope() {
    if (hook && ropePos) hook->SetY(ropePos->GetPosition().y);
    if (!_audioController || Time::Now() - _soundTime <= kTimeBetweenRopeSounds) return;
    _audioController->Play();
    _soundTime = Time::Now();
}

void CraneRopeHandler::Arrive() {
    FollowRope();
    canTap = true;
    if (_audioController) _audioController->Stop();
}

void CraneRopeHandler::ComeToRest() { _tweener.Kill(KillMode::Complete); }

// The harness ---------------------------------------------------------------------------------------------------------

void CraneRopeHandler::FitHarness(SocketBase* socket) {
    const auto* rider = socket->GetCount() ? socket->ElementAt(0)->GetComponent<CharacterController>() : nullptr;
    if (!rider || !harnessTransform) return;
    if (rider->socketData.neck) harnessTransform->SetPosition(rider->socketData.neck->GetTransform().GetPosition());
    if (rider->GetAge() == CharacterAge::Adult) return;
    const float size = rider->GetAge() == CharacterAge::Baby ? 0.5f : 0.75f;
    harnessTransform->SetLocalScale({size, size, size});
}

void CraneRopeHandler::ResetHarness() {
    if (!harnessTransform) return;
    harnessTransform->SetLocalPosition(harnessDefaultPos);
    harnessTransform->SetLocalScale(Vector3::one);
}

}  // namespace Framework::Custom
