/*
 * Simulates short-lived particles and draws them as quads. Play starts a round and joins the
 * runner, which calls Advance once a frame: Move ages the living particles, Emit works out how
 * many are due, Add creates them already aged to the frame's end, and MeasureSpace renews the box
 * behind MeasureBounds. Particles live either in the object's space, where Draw applies GetFrame,
 * or in the world's, where Add applies it at birth. Once nothing is emitted or alive, Advance
 * carries out the stop action.
 */
#include "engine/particles/ParticleSystem.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>

#include "engine/graphics/Texture2D.h"
#include "engine/particles/ParticleRunner.h"

namespace Engine {
namespace {

constexpr float kGravity = 9.81f;
/// More than this of one system would only cost time: nobody can tell them apart.
constexpr size_t kMostParticles = 1000;

constexpr float kFullTurn = 2 * std::numbers::pi_v<float>;
constexpr float kSwaysPerSecond = 0.4f;

/// What particles without a picture look like.
Texture* GetSoftDot() {
    static constexpr int kSize = 64;
    static Ref<Texture2D> dot;
    if (!dot) {
        dot = Texture2D::Create({kSize, kSize}, [] {
            std::vector<uint8_t> pixels(kSize * kSize * 4, 255);
            for (int i = 0; i < kSize * kSize; ++i) {
                const Vector2 place((i % kSize + 0.5f) * 2 / kSize - 1, (i / kSize + 0.5f) * 2 / kSize - 1);
                const float inside = std::max(0.f, 1 - place.SquaredLength());
                // Only the alpha varies, over white. Halfway to the rim the squared length is
                // 0.25, so inside is 0.75 and the alpha 143; beyond the rim it is clamped to 0.
                pixels[i * 4 + 3] = static_cast<uint8_t>(255 * inside * inside);
            }
            return pixels;
        });
    }
    return dot.Get();
}

bool IsAnyAliveBelow(const Transform& transform) {
    for (const Transform* child : transform.GetChildren()) {
        const auto* system = child->GetGameObject().GetComponent<ParticleSystem>();
        // Each system is asked about itself only, because the recursion here already visits
        // everything below, including objects without a system.
        if ((system && system->IsAlive(ParticleChildren::Leave)) || IsAnyAliveBelow(*child)) return true;
    }
    return false;
}

}  // namespace

// Reads "3" as 3 to 3 and "1 to 2" as both limits, and refuses trailing text. The limits are not
// put in order, and a failure may leave them changed: "1 x" returns false with both at 1.
bool ParticleRange::Parse(std::string_view text) {
    static constexpr std::string_view kTo = " to ";
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, min);
    max = min;
    if (error != std::errc() || rest == end) return error == std::errc();
    if (!std::string_view(rest, end).starts_with(kTo)) return false;
    const auto last = std::from_chars(rest + kTo.size(), end, max);
    return last.ec == std::errc() && last.ptr == end;
}

// Operations ------------------------------------------------------------------------------------------------------

template <class Act>
void ParticleSystem::ForEachBelow(ParticleChildren children, const Act& act) {
    if (children == ParticleChildren::Leave) return;
    // The callbacks pass Leave on, as this list already holds the whole subtree; otherwise deeper
    // systems would be told repeatedly.
    for (ParticleSystem* system : GetGameObject().GetComponentsInChildren<ParticleSystem>(Include::Inactive))
        if (system != this) act(*system);
}

// On a paused system that still emits, this only lifts the pause; the round goes on where it was.
// After Stop it begins a new round, and particles still alive stay. The systems below are told
// even if this one is inactive.
void ParticleSystem::Play(ParticleChildren children) {
    if (IsActiveAndEnabled()) {
        _isPaused = false;
        if (!_isEmitting) {
            _isPlaying = _isEmitting = true;
            _time = _owed = 0;
            // Movement from before the start must not count towards rateOverDistance.
            _lastPosition = GetTransform().GetPosition();
            World::Get().GetSystem<ParticleRunner>().Join(*this);
        }
    }
    ForEachBelow(children, [](ParticleSystem& system) { system.Play(ParticleChildren::Leave); });
}

// One single large step. Ten seconds at 10 particles a second, each living 2 seconds, create 100
// with ages from 0.05 to 9.95, of which Add keeps the 20 younger than 2.
void ParticleSystem::RunAhead(float seconds) {
    if (_isEmitting) Advance(seconds);
}

