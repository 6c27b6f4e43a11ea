#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "Mix.h"

namespace Bake {

/// A value over time: a single number, or points of [seconds, value] with a glide between them.
class Curve {
public:
    Curve(float value = 0) : _points{{0, value}} {}
    explicit Curve(const nlohmann::json& description);
    float At(float seconds) const;

private:
    struct Point {
        float seconds, value;
    };
    std::vector<Point> _points;
};

/// A wave or a noise with its overtones and its course: what no instrument plays.
struct Tone {
    enum class Wave { Sine, Triangle, Square, Saw, Noise };
    /// A multiple of the pitch that sounds along; struck things have uneven ones that fade faster.
    struct Overtone {
        float ratio, volume, fading;
    };

    Wave wave = Wave::Sine;
    std::vector<Overtone> overtones;
    Curve pitch = 440;
    // Seconds; sustain is the share of the volume that stays while it is held.
    float attack = 0.003f, decay = 0.3f, sustain = 0, held = 0, release = 0.05f;
    float vibratoSpeed = 0, vibratoDepth = 0;  // Hz, and a share of the pitch

    static Tone From(const nlohmann::json& description);
    Samples Play(int sampleRate, unsigned seed) const;
};

/// Lets pass what lies between two frequencies, which may move; 0 leaves that side open.
struct Band {
    Curve lowpass = 0, highpass = 0;  // Hz
    float resonance = 0.7f;
    void Apply(Samples& samples, int sampleRate) const;
};

}  // namespace Bake
