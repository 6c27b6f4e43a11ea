#pragma once

#include <limits>
#include <vector>

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"
#include "engine/math/AnimationCurve.h"
#include "engine/math/Gradient.h"
#include "engine/particles/ParticleShape.h"

namespace Engine {

/// A number that each particle draws anew between two limits. Equal limits make it constant. In content "1 to 2", or
/// just a number.
struct RECORD ParticleRange {
    float min = 0, max = 0;

    ParticleRange() = default;
    ParticleRange(float constant) : min(constant), max(constant) {}
    ParticleRange(float min, float max) : min(min), max(max) {}
    bool IsConstant() const { return min == max; }
    bool Parse(std::string_view text);
};

/// The same for colours: somewhere between the two.
struct RECORD ParticleColorRange {
    Color min = Color::white, max = Color::white;

    ParticleColorRange() = default;
    ParticleColorRange(Color constant) : min(constant), max(constant) {}
    ParticleColorRange(Color min, Color max) : min(min), max(max) {}
    bool IsConstant() const { return min == max; }
};

// The numbers of all these are stored.

/// Whether living particles follow their object or stay behind in the world.
enum class ParticleSpace { Local = 0, World = 1 };
/// Which scales count: all above, the object's own, or only that of the shape.
enum class ParticleScaling { Hierarchy = 0, Local = 1, Shape = 2 };
/// What happens to the object once nothing is emitted or alive, in the systems below it neither.
enum class ParticleStopAction { None = 0, Deactivate = 1, Destroy = 2 };
/// Upright, or along the way that a particle takes.
enum class ParticleRenderMode { Billboard = 0, Stretch = 1 };

/// Whether an operation also concerns the particle systems below.
enum class ParticleChildren { Include, Leave };

/// Many small pictures with a short life: steam, sparkles, drops. A new system can be used at once, and everything may
/// be changed while it runs.
class ParticleSystem : public Renderer {
public:
    // Birth ------------------------------------------------------------------------------------------------------

    ParticleRange startLifetime{2};  // seconds
    ParticleRange startSpeed{1};     // units a second
    ParticleRange startSize{0.3f};   // units
    ParticleRange startAngle;        // degrees
    ParticleColorRange startColor;
    ParticleRange rateOverTime{10};  // particles a second
    /// Particles for each unit that the object moves. Only in the world's space.
    ParticleRange rateOverDistance;
    /// Particles that come at once, at the start of each round.
    ParticleRange burst;
    ParticleShape shape;

    // Life -------------------------------------------------------------------------------------------------------

    /// How much of the world's gravity pulls them; steam has less than none.
    ParticleRange gravityModifier;
    /// Multiplies the colour, from birth to death. Particles fade in and out unless told otherwise.
    Gradient colorOverLifetime{{}, {{0, 0}, {1, 0.15f}, {1, 0.6f}, {0, 1}}};
    /// Multiplies the size. None: they keep it.
    AnimationCurve sizeOverLifetime;
    ParticleRange spin;  // degrees a second
    /// How far they stray from side to side, in units.
    float sway = 0;
    /// Pushes them, in units a second per second along the object's axes, while it is on.
    bool isForceOn = false;
    Vector3 forceOverLifetime;

    // The system -------------------------------------------------------------------------------------------------

    float duration = 5;  // seconds of one round
    bool loop = true;
    bool playOnStart = true;
    ParticleSpace simulationSpace = ParticleSpace::Local;
    float simulationSpeed = 1;
    ParticleScaling scalingMode = ParticleScaling::Hierarchy;
    ParticleStopAction stopAction = ParticleStopAction::None;

    /// What a particle looks like, unless the material brings a texture along. Without either it is a soft dot.
    Ref<Sprite> sprite;

