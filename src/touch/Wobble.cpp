#include "touch/Wobble.h"

#include "engine/math/Numbers.h"
#include "touch/PlacementCollider.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core {

// Units and seconds.
static constexpr float kHopGravity = 19.6f;
static constexpr float kSlowestHop = 0.6f;
static constexpr float kFastestLanding = 14;  // nothing gives way more for what is faster
static constexpr float kKnockVolume = 0.2f;   // of a thing that falls
static constexpr float kSetDownSpeed = 3, kPutIntoPlaceSpeed = 4;

static float GetWave(float seconds, float period) { return std::sin(seconds / period * 2 * kPi); }

const Wobble::Material& Wobble::GetMaterial() const {
    using Sound = SoundManager::DefaultDropSounds;
    static constexpr Material usual{0.010f, 0.10f, 4.5f, 0.35f, 0.12f, 0.3f};
    static constexpr std::pair<Sound, Material> materials[]{
        {Sound::Glass, {0.009f, 0.09f, 4.5f, 0.35f, 0.20f, 0.6f}},
        {Sound::Heavy, {0.006f, 0.06f, 5.0f, 0.50f, 0.06f, 0.2f}},
        {Sound::Wood, {0.008f, 0.08f, 4.5f, 0.40f, 0.20f, 0.6f}},
        {Sound::Clothes, {0.022f, 0.24f, 2.8f, 0.35f, 0, 0}},
        {Sound::Paper, {0.012f, 0.12f, 5.0f, 0.45f, 0.05f, 0.4f}},
        {Sound::Food, {0.014f, 0.15f, 4.0f, 0.35f, 0.10f, 0.2f}},
        {Sound::Plastic, {0.012f, 0.12f, 4.5f, 0.30f, 0.26f, 0.6f}},
        {Sound::Metal, {0.006f, 0.06f, 5.0f, 0.25f, 0.12f, 0.5f}},
        {Sound::LightMetal, {0.007f, 0.07f, 6.0f, 0.15f, 0.20f, 1.2f}},
        {Sound::Ball, {0.025f, 0.28f, 5.0f, 0.30f, 0, 0}},  // it bounces by itself
    };
    static constexpr Material standing{0.010f, 0.10f, 5.0f, 0.15f, 0, 0}, hanging{0.010f, 0.10f, 1.2f, 0.15f, 0, 0};
    if (!_thing) return hangs ? hanging : standing;
    // Whoever breathes is soft, whatever is heard when they land.
    const Sound sound = breath != 0 ? Sound::Clothes : _thing->dropSound;
    for (const auto& [heard, material] : materials)
        if (heard == sound) return material;
    return usual;
}

// What happens to it --------------------------------------------------------------------------------------------------

void Wobble::OnStart() {
    _age = static_cast<float>(GetInstanceId() % 97) * 0.7f;  // nobody breathes in step
    _thing = GetComponent<Draggable>();
    if (!_thing) return;
    // Without this a fall is seen to stutter: the physical world doesn't keep step with the frames.
    if (Rigidbody2D* body = _thing->draggableRigidbody2D.Get()) body->SetInterpolation(BodyInterpolation::Interpolate);
    _thing->onPointerDown.Add(this, &Wobble::Thing_OnPointerDown);
    _thing->onPointerMoved.Add(this, &Wobble::Thing_OnPointerMoved);
    _thing->onPointerUp.Add(this, &Wobble::Thing_OnPointerUp);
    _thing->onPointerTap.Add(this, &Wobble::Shake);
    _thing->OnBeginFall.Add(this, &Wobble::Rouse);
    _thing->OnFellDown.Add(this, &Wobble::Thing_OnFellDown);
    _thing->OnPlacedOnGround.Add(this, &Wobble::Thing_OnPlacedOnGround);
    if (auto* handler = GetComponent<Sockets::SocketHandlerBase>()) {
        handler->onReceivedBySocket.Add(this, &Wobble::Handler_OnReceivedBySocket);
        handler->onRemovedFromSocket.Add(this, &Wobble::Handler_OnRemovedFromSocket);
    }
    if (IsLoose()) Rouse();
}

