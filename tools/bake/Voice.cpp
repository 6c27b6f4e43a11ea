#include "Voice.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <numbers>
#include <random>
#include <stdexcept>

using nlohmann::json;

namespace Bake {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

/// What a tone has faded to when it counts as over.
constexpr float kSilence = 0.001f;

float WaveAt(Voice::Wave wave, float phase) {
    phase -= std::floor(phase);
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
        const float g = std::tan(kPi * std::min(frequency / float(sampleRate), 0.45f)), k = 1 / resonance;
        const float high = (input - (g + k) * _band - _low) / (1 + g * (g + k));
        const float band = g * high + _band, low = g * band + _low;
        _band = g * high + band;
        _low = g * band + low;
        return {low, high};
    }

private:
    float _band = 0, _low = 0;
};

float Envelope(const Voice& voice, float seconds, float held) {
    const float fading = std::pow(kSilence, std::max(0.f, seconds - voice.attack) / voice.decay);
    const float level = voice.sustain + (1 - voice.sustain) * fading;
    // A cosine rise and fall: a straight ramp has corners, which click.
    const float rise = seconds < voice.attack ? 0.5f - 0.5f * std::cos(kPi * seconds / voice.attack) : 1;
    const float fall = std::clamp((seconds - held) / voice.release, 0.f, 1.f);
    return level * rise * (voice.sustain > 0 ? 0.5f + 0.5f * std::cos(kPi * fall) : 1);
}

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
    double phase = 0;
    for (size_t i = 0; i < samples.size(); i++) {
        const float t = float(i) / float(sampleRate);
        const float bend = 1 + vibratoDepth * std::sin(2 * kPi * vibratoSpeed * t);
        const float hertz = (notePitch > 0 ? notePitch : pitch.At(t)) * bend;
        phase += double(hertz) / sampleRate;
        float value = wave == Wave::Noise ? noise(random) : WaveAt(wave, float(phase - std::floor(phase)));
        for (const Overtone& o : overtones) {
            if (hertz * o.ratio > 0.45f * float(sampleRate)) continue;
            const double turns = phase * double(o.ratio);
            value += o.volume * std::pow(kSilence, t * (o.fading - 1) / decay) *
                     WaveAt(wave, float(turns - std::floor(turns)));
        }
        if (const float hz = lowpass.At(t); hz > 0) value = low.Step(value, hz, resonance, sampleRate).low;
        if (const float hz = highpass.At(t); hz > 0) value = high.Step(value, hz, resonance, sampleRate).high;
        samples[i] = value * volume * Envelope(*this, t, heldSeconds);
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
