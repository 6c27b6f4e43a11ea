/*
 * Runs one outing of the bees as a chain of tweens and delayed calls. A tap picks the closest
 * character and starts the flight; on arrival the face is coloured, and after a pause the bees fly
 * back and ResetHive ends the outing. If the person is moved during the flight, the way home
 * starts early, and without a face the outing ends after a short wait. The click collider is off
 * from the tap until ResetHive, so outings do not overlap.
 */
#include "gadgets/creatures/BeeHive.h"

#include "characters/CharacterController.h"
#include "characters/CharacterFace.h"
#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "lighting/FlatLightStatic.h"
#include "touch/Draggable.h"

namespace Framework::Custom {
namespace {

constexpr float kBeeSpeed = 1.5f;  // units a second
constexpr float kStingSeconds = 0.5f;
constexpr float kConfusedSeconds = 1.5f, kIdleSeconds = 1;

// Compares in steps of 1/255, cut off and not rounded: 0.5 and 0.501 both become 127 and count as
// the same. One equal channel is enough, so a pure red and a pure green match through their blue
// of 0.
bool HasSameShare(Color a, Color b) {
    const auto isSame = [](float x, float y) { return static_cast<int>(x * 255) == static_cast<int>(y * 255); };
    return isSame(a.r, b.r) || isSame(a.g, b.g) || isSame(a.b, b.b);
}

}  // namespace

void BeeHive::OnStart() {
    if (auto* clickable = GetComponentInChildren<Clickable>(Include::Inactive))
        clickable->onPointerTap.Add(this, &BeeHive::Clickable_onPointerTap);
    _clickCollider = GetComponentInChildren<Collider2D>(Include::Inactive);
    _beesAudioController = ReserveSoundAt(*this, beesSound, true);
}

void BeeHive::Clickable_onPointerTap() {
    _isOut = true;
    _characterController = GetClosestCharacter(World::Get().scenes.FindAll<CharacterController>());
    if (beeParticleSystem) beeParticleSystem->Play();
    if (_beesAudioController) _beesAudioController->Play();
    if (_clickCollider) _clickCollider->SetEnabled(false);
    const Socket* face = _characterController ? _characterController->socketData.face.Get() : nullptr;
    // Without a face or anything that flies there is no tween to wait for, so a delayed call must
    // open the hive again.
    if (!face || !beeTransform) {
        if (questionbeeParticleSystem) questionbeeParticleSystem->Play();
        if (_beesAudioController) _beesAudioController->Stop();
        return CallLater(&BeeHive::ResetHive, kIdleSeconds);
    }
    FlyTo(face->GetTransform().GetPosition()).OnComplete(this, &BeeHive::HandleComplete);
    if (auto* person = _characterController->GetComponent<Draggable>())
        person->onPointerMoved.Add(this, &BeeHive::BeeHive_onPointerMoved);
}

CharacterController* BeeHive::GetClosestCharacter(const std::vector<CharacterController*>& characters) const {
    const Vector2 home = GetTransform().GetPosition();
    CharacterController* closest = nullptr;
    float shortest = 0;
    for (CharacterController* character : characters) {
        // Who is carried hangs below nothing.
        if (!character->GetTransform().GetParent()) continue;
        const float distance = (Vector2(character->GetTransform().GetPosition()) - home).Length();
        // At equal distance the one found first stays.
        if (closest && distance >= shortest) continue;
        closest = character;
        shortest = distance;
    }
    return closest;
}

// Replaces whatever flight is under way. The duration of 0 gives way to the speed: 3 units take 2
// seconds. The depth stays that of the bees, so only x and y change.
Tween BeeHive::FlyTo(Vector2 place) {
    KillTweens(*beeTransform);
    const Vector3 end(place.x, place.y, beeTransform->GetPosition().z);
    return TweenPosition(*beeTransform, end, 0).SetSpeed(kBeeSpeed).SetEase(Ease::Linear);
}

// Must run once the person no longer matters; a handler left behind would send the bees home again
// whenever that person is moved later.
void BeeHive::ForgetCharacter() {
    auto* person = _characterController ? _characterController->GetComponent<Draggable>() : nullptr;
    if (person) person->onPointerMoved.Remove(this, &BeeHive::BeeHive_onPointerMoved);
    _characterController = nullptr;
}

void BeeHive::BeeHive_onPointerMoved() {
    if (questionbeeParticleSystem) questionbeeParticleSystem->Play();
    // The bees hover for 1.5 seconds before they turn back.
    FlyTo(GetTransform().GetPosition()).SetDelay(kConfusedSeconds).OnComplete(this, &BeeHive::ResetHive);
    ForgetCharacter();
}

void BeeHive::HandleComplete() {
    // Fetched before ForgetCharacter clears the reference, because the colouring below still needs
    // it.
    SpriteRenderer* face = _characterController ? _characterController->Head() : nullptr;
    if (face && _characterController->GetFace())
        _characterController->GetFace()->PlayVoice(CharacterEmotionType::Wonder);
    ForgetCharacter();
    if (face && !HasSameShare(GetDayColor(*face), color)) _sting = TweenDayColor(*face, color, kStingSeconds);
    // Not by the end of the tween: the person may be gone by then.
    CallLater(&BeeHive::ColorChangedCompleted, kStingSeconds);
}

void BeeHive::ColorChangedCompleted() { FlyTo(GetTransform().GetPosition()).OnComplete(this, &BeeHive::ResetHive); }

void BeeHive::ResetHive() {
    _isOut = false;
    if (beeParticleSystem) beeParticleSystem->StopAndClear();
    if (_beesAudioController) _beesAudioController->Stop();
    if (questionbeeParticleSystem) questionbeeParticleSystem->Stop();
    if (_clickCollider) _clickCollider->SetEnabled(true);
}

// Cuts the outing short at any stage. Pending calls and tweens have to go before ResetHive, or a
// late one would move the bees or reset the hive during the next outing.
void BeeHive::ComeToRest() {
    if (!_isOut) return;
    ForgetCharacter();
    CancelCalls();
    _sting.Kill(KillMode::Complete);
    if (beeTransform) {
        KillTweens(*beeTransform);
        beeTransform->SetPosition(GetTransform().GetPosition());
    }
    ResetHive();
}

}  // namespace Framework::Custom