void ParticleSystem::Stop(ParticleChildren children) {
    // The pause is lifted too, or the living particles could never finish. _isPlaying stays set
    // until Advance finds them gone.
    _isEmitting = _isPaused = false;
    ForEachBelow(children, [](ParticleSystem& system) { system.Stop(ParticleChildren::Leave); });
}

void ParticleSystem::StopAndClear(ParticleChildren children) {
    // Stopping comes first, because Clear derives _isPlaying from _isEmitting.
    Stop(children);
    Clear(children);
}

void ParticleSystem::Clear(ParticleChildren children) {
    _particles.clear();
    _isPlaying = _isEmitting;
    ForEachBelow(children, [](ParticleSystem& system) { system.Clear(ParticleChildren::Leave); });
}

bool ParticleSystem::IsAlive(ParticleChildren children) const {
    return _isEmitting || !_particles.empty() ||
           (children == ParticleChildren::Include && IsAnyAliveBelow(GetTransform()));
}

// Life ------------------------------------------------------------------------------------------------------------

void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    if (playOnStart) Play(ParticleChildren::Leave);
}

void ParticleSystem::OnDisable() {
    Renderer::OnDisable();
    World::Get().GetSystem<ParticleRunner>().Leave(*this);
    StopAndClear(ParticleChildren::Leave);
}

// The result tells the runner whether to keep this system listed. A paused one stays listed, so
// that lifting the pause is enough to resume it.
bool ParticleSystem::Advance(float seconds) {
    seconds *= simulationSpeed;
    if (_isPaused || seconds <= 0) return true;
    // Moving comes before emitting: Add has already moved the new particles to the end of the
    // frame, and they must not move twice.
    Move(seconds);
    if (_isEmitting) Emit(seconds);
    MeasureSpace();
    _isPlaying = _isEmitting || !_particles.empty();
    if (_isPlaying) return true;
    if (stopAction == ParticleStopAction::None) return false;
    // Staying listed repeats this check each frame until the systems below have finished as well.
    if (IsAnyAliveBelow(GetTransform())) return true;
    if (stopAction == ParticleStopAction::Destroy)
        Object::Destroy(&GetGameObject());
    else
        GetGameObject().SetActive(false);
    return false;
}

// With ParticleScaling::Shape the frame carries no scale at all; Add applies the world scale to
// the starting point alone.
AffineTransform ParticleSystem::GetFrame() const {
    const Transform& transform = GetTransform();
    if (scalingMode == ParticleScaling::Hierarchy) return transform.GetMatrix();
    const Vector3 scale = scalingMode == ParticleScaling::Local ? transform.GetLocalScale() : Vector3(1, 1, 1);
    return AffineTransform::Compose(transform.GetPosition(), transform.GetRotation(), scale);
}

// Gravity is given in the world's axes and the force in the object's, so one of them must be
// turned. For an object turned 90 degrees counter-clockwise, local gravity is (-9.81, 0).
ParticleSystem::Pull ParticleSystem::GetPull() const {
    const Vector3 down(0, -kGravity), force = isForceOn ? forceOverLifetime : Vector3();
    const Quaternion rotation = GetTransform().GetRotation();
    if (simulationSpace == ParticleSpace::Local) return {rotation.Inverse() * down, force};
    return {down, rotation * force};
}

void ParticleSystem::Particle::Move(const Pull& pull, float seconds) {
    age += seconds;
    velocity += (pull.gravity * gravity + pull.force) * seconds;
    position += velocity * seconds;
    angle += spin * seconds;
}

void ParticleSystem::Emit(float seconds) {
    const Vector3 position = GetTransform().GetPosition();
    const Vector3 from = std::exchange(_lastPosition, position);
    // The time is exactly 0 only at the start of a round, so the burst comes once. Its particles
    // have age 0.
    if (_time == 0) Add(static_cast<int>(std::lround(Pick(burst))), 0, position);

    // The round may end within the frame.
    const float rest = std::max(duration - _time, 0.f), emitting = loop ? seconds : std::min(seconds, rest);
    // Fractions add up over the frames: 10 a second at 0.016 seconds owe 0.16 each, so the first
    // particle comes in the seventh frame and 0.12 stays owed.
    _owed += Pick(rateOverTime) * emitting;
    if (simulationSpace == ParticleSpace::World) _owed += Pick(rateOverDistance) * (position - from).Length();
    // Clamped before the conversion to int. What exceeds the limit is dropped, as only the
    // fraction is carried on.
    const float count = std::clamp(std::floor(_owed), 0.f, static_cast<float>(kMostParticles));
    _owed = std::max(_owed - std::floor(_owed), 0.f);
    Add(static_cast<int>(count), seconds, from);

    _time += seconds;
    if (_time < duration) return;
    _time = 0;
    _isEmitting = loop;
}