void Wobble::OnEnable() {
    Pose::OnEnable();
    _isRoused = _isPressed = false;
    if (MovesByItself()) Wake();
}

void Wobble::Thing_OnPointerDown(DownInputData) {
    Rouse();
    _isPressed = true;
}

void Wobble::Thing_OnFellDown(const Collision2D& collision, DraggableBase*) {
    Land(-_velocity.y, collision.collider.Get());
}

void Wobble::Thing_OnPlacedOnGround(PlacementCollider* surface) { Land(kSetDownSpeed, surface); }

void Wobble::Handler_OnReceivedBySocket(Sockets::Socket* socket) {
    // What comes neither from a hand nor through the air has been there before: the room opens.
    if (_isRoused) Land(kPutIntoPlaceSpeed, socket);
}

void Wobble::Handler_OnRemovedFromSocket(Sockets::Socket* socket) {
    if (_isRoused) NudgeCarrier(socket, -kPutIntoPlaceSpeed);
}

void Wobble::Shake() {
    Rouse();
    const float swings = GetMaterial().swings;
    _swing.Kick(_thing ? std::clamp(5 / _height, 3.f, 10.f) : hangs ? 5.f : 10.f, swings);
    if (_thing) _squash.Kick(-0.05f, swings);
}

void Wobble::Knock() {
    if (_thing) _thing->PlayDropSound(nullptr, kKnockVolume, nullptr, true);
}

void Wobble::Nudge(float speed) {
    Rouse();
    const Material& material = GetMaterial();
    _squash.Kick(-std::clamp(speed * material.give * softness / 2, -0.05f, 0.05f), material.swings);
}

void Wobble::NudgeCarrier(const Component* part, float speed) {
    if (auto* carrier = part ? part->GetComponentInParent<Wobble>() : nullptr) carrier->Nudge(speed);
}

void Wobble::Land(float speed, const Component* ground) {
    Rouse();
    Measure();
    NudgeCarrier(ground, speed);
    const Material& material = GetMaterial();
    speed = std::clamp(speed, 0.f, kFastestLanding);
    const float squash = std::min(speed * material.give, material.most) * softness;
    // It is flat at once.
    _squash = {-squash * 0.6f, 0};
    _squash.Kick(-squash * 0.8f, material.swings);
    _swing.Kick(speed * material.tip * (GetInstanceId() % 2 ? 1.f : -1.f), material.swings);
    _hop = 0;
    _hopSpeed = speed * material.hop;
    if (_hopSpeed < kSlowestHop) _hopSpeed = 0;
    _hasLanded = true;
}

// How it moves --------------------------------------------------------------------------------------------------------

void Wobble::Rouse() {
    Wake();
    if (std::exchange(_isRoused, true)) return;
    _lastPlace = GetTransform().GetPosition();
    _velocity = {};
    Measure();
    _pivot = {0, _foot};
}

void Wobble::Measure() {
    if (!_thing || !_thing->draggableCollider || !_thing->supportCollider) return;
    _height = std::max(0.3f, _thing->draggableCollider->GetBounds().extents.y * 2);
    _foot = _thing->GetLowestPoint() - GetTransform().GetPosition().y;
    _footWidth = _thing->supportCollider->GetBounds().extents.x * 2;
}

void Wobble::Hop(float seconds) {
    if (_hop <= 0 && _hopSpeed <= 0) return;
    _hop += _hopSpeed * seconds - kHopGravity * seconds * seconds / 2;
    _hopSpeed -= kHopGravity * seconds;
    if (_hop > 0) return;
    const Material& material = GetMaterial();
    _squash.Kick(_hopSpeed * material.give, material.swings);
    _hop = 0;
    _hopSpeed *= -0.35f;
    if (_hopSpeed < kSlowestHop) _hopSpeed = 0;
}

