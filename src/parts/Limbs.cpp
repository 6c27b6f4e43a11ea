/*
 * Turns limbs about the z axis according to how their owner moves. Each update measures the way
 * since the last one, scales it to a fixed frame rate, and picks either a swing angle or the rest
 * angle. `Module::Rotate` then limits that angle and goes part of the way towards it. `lastAngle`
 * remembers where a limb was put, and decides whether a limb near its goal is left alone. Start,
 * update and coming to rest share this memory, so they must reckon the rest angle alike.
 */
#include "parts/Limbs.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

constexpr float kCloseAngle = 0.1f;

static Vector2 LimbPlace(const Transform& transform) {
    const Vector3 position = transform.GetPosition();
    return {position.x, position.y};
}

// One limb ------------------------------------------------------------------------------------------------------------

Limbs::Module::Module(Transform* transform, float defaultRotation, float lowerLimit, float upperLimit,
                      float rotationSpeed, float horizontalBalance, bool mirrorInertia, bool discreetUpdate)
    : transform(transform),
      defaultRotation(defaultRotation),
      capturedRotation(defaultRotation),
      lowerLimit(lowerLimit),
      upperLimit(upperLimit),
      discreetUpdate(discreetUpdate),
      rotationSpeed(rotationSpeed),
      horizontalBalance(horizontalBalance),
      mirrorInertia(mirrorInertia) {}

// The limits apply before the mirroring. With limits of -45 and 45 and no offset, 90 becomes 45,
// and -45 when flipped.
float Limbs::Module::SafeAngle(float angle, bool flipped) const {
    const float safe = std::min(std::max(angle + offset, lowerLimit), upperLimit);
    return flipped ? -safe : safe;
}

// Sets the angle as given, without offset or limits, and remembers it for the comparison in
// `Rotate`.
void Limbs::Module::SetAngle(float angle) {
    transform->SetAngle(angle);
    lastAngle = angle;
}

bool Limbs::Module::Rotate(float speed, float angle, bool relativeInertia, bool flipped) {
    if (!active || !transform) return false;
    if (relativeInertia && mirrorInertia) angle = -angle;
    if (lookAtTransform) {
        // A limb hangs down at 0. A mirrored one keeps its own limits, so it looks there in the mirror.
        const float direction = DirectionAngle(LimbPlace(*lookAtTransform) - LimbPlace(*transform)) + 90;
        // Something straight to the left lies at 180, which gives 270 and, as the shorter turn,
        // -90. The sign changed here for a flipped limb is changed back by `SafeAngle`, after the
        // limits.
        angle = DeltaAngle(0, flipped ? -direction : direction);
    }
    const float target = SafeAngle(angle, flipped);
    // Compares with the remembered angle and not with the real one, so a turn made by other code
    // does not start a correction.
    if (discreetUpdate && std::abs(DeltaAngle(lastAngle, target)) < kCloseAngle) return false;
    // The product is the share of the remaining way that is gone in this step, so the limb slows
    // down as it gets near.
    transform->SetRotation(Lerp(transform->GetRotation(), Quaternion::AboutZ(target), rotationSpeed * speed));
    lastAngle = transform->GetEulerAngles().z;
    return true;
}

// The puppet ----------------------------------------------------------------------------------------------------------

bool Limbs::IsFlipped() const {
    const Transform* judged = considerFlip == FlipConsidering::Self     ? &GetTransform()
                              : considerFlip == FlipConsidering::Parent ? GetTransform().GetParent()
                                                                        : nullptr;
    return judged && judged->GetLocalScale().x < 0;
}

// The sign of the balance names the side a limb belongs to. One with -1 that stands to the right
// of the puppet's middle counts as flipped. A rest angle of 0 needs no mirroring.
bool Limbs::IsModuleGlobalyFlipped(const Module& limb) const {
    if (limb.defaultRotation == 0 || !limb.transform) return false;
    const bool isLeft = limb.transform->GetPosition().x < GetTransform().GetPosition().x;
    return (limb.horizontalBalance < 0) != isLeft;
}

