#include "Voice.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <numbers>
#include <random>
#include <stdexcept>
#include <utility>

using nlohmann::json;

namespace Bake {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

/// What a tone has faded to when it counts as over.
constexpr float kSilence = 0.001f;

/// A wave's value after so many turns.
float WaveAt(Voice::Wave wave, double turns) {
    const float phase = float(turns - double(int64_t(turns)));
    switch (wave) {
        case Voice::Wave::Triangle:
            return 1 - 4 * std::abs(phase - 0.5f);
        case Voice::Wave::Square:
            return phase < 0.5f ? 0.6f : -0.6f;
        case Voice::Wave::Saw:
            return 1 - 2 * phase;
        default:
            return std::sin(phase * 2 * kPi);
    }
}

/// Splits a signal at a frequency; stays stable while the frequency glides.
class Filter {
public:
    struct Parts {
        float low, high;
    };
    Parts Step(float input, float frequency, float resonance, int sampleRate) {
        if (frequency != _frequency) {
            _frequency = frequency;
            _g = std::tan(kPi * std::min(frequency / float(sampleRate), 0.45f));
        }
        const float k = 1 / resonance;
        const float high = (input - (_g + k) * _band - _low) / (1 + _g * (_g + k));
        const float band = _g * high + _band, low = _g * band + _low;
        _band = _g * high + band;
        _low = _g * band + low;
        return {low, high};
    }

private:
    float _band = 0, _low = 0, _frequency = 0, _g = 0;
};

/// A level that sinks to silence in so many seconds, sample by sample. Several thousand notes make a piece of music,
/// and a power for each of their samples would be most of the work.
class Fading {
public:
    Fading(float seconds, int sampleRate) : _step(std::pow(double(kSilence), 1 / (double(seconds) * sampleRate))) {}
    float Next() { return float(std::exchange(_level, _level * _step)); }

private:
    double _level = 1, _step;
};

/// Cosine rises and falls: a straight ramp has corners, which click.
float Rise(float share) { return share < 1 ? 0.5f - 0.5f * std::cos(kPi * share) : 1; }

}  // namespace

Curve::Curve(const json& description) {
    if (description.is_array()) {
        for (const json& point : description) _points.push_back({point.at(0), point.at(1)});
    } else if (description.is_string()) {
        _points = {{0, PitchOfNote(description)}};
    } else {
        _points = {{0, description.get<float>()}};
    }
    if (_points.empty()) throw std::runtime_error("a curve needs a point");
}

float Curve::At(float seconds) const {
    const auto next = std::ranges::find_if(_points, [=](const Point& p) { return p.seconds > seconds; });
    if (next == _points.begin()) return next->value;
    if (next == _points.end()) return _points.back().value;
    const Point from = next[-1];
    const float share = (seconds - from.seconds) / (next->seconds - from.seconds);
    return from.value + (next->value - from.value) * share;
}

Voice Voice::From(const json& description) {
    static const std::vector<std::string> waves = {"sine", "triangle", "square", "saw", "noise"};
    Voice voice;
    for (const auto& [key, value] : description.items()) {
        if (key == "wave") {
            const auto wave = std::ranges::find(waves, value.get<std::string>());
            if (wave == waves.end()) throw std::runtime_error("there is no wave " + value.dump());
            voice.wave = Wave(wave - waves.begin());
        } else if (key == "overtones") {
            for (const json& o : value)
                voice.overtones.push_back({o.at(0), o.at(1), o.size() > 2 ? o.at(2).get<float>() : 1});
        } else if (key == "vibrato") {
            voice.vibratoSpeed = value.at(0), voice.vibratoDepth = value.at(1);
        } else if (key == "pitch")
            voice.pitch = Curve(value);
        else if (key == "lowpass")
            voice.lowpass = Curve(value);
        else if (key == "highpass")
            voice.highpass = Curve(value);
        else if (key == "volume")
            voice.volume = value;
        else if (key == "pan")
            voice.pan = value;
        else if (key == "attack")
            voice.attack = value;
        else if (key == "decay")
            voice.decay = value;
        else if (key == "sustain")
            voice.sustain = value;
        else if (key == "release")
            voice.release = value;
        else if (key == "resonance")
            voice.resonance = value;
        else if (key != "at" && key != "held")
            throw std::runtime_error("a voice has no \"" + key + "\"");
    }
    return voice;
}

std::vector<float> Voice::Play(float heldSeconds, float notePitch, int sampleRate, unsigned seed) const {
    const float seconds = sustain > 0 ? heldSeconds + release : attack + decay;
    std::vector<float> samples(size_t(seconds * float(sampleRate)));
    std::minstd_rand random(seed + 1);
    std::uniform_real_distribution<float> noise(-1, 1);
    Filter low, high;
    Fading fading(decay, sampleRate);
    std::vector<Fading> overtoneFadings;
    for (const Overtone& o : overtones) {
        // An overtone fades along with the note; only what it fades faster is its own.
        const float faster = std::max(o.fading - 1, 1e-6f);
        overtoneFadings.emplace_back(decay / faster, sampleRate);
    }
    double turns = 0;
    for (size_t i = 0; i < samples.size(); i++) {
        const float t = float(i) / float(sampleRate);
        float hertz = notePitch > 0 ? notePitch : pitch.At(t);
        if (vibratoDepth > 0) hertz *= 1 + vibratoDepth * std::sin(2 * kPi * vibratoSpeed * t);
        turns += double(hertz) / sampleRate;
        float value = wave == Wave::Noise ? noise(random) : WaveAt(wave, turns);
        for (size_t o = 0; o < overtones.size(); o++) {
            if (hertz * overtones[o].ratio > 0.45f * float(sampleRate)) continue;
            value += overtones[o].volume * overtoneFadings[o].Next() * WaveAt(wave, turns * double(overtones[o].ratio));
        }
        if (const float hz = lowpass.At(t); hz > 0) value = low.Step(value, hz, resonance, sampleRate).low;
        if (const float hz = highpass.At(t); hz > 0) value = high.Step(value, hz, resonance, sampleRate).high;
        value *= Rise(t / attack) * (sustain + (1 - sustain) * (t < attack ? 1 : fading.Next()));
        if (sustain > 0) value *= Rise(1 - std::clamp((t - heldSeconds) / release, 0.f, 1.f));
        samples[i] = value * volume;
    }
    return samples;
}

float PitchOfNote(const std::string& note) {
    static const std::string names = "C D EF G A B";
    const size_t step = note.empty() ? names.npos : names.find(note[0]);
    if (step == names.npos || note.size() < 2 || note[0] == ' ') return 0;
    const int shift = note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 0;
    const int octave = note.back() - '0';
    return 440 * std::pow(2.f, float(int(step) + shift - 9 + (octave - 4) * 12) / 12);
}

}  // namespace Bake
