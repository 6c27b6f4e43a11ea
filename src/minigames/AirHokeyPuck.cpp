#include "minigames/AirHokeyPuck.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/core/World.h"
#include "engine/physics/Collision2D.h"

namespace Framework::Custom {
namespace {

constexpr float kForceOfPusher = 2;
constexpr float kForceOfSide = 1.2f;
/// Below this speed it makes no sound.
constexpr float kSilentSpeed = 0.1f;
constexpr std::string_view kPusherName = "pushercollider";
constexpr std::string_view kSideName = "sideeffector";

}  // namespace

void AirHokeyPuck::OnStart() {
    if (!rigidbody2d) rigidbody2d = GetComponent<Rigidbody2D>();
}

void AirHokeyPuck::OnUpdate() {
    // It may come to rest without hitting anything.
    const bool isSliding = rigidbody2d && rigidbody2d->GetVelocity().Length() > kSilentSpeed;
    if (!isSliding && slideAudioSource && slideAudioSource->IsPlaying()) StopSlideSound();
}

void AirHokeyPuck::OnCollisionEnter(const Collision2D& collision) {
    if (!rigidbody2d) return;
    if (collision.gameObject && ToLower(collision.gameObject->GetName()) == kPusherName) {
        rigidbody2d->SetVelocity({});
        rigidbody2d->AddImpulse(GetDirection(collision.gameObject->GetTransform()) * kForceOfPusher);
        PlayRandomSound();
    }
    CalculateSoundVolumeByVelocity();
}

void AirHokeyPuck::OnCollisionStay(const Collision2D& collision) {
    if (!rigidbody2d || !collision.gameObject) return;
    if (ToLower(collision.gameObject->GetName()).find(kSideName) != std::string::npos)
        rigidbody2d->AddForce(GetDirection(collision.gameObject->GetTransform()) * kForceOfSide);
}

Vector2 AirHokeyPuck::GetDirection(const Transform& other) const {
    const Vector2 way = GetTransform().GetPosition() - other.GetPosition();
    const float length = way.Length();
    return length > 1e-5f ? way / length : Vector2();
}

void AirHokeyPuck::PlayRandomSound() {
    if (!hitAudioSource || audioClips.empty()) return;
    const int count = static_cast<int>(audioClips.size());
    hitAudioSource->SetClip(audioClips[World::Get().random.Integer(0, std::max(count - 1, 1))]);
    hitAudioSource->Play();
}

void AirHokeyPuck::CalculateSoundVolumeByVelocity() {
    const Vector2 velocity = rigidbody2d->GetVelocity();
    SetSlideVolume(std::abs(std::max(velocity.x, velocity.y)));
}

void AirHokeyPuck::SetSlideVolume(float value) {
    if (value <= kSilentSpeed) return StopSlideSound();
    PlaySlideSound();
    if (slideAudioSource) slideAudioSource->SetVolume(std::min(value / 2, 1.f));
}

void AirHokeyPuck::PlaySlideSound() {
    if (slideAudioSource) slideAudioSource->Play();
}

void AirHokeyPuck::StopSlideSound() {
    if (slideAudioSource) slideAudioSource->Stop();
}

}  // namespace Framework::Custom
