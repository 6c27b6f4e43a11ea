#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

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

/// One instrument, or one layer of a noise: a wave with its overtones, shaped by an envelope and a filter.
struct Voice {
    enum class Wave { Sine, Triangle, Square, Saw, Noise };
    /// A multiple of the pitch that sounds along; bells and bars have uneven ones that fade faster.
    struct Overtone {
        float ratio, volume, fading;
    };

    Wave wave = Wave::Sine;
    std::vector<Overtone> overtones;
    Curve pitch = 440;
    float volume = 1, pan = 0;                                          // pan: -1 is left, 1 is right
    float attack = 0.003f, decay = 0.3f, sustain = 0, release = 0.05f;  // seconds; sustain is a share of the volume
    Curve lowpass = 0, highpass = 0;                                    // Hz; 0 leaves it out
    float resonance = 0.7f;
    float vibratoSpeed = 0, vibratoDepth = 0;  // Hz, and a share of the pitch

    static Voice From(const nlohmann::json& description);

    /// The samples of a note that is held so long. A pitch of 0 takes the voice's own.
    std::vector<float> Play(float heldSeconds, float notePitch, int sampleRate, unsigned seed) const;
};

/// "A4" is 440 Hz; sharps are written "F#3" and flats "Bb3". Other texts give 0.
float PitchOfNote(const std::string& note);

}  // namespace Bake