void ParticleSystem::Add(int count, float seconds, Vector3 from) {
    const AffineTransform frame = GetFrame();
    const Pull pull = GetPull();
    const bool isWorld = simulationSpace == ParticleSpace::World;
    const float scale = isWorld ? GetSize(frame) : 1;
    // Fills only the free places: with 990 alive, 30 wanted become 10.
    count = std::min<int>(count, static_cast<int>(kMostParticles - std::min(_particles.size(), kMostParticles)));
    for (int i = 0; i < count; ++i) {
        // Spreads the births evenly over the frame, oldest first: 4 particles in 0.2 seconds get
        // the ages 0.175, 0.125, 0.075 and 0.025.
        const float age = seconds * (static_cast<float>(count - i) - 0.5f) / static_cast<float>(count);
        ParticleShape::Start start = shape.Draw(_random);
        if (scalingMode == ParticleScaling::Shape) start.position = start.position * GetTransform().GetWorldScale();
        Particle particle;
        particle.position = start.position;
        particle.velocity = start.direction * Pick(startSpeed);
        if (isWorld) {
            // Puts each particle where the object was at its birth: an age of 0.175 in 0.2 seconds
            // lies 87.5 percent of the way back. A burst has no time span to divide by.
            const Vector3 back = seconds > 0 ? (from - frame.origin) * (age / seconds) : Vector3();
            particle.position = frame.Point(particle.position) + back;
            particle.velocity = frame.Direction(particle.velocity);
        }
        // In the world's space the scale is fixed at birth; in the local one it is 1 here and Draw
        // applies it.
        particle.size = Pick(startSize) * scale;
        particle.gravity = Pick(gravityModifier) * scale;
        particle.lifetime = Pick(startLifetime);
        particle.angle = Pick(startAngle);
        particle.spin = Pick(spin);
        particle.phase = _random.Share();
        const float share = startColor.IsConstant() ? 0 : _random.Share();
        particle.color = startColor.min + (startColor.max - startColor.min) * share;
        particle.Move(pull, age);
        // A lifetime of 0 or less never gets in, so Draw can divide by it.
        if (particle.age < particle.lifetime) _particles.push_back(particle);
    }
}

void ParticleSystem::Move(float seconds) {
    const Pull pull = GetPull();
    std::erase_if(_particles, [&](Particle& particle) {
        particle.Move(pull, seconds);
        return particle.age >= particle.lifetime;
    });
}

// Drawing ---------------------------------------------------------------------------------------------------------

void ParticleSystem::SetRenderMode(ParticleRenderMode mode) {
    if (static_cast<int>(mode) != kUnsetMode) _renderMode = mode;
}

// One factor for both axes keeps pictures undistorted: scales of 2 and 4 give 3.
float ParticleSystem::GetSize(const AffineTransform& frame) {
    return (frame.xAxis.Length() + frame.yAxis.Length()) / 2;
}

void ParticleSystem::MeasureSpace() {
    ForgetBounds();
    if (_particles.empty()) {
        _space = {};
        return;
    }
    Vector3 low = _particles[0].position, high = low;
    float margin = 0;
    for (const Particle& p : _particles) {
        low = {std::min(low.x, p.position.x), std::min(low.y, p.position.y), std::min(low.z, p.position.z)};
        high = {std::max(high.x, p.position.x), std::max(high.y, p.position.y), std::max(high.z, p.position.z)};
        const float length = _renderMode == ParticleRenderMode::Stretch
                                 ? std::max(1.f, _lengthScale) * p.size + p.velocity.Length() * _velocityScale
                                 : p.size;
        margin = std::max(margin, length);
    }
    float growth = 1;
    for (const Keyframe& key : sizeOverLifetime.keys) growth = std::max(growth, key.value);
    // A size of 0.3, a largest key of 2 and a sway of 0.5 reach 1.1 beyond the outermost
    // positions. Using the whole size instead of half also covers turned pictures.
    const Vector3 reach(margin * growth + sway, margin * growth + sway);
    _space = {(low + high) / 2, (high - low) / 2 + reach};
}