void Limbs::SetToDefaults(bool capturePose) {
    // Must come first, as the loop overwrites the pose.
    if (capturePose) CapturePose();
    for (Module& limb : limbs)
        if (limb.transform) limb.SetAngle(IsModuleGlobalyFlipped(limb) ? -limb.defaultRotation : limb.defaultRotation);
}

void Limbs::CapturePose() {
    for (Module& limb : limbs)
        if (limb.transform) limb.capturedRotation = limb.transform->GetEulerAngles().z;
}

void Limbs::SetFromCapture() {
    for (Module& limb : limbs)
        if (limb.transform) limb.SetAngle(limb.capturedRotation);
}

// Without this, a move made while it was switched off would count as one huge step.
void Limbs::OnEnable() { _lastPosition = LimbPlace(GetTransform()); }

void Limbs::OnStart() {
    const bool isFlipped = IsFlipped();
    for (size_t i = 0; i < limbs.size(); ++i) {
        Module& limb = limbs[i];
        if (_isSaved) {
            // A pose that was saved is left as it is. The limb is just taken to be at its rest
            // angle, so that a discreet one does not move until the puppet does.
            limb.lastAngle =
                limb.SafeAngle(limb.mirrorInertia ? -limb.defaultRotation : limb.defaultRotation, isFlipped);
        } else if (limb.transform) {
            limb.SetAngle(limb.defaultRotation);
        } else {
            const Transform* parent = GetTransform().GetParent();
            Debug::LogError("Limb #" + std::to_string(i) + " is not assigned on " +
                                (parent ? parent->GetName() + "/" : "") + GetName() + ".",
                            this);
        }
    }
    _isSaved = true;
}

void Limbs::OnUpdate() {
    // Without time passed, the division below would fail.
    if (_frozen || Time::Delta() <= 0) return;
    const Vector2 place = LimbPlace(GetTransform()), way = place - std::exchange(_lastPosition, place);
    // The thresholds are meant for this frame rate.
    const Vector2 delta = way * (1 / (Time::Delta() * 30));
    // At 60 frames a second the factor is 2: a step of 0.05 counts as 0.1, just enough to be
    // moving by default.
    const float distance = delta.Length();
    _isMoving = distance >= minSpeedFactor;
    if (!_isMoving) {
        const bool isFlipped = IsFlipped();
        // Back to rest with the bare frame time as speed, a sixtieth of what a full swing gets.
        for (Module& limb : limbs) limb.Rotate(Time::Delta(), true, isFlipped);
        return;
    }
    moveDelta = way;
    // Sideways goes before downwards. 180 is a mark for being lowered, replaced below by the
    // balance times 90: -0.5 gives -45. A slanted step such as (0.08, 0.08) is long enough to be
    // moving, but gives 0, as neither part passes 0.1.
    _angle = delta.x > minSpeedFactor ? -90 : delta.x < -minSpeedFactor ? 90 : delta.y < -minSpeedFactor ? 180 : 0;
    // Half the full distance, 1.5 of 3, gives 0.5. A full distance of 0 would divide by zero, so
    // it gives no swing.
    const float strength = maxSpeedFactor == 0 ? 0 : Clamp01(distance / maxSpeedFactor);
    const bool isFlipped = IsFlipped();
    for (Module& limb : limbs)
        limb.Rotate(strength * Time::Delta() * 60, _angle == 180 ? limb.horizontalBalance * 90 : _angle, isFlipped,
                    false);
}

/// A swing ends at once: nobody may be saved with the arms in the air.
void Limbs::ComeToRest() {
    // Before the first start the limbs have not been put in their rest pose, and `lastAngle` says
    // nothing yet.
    if (_frozen || !_isSaved) return;
    _isMoving = false;
    const bool isFlipped = IsFlipped();
    for (Module& limb : limbs) {
        // A limb that looks at something has no rest angle to go to.
        if (!limb.active || !limb.transform || limb.lookAtTransform) continue;
        // The same reckoning as in `OnStart`, so that the angle assumed after loading is the one
        // left here.
        const float rest = limb.SafeAngle(limb.mirrorInertia ? -limb.defaultRotation : limb.defaultRotation, isFlipped);
        if (std::abs(DeltaAngle(limb.lastAngle, rest)) >= kCloseAngle) limb.SetAngle(rest);
    }
}

}  // namespace Framework::Custom
