/*
 * Turns a JSON description into a stereo mix, layer by layer. Make gives the bare mono samples
 * from notes, speech or a tone; MixLayers then changes their speed, filters and fades them, and
 * adds them to the mix once or many times. `seconds` travels beside the samples, as they may ring
 * on for longer than the layer lasts. Every random choice derives from the seed, so the order in
 * which numbers are drawn is part of the result.
 */
#include "Layers.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <random>
#include <set>

#include "Instrument.h"
#include "Notes.h"
#include "Speech.h"
#include "Tone.h"

using nlohmann::json;

namespace Bake {
namespace {

/// Plays samples at another speed, which changes their pitch too. The speed may move.
Samples AtSpeed(const Samples& samples, const Curve& speed, double ratio, int sampleRate) {
    // Silence lies on both sides of the samples, so the curve below can look past either end.
    const auto at = [&](int64_t i) { return i < 0 || i >= int64_t(samples.size()) ? 0 : samples[size_t(i)]; };
    Samples changed;
    changed.reserve(samples.size());
    for (double position = 0; position < double(samples.size());) {
        const int64_t i = int64_t(position);
        const float t = float(position - double(i)), a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
        // A cubic curve through the four neighbours that meets b at t = 0 and c at t = 1. Halfway
        // between 1 and 1 with 0 on either side it gives 1.125, rounding the top where a straight
        // line would stay flat.
        changed.push_back(b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a))));
        // The speed is looked up at the time in the result, not in the source. Its lower limit
        // keeps the position moving, so the loop ends even if a curve falls to 0.
        position += std::max(0.05f, speed.At(float(changed.size()) / float(sampleRate))) * ratio;
    }
    return changed;
}

// The loudest sample becomes 1 or -1. Silent or empty samples throw, as there is nothing to scale
// by.
void ToFullVolume(Samples& samples) {
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    if (peak <= 0) throw std::runtime_error("a layer is silent");
    for (float& sample : samples) sample /= peak;
}

Samples PlayNotes(const json& layer, double tempo, float& seconds, int sampleRate) {
    const double beat = 60 / tempo, strum = layer.value("strum", 0.0), held = layer.value("held", 0.95);
    const Notes notes = ReadNotes(layer.at("notes"));
    std::vector<PlayedNote> played;
    for (const Note& note : notes.notes) {
        // The strum delays a note by so many seconds per place: with 0.02, place 2 starts 0.04
        // seconds late.
        const double start = note.beat * beat + note.place * strum;
        // The end counts from the beat, not from the delayed start, so strummed notes of equal
        // length stop together. At tempo 120 a note on beat 2 that lasts one beat ends at 2.95 *
        // 0.5 = 1.475 seconds. Very short ones still get 0.02 seconds.
        played.push_back(
            {start, std::max(start + 0.02, (note.beat + note.beats * held) * beat), note.key, note.strength});
    }
    // Recorded beyond the last beat so that notes can die away; `seconds` leaves it out.
    constexpr double kRingSeconds = 5;
    seconds = float(notes.beats * beat);
    const Recording both =
        PlayInstrument(layer.at("instrument"), played, notes.beats * beat + kRingSeconds, 0, sampleRate);
    Samples samples(both.left.size());
    // One channel is enough, as the mix places the layer by its pan. The sum may exceed 1 until
    // the next step scales it.
    for (size_t i = 0; i < samples.size(); i++) samples[i] = both.left[i] + both.right[i];
    ToFullVolume(samples);
    return samples;
}

/// Without its place, its filter and its volume. `seconds` is how long it lasts, without what rings on.
Samples Make(const json& layer, double tempo, unsigned seed, float& seconds, int sampleRate) {
    if (layer.contains("instrument")) return PlayNotes(layer, tempo, seconds, sampleRate);
    if (layer.contains("say")) {
        int ownRate = sampleRate;
        Samples spoken = Speak(layer.at("say"), layer.value("speaker", "woman"), layer.value("pitch", 230.f),
                               layer.value("slowness", 1.f), ownRate);
        ToFullVolume(spoken);
        // Converts to the mix's rate at the same pitch: speech at 22050 for a mix at 44100 is read
        // in steps of 0.5, which gives twice as many samples.
        spoken = AtSpeed(spoken, 1, double(ownRate) / sampleRate, sampleRate);
        seconds = float(spoken.size()) / float(sampleRate);
        return spoken;
    }
    const Tone tone = Tone::From(layer);
    Samples samples = tone.Play(sampleRate, seed);
    // A tone that sustains lasts as long as it is held, and its release counts as ringing on.
    seconds = tone.sustain > 0 ? tone.held : float(samples.size()) / float(sampleRate);
    return samples;
}