bool Wobble::IsLoose() const {
    const Rigidbody2D* body = _thing ? _thing->draggableRigidbody2D.Get() : nullptr;
    return body && body->GetBodyType() == BodyType::Dynamic && !body->IsAsleep();
}

bool Wobble::MoveSprings(Vector2 place, float seconds) {
    const Material& material = GetMaterial();
    const bool isCarried = IsCarried(), hasLanded = std::exchange(_hasLanded, false);
    // Fingers are not steady.
    _velocity = Blend(_velocity, (place - _lastPlace) / seconds, isCarried ? 1 - std::exp(-27 * seconds) : 1);

    // It hangs from the finger, or stands on its foot.
    Vector2 pivot(0, _foot);
    float lean = 0, swings = material.swings, damping = material.damping;
    if (isCarried) {
        const Vector2 finger = -_thing->pointerDownOffset;
        pivot = {finger.x, std::max(finger.y, _foot + _height * 0.6f)};
        lean = std::clamp(-_velocity.x * 1.5f, -12.f, 12.f);
        swings = std::clamp(2.2f / std::sqrt(_height), 1.4f, 3.f);
        damping = 0.25f;
    }
    _pivot = Blend(_pivot, pivot, 1 - std::exp(-14 * seconds));
    _swing.Follow(lean, swings, damping, seconds);

    const bool isFalling = _thing && !isCarried && !hasLanded && _velocity.y < -1;
    const float stretch = isFalling ? std::min(-_velocity.y * material.give / 2, 0.08f) * softness : 0;
    _squash.Follow(stretch, material.swings, material.damping, seconds);
    _growth.Follow(_isPressed ? std::clamp(0.045f / _height, 0.02f, 0.08f) : 0, 4, 0.5f, seconds);
    if (!hasLanded) Hop(seconds);  // the first picture shows it on the ground

    const bool goesOn = _isPressed || IsLoose() || _hop > 0 || _hopSpeed > 0 || !_swing.IsAt(0, 0.02f) ||
                        !_squash.IsAt(0, 0.0005f) || !_growth.IsAt(0, 0.0005f);
    if (!goesOn) _swing = _squash = _growth = {};
    return goesOn;
}

float Wobble::GetTwitch() {
    constexpr float kSeconds = 0.2f;
    if (twitch == 0) return 0;
    if (_age > _nextTwitch + kSeconds) _nextTwitch = _age + 4 + std::fmod(_age * 7.3f, 3.f);  // every 4 to 7 s
    return _age < _nextTwitch ? 0 : twitch * std::sin((_age - _nextTwitch) / kSeconds * kPi);
}

bool Wobble::Move(float seconds) {
    if (seconds <= 0) return true;
    const Vector2 place = GetTransform().GetPosition();
    if (_isRoused) _isRoused = MoveSprings(place, seconds);
    _lastPlace = place;
    _age += seconds;
    if (!_isRoused && !MovesByItself()) {
        Straighten();
        return false;
    }
    const float chest = breath * GetWave(_age, 3.4f);
    const float gust = wind * (0.6f * GetWave(_age + place.x * 0.4f, 3.7f) + 0.4f * GetWave(_age, 1.7f));
    const float up = (1 + _squash.value + chest) * (1 + _growth.value);
    const float across = (1 - 0.7f * _squash.value - 0.5f * chest) * (1 + _growth.value);
    float angle = (_swing.value + wag * GetWave(_age, 1.6f) + GetTwitch()) * kRadiansPerDegree, lean = gust;
    if (!_thing && !hangs) lean -= std::exchange(angle, 0.f);
    const float c = std::cos(angle), s = std::sin(angle);
    const float edge = IsCarried() ? 0 : std::abs(s) * _footWidth / 2;  // what stands rocks on the edges of its foot
    Bend(place + _pivot, {c * across, s * across}, {lean * c - s * up, lean * s + c * up}, {0, _hop + edge});
    return true;
}

}  // namespace Framework::Core
