#include "Tone.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <numbers>
#include <random>
#include <stdexcept>
#include <utility>

#include "Notes.h"

using nlohmann::json;

namespace Bake {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

/// What a tone has faded to when it counts as over.
constexpr float kSilence = 0.001f;

/// A wave's value after so many turns.
float WaveAt(Tone::Wave wave, double turns) {
    const float phase = float(turns - double(int64_t(turns)));
    switch (wave) {
        case Tone::Wave::Triangle:
            return 1 - 4 * std::abs(phase - 0.5f);
        case Tone::Wave::Square:
            return phase < 0.5f ? 0.6f : -0.6f;
        case Tone::Wave::Saw:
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

Tone Tone::From(const json& description) {
    static const std::vector<std::string> waves = {"sine", "triangle", "square", "saw", "noise"};
    Tone tone;
    if (!description.contains("wave")) throw std::runtime_error("a layer needs a wave, an instrument or words to say");
    const auto wave = std::ranges::find(waves, description.at("wave").get<std::string>());
    if (wave == waves.end()) throw std::runtime_error("there is no wave " + description.at("wave").dump());
    tone.wave = Wave(wave - waves.begin());
    for (const json& o : description.value("overtones", json::array()))
        tone.overtones.push_back({o.at(0), o.at(1), o.size() > 2 ? o.at(2).get<float>() : 1});
    if (const auto vibrato = description.find("vibrato"); vibrato != description.end())
        tone.vibratoSpeed = vibrato->at(0), tone.vibratoDepth = vibrato->at(1);
    if (const auto pitch = description.find("pitch"); pitch != description.end()) tone.pitch = Curve(*pitch);
    tone.attack = description.value("attack", tone.attack);
    tone.decay = description.value("decay", tone.decay);
    tone.sustain = description.value("sustain", tone.sustain);
    tone.held = description.value("held", tone.held);
    tone.release = description.value("release", tone.release);
    return tone;
}

Samples Tone::Play(int sampleRate, unsigned seed) const {
    const float seconds = sustain > 0 ? held + release : attack + decay;
    Samples samples(size_t(seconds * float(sampleRate)));
    std::minstd_rand random(seed + 1);
    std::uniform_real_distribution<float> noise(-1, 1);
    Fading fading(decay, sampleRate);
    std::vector<Fading> overtoneFadings;
    for (const Overtone& o : overtones) {
        // An overtone fades along with the tone; only what it fades faster is its own.
        const float faster = std::max(o.fading - 1, 1e-6f);
        overtoneFadings.emplace_back(decay / faster, sampleRate);
    }
    double turns = 0;
    for (size_t i = 0; i < samples.size(); i++) {
        const float t = float(i) / float(sampleRate);
        float hertz = pitch.At(t);
        if (vibratoDepth > 0) hertz *= 1 + vibratoDepth * std::sin(2 * kPi * vibratoSpeed * t);
        turns += double(hertz) / sampleRate;
        float value = wave == Wave::Noise ? noise(random) : WaveAt(wave, turns);
        for (size_t o = 0; o < overtones.size(); o++) {
            const float volume = overtones[o].volume * overtoneFadings[o].Next();
            if (hertz * overtones[o].ratio > 0.45f * float(sampleRate)) continue;
            value += volume * WaveAt(wave, turns * double(overtones[o].ratio));
        }
        value *= Rise(t / attack) * (sustain + (1 - sustain) * (t < attack ? 1 : fading.Next()));
        if (sustain > 0) value *= Rise(1 - std::clamp((t - held) / release, 0.f, 1.f));
        samples[i] = value;
    }
    return samples;
}

void Band::Apply(Samples& samples, int sampleRate) const {
    Filter low, high;
    for (size_t i = 0; i < samples.size(); i++) {
        const float t = float(i) / float(sampleRate);
        if (const float hz = lowpass.At(t); hz > 0) samples[i] = low.Step(samples[i], hz, resonance, sampleRate).low;
        if (const float hz = highpass.At(t); hz > 0) samples[i] = high.Step(samples[i], hz, resonance, sampleRate).high;
    }
}

}  // namespace Bake