/// Comes and goes over so many seconds. Where the end of a noise lies over its beginning, it stays equally loud.
void Fade(Samples& samples, float seconds, float fade, int sampleRate) {
    // Cuts off what rings on; samples that are shorter already stay as they are.
    samples.resize(std::min(samples.size(), size_t(seconds * float(sampleRate))));
    // At most half the samples, so that coming and going never overlap.
    const size_t length = std::min(samples.size() / 2, size_t(fade * float(sampleRate)));
    for (size_t i = 0; i < length; i++) {
        // Unrelated noises add up by power, not by amplitude. Where Rise is 0.5, both sides have a
        // volume of 0.707, and their squares add up to 1.
        const float volume = std::sqrt(Rise(float(i) / float(length)));
        samples[i] *= volume;
        samples[samples.size() - 1 - i] *= volume;
    }
}

// Words are mostly read with a default, so a misspelt one would go unnoticed. A new word has to be
// added here as well, or every layer that uses it is refused.
void CheckWords(const json& layer) {
    static const std::set<std::string> words = {
        "wave",      "pitch",   "overtones", "attack", "decay",      "sustain", "held",  "release", "vibrato",
        "say",       "speaker", "slowness",  "notes",  "instrument", "strum",   "speed", "lowpass", "highpass",
        "resonance", "fade",    "volume",    "pan",    "at",         "times",   "over",  "vary"};
    for (const auto& word : layer.items())
        if (!words.contains(word.key())) throw std::runtime_error("a layer has no \"" + word.key() + "\"");
}

}  // namespace

Mix MixLayers(const json& description, unsigned seed, int sampleRate) {
    const float loop = description.value("loop", 0.f);
    Mix mix(size_t(loop * float(sampleRate)));
    for (const json& layer : description.at("layers")) {
        CheckWords(layer);
        // Each layer has its own sequence, so a change to one layer leaves the chances of the
        // others alone. Inserting a layer shifts those after it.
        std::minstd_rand random(++seed);
        const auto chance = [&] { return std::uniform_real_distribution<float>()(random); };
        float seconds = 0;
        Samples samples = Make(layer, description.value("tempo", 100.0), seed, seconds, sampleRate);
        if (const auto speed = layer.find("speed"); speed != layer.end()) {
            const size_t before = samples.size();
            samples = AtSpeed(samples, Curve(*speed), 1, sampleRate);
            // Scaled by the change in length, as a moving speed has no single factor: 44100
            // samples that become 22050 halve the time.
            seconds *= float(samples.size()) / float(std::max<size_t>(before, 1));
        }
        Band band;
        band.resonance = layer.value("resonance", band.resonance);
        if (const auto hertz = layer.find("lowpass"); hertz != layer.end()) band.lowpass = Curve(*hertz);
        if (const auto hertz = layer.find("highpass"); hertz != layer.end()) band.highpass = Curve(*hertz);
        // Filtered after the change of speed, which would otherwise shift the limits given in
        // hertz.
        band.Apply(samples, sampleRate);
        if (const float fade = layer.value("fade", 0.f); fade > 0) Fade(samples, seconds, fade, sampleRate);

        const float at = layer.value("at", 0.f), volume = layer.value("volume", 1.f), pan = layer.value("pan", 0.f);
        const int times = layer.value("times", 1);
        // Copies are spread over the whole loop unless told otherwise. With neither a loop nor
        // "over", they all start at `at`.
        const float vary = layer.value("vary", 0.f), over = layer.value("over", loop);
        // With 4 times over 8 seconds, the third copy starts 4 to 6 seconds after `at`.
        for (int i = 0; i < times; i++) {
            // Spread by chance, yet without long pauses: each has its own share of the time.
            const float start = times == 1 ? at : at + over * (float(i) + chance()) / float(times);
            // `vary` counts in octaves: 1 gives speeds from half to double. The same number is the
            // largest share of the volume that a copy may lose.
            const float speed = std::exp2((2 * chance() - 1) * vary), softer = 1 - vary * chance();
            const Samples own = vary > 0 ? AtSpeed(samples, speed, 1, sampleRate) : samples;
            mix.Add(own, own, size_t(start * float(sampleRate)), volume * softer, pan);
        }
    }
    // One room for all layers together, which is why PlayNotes asks its instrument for none.
    if (const float room = description.value("room", 0.f); room > 0) mix.AddRoom(room, sampleRate);
    mix.Trim(sampleRate);
    return mix;
}

}  // namespace Bake