Bounds ParticleSystem::MeasureBounds() {
    if (_particles.empty()) return {GetTransform().GetPosition(), {}};
    if (simulationSpace == ParticleSpace::World) return _space;
    const AffineTransform frame = GetFrame();
    // Adding up the absolute parts of the axes gives the upright box around the turned one:
    // extents of 2 by 1, turned by 90 degrees, become 1 by 2.
    const Vector3 x = frame.xAxis * _space.extents.x, y = frame.yAxis * _space.extents.y,
                  z = frame.zAxis * _space.extents.z;
    return {frame.Point(_space.center),
            {std::abs(x.x) + std::abs(y.x) + std::abs(z.x), std::abs(x.y) + std::abs(y.y) + std::abs(z.y),
             std::abs(x.z) + std::abs(y.z) + std::abs(z.z)}};
}

Texture* ParticleSystem::FindTexture() const {
    if (Texture* texture = GetMainTexture()) return texture;
    return sprite ? sprite->GetTexture() : nullptr;
}

void ParticleSystem::Draw(Batcher& batcher, const Camera&) {
    if (_particles.empty()) return;
    const Sprite* shown = GetMainTexture() ? nullptr : sprite.Get();
    Texture* texture = FindTexture();
    if (!texture && !shown) texture = GetSoftDot();
    const Rect area = shown ? shown->GetTextureArea() : Rect{0, 0, 1, 1};
    const Vector2 picture = shown ? shown->GetRectangle().Size() : Vector2(1, 1);
    // The longer side gets the particle's full size: a picture of 200 by 100 has halves of 0.5 and
    // 0.25.
    const Vector2 half = picture / (2 * std::max(picture.x, picture.y));

    const bool isLocal = simulationSpace == ParticleSpace::Local;
    const AffineTransform frame = isLocal ? GetFrame() : AffineTransform();
    const float scale = isLocal ? GetSize(frame) : 1;
    const Color tint = GetTint();
    // Shared by all systems; each Draw overwrites it.
    static std::vector<QuadVertex> quads;  // keeps its memory between frames
    quads.resize(_particles.size() * 4);
    QuadVertex* corner = quads.data();
    for (const Particle& p : _particles) {
        const float share = p.age / p.lifetime;
        const float size = p.size * scale * (sizeOverLifetime.IsEmpty() ? 1 : sizeOverLifetime.Evaluate(share));
        Vector3 place = p.position;
        // Grows with age, so that particles start out exactly at their place; the phase keeps them
        // out of step. The stored position stays untouched.
        if (sway != 0) place.x += sway * share * std::sin(kFullTurn * (p.phase + p.age * kSwaysPerSecond));
        if (isLocal) place = frame.Point(place);

        Vector3 up(0, half.y * size), right(half.x * size, 0);
        if (_renderMode == ParticleRenderMode::Stretch) {
            // The tip of a drop points back along its way.
            const Vector3 way = isLocal ? frame.Direction(p.velocity) : p.velocity;
            const Vector3 back = way == Vector3() ? Vector3(0, 1) : -way.Normalized();
            // Half the length, hence the division by 2. A square picture of size 0.3 with a length
            // scale of 2, a speed of 4 and a velocity scale of 0.1 gets 0.3 + 0.2, so it is 1
            // long.
            up = back * (half.y * size * _lengthScale + way.Length() * _velocityScale / 2);
            right = Vector3(back.y, -back.x) * (half.x * size);
        } else if (p.angle != 0) {
            const float angle = p.angle * kFullTurn / 360, c = std::cos(angle), s = std::sin(angle);
            up = Vector3(-s, c) * (half.y * size);
            right = Vector3(c, s) * (half.x * size);
        }
        // The corners run from lower left by way of lower right and upper right to upper left, and
        // the texture coordinates must keep the same order.
        const Color32 color = ToColor32(p.color * colorOverLifetime.Evaluate(share) * tint);
        *corner++ = {place - right - up, {area.x, area.y}, color};
        *corner++ = {place + right - up, {area.x + area.width, area.y}, color};
        *corner++ = {place + right + up, {area.x + area.width, area.y + area.height}, color};
        *corner++ = {place - right + up, {area.x, area.y + area.height}, color};
    }
    AddQuads(batcher, texture, quads);
}

}  // namespace Engine