    // Setting one of these to its unset value changes nothing.
    static constexpr int kUnsetMode = std::numeric_limits<int>::lowest();
    static constexpr float kUnset = std::numeric_limits<float>::lowest();
    DESIGNED ParticleRenderMode GetRenderMode() const { return _renderMode; }
    void SetRenderMode(ParticleRenderMode mode);
    /// A stretched particle is as long as its size times this...
    DESIGNED float GetLengthScale() const { return _lengthScale; }
    void SetLengthScale(float scale) { Set(_lengthScale, scale); }
    /// ...and longer by its speed times this.
    DESIGNED float GetVelocityScale() const { return _velocityScale; }
    void SetVelocityScale(float scale) { Set(_velocityScale, scale); }
    /// Kept for content; has no effect.
    DESIGNED float GetCameraVelocityScale() const { return _cameraVelocityScale; }
    void SetCameraVelocityScale(float scale) { Set(_cameraVelocityScale, scale); }

    // Operations -------------------------------------------------------------------------------------------------

    /// Does nothing while it is emitting already, and on an inactive object.
    WIRED void Play() { Play(ParticleChildren::Include); }
    void Play(ParticleChildren children);
    /// Ends the emission; living particles finish.
    WIRED void Stop() { Stop(ParticleChildren::Include); }
    void Stop(ParticleChildren children);
    WIRED void StopAndClear() { StopAndClear(ParticleChildren::Include); }
    void StopAndClear(ParticleChildren children);
    /// Removes the living particles.
    WIRED void Clear() { Clear(ParticleChildren::Include); }
    void Clear(ParticleChildren children);
    /// Holds everything where it is, until it plays again.
    WIRED void Pause() { _isPaused = _isPlaying; }

    /// As if it had been playing for so long already: nobody has seen the rain begin.
    void RunAhead(float seconds);

    /// Until it was stopped or came to its end, and the last particle is gone.
    bool IsPlaying() const { return _isPlaying && !_isPaused; }
    bool IsEmitting() const { return _isEmitting && !_isPaused; }
    bool IsPaused() const { return _isPaused; }
    /// Whether anything is still emitted or alive.
    bool IsAlive(ParticleChildren children = ParticleChildren::Include) const;
    int GetParticleCount() const { return static_cast<int>(_particles.size()); }

    void OnEnable() override;
    void OnDisable() override;

protected:
    Bounds MeasureBounds() override;
    /// Only the picture, to be there when the first particle comes.
    ReadyQuads GetReadyQuads() override { return {FindTexture(), {}}; }
    void Draw(Batcher& batcher, const Camera& camera) override;
    bool FollowsPoses() const override { return simulationSpace == ParticleSpace::Local; }

private:
    friend class ParticleRunner;

    /// That of the material or of the sprite, or none.
    Texture* FindTexture() const;

    /// What moves particles on, where they are simulated.
    struct Pull {
        Vector3 gravity, force;
    };
    struct Particle {
        Vector3 position, velocity;
        Color color;
        float age = 0, lifetime, size, angle, spin, gravity;
        float phase;  // of its swaying, 0 to 1

        void Move(const Pull& pull, float seconds);
    };

    static void Set(float& field, float value) {
        if (value != kUnset) field = value;
    }
    template <class Act>
    void ForEachBelow(ParticleChildren children, const Act& act);

    /// One frame. False when nothing more will come of it.
    bool Advance(float seconds);
    void Move(float seconds);
    void Emit(float seconds);
    /// Particles that began within the last seconds, while the object moved on from there.
    void Add(int count, float seconds, Vector3 from);
    void MeasureSpace();
    float Pick(ParticleRange range) { return range.IsConstant() ? range.min : _random.Between(range.min, range.max); }
    /// From the space of the object to the world, with the scales that count.
    AffineTransform GetFrame() const;
    static float GetSize(const AffineTransform& frame);
    Pull GetPull() const;

    ParticleRenderMode _renderMode = ParticleRenderMode::Billboard;
    float _lengthScale = 1, _velocityScale = 0, _cameraVelocityScale = 0;

    bool _isPlaying = false, _isEmitting = false, _isPaused = false;
    bool _isListed = false;  // the runner moves it
    float _time = 0;         // in the round
    float _owed = 0;         // parts of a particle that are due
    Vector3 _lastPosition;
    std::vector<Particle> _particles;  // oldest first
    Bounds _space;                     // that they take, where they are simulated
    Random _random{static_cast<uint64_t>(GetInstanceId())};
};

}  // namespace Engine
