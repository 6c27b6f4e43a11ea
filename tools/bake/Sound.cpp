#include "Sound.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "Instrument.h"
#include "Kept.h"
#include "Layers.h"
#include "Loudness.h"
#include "Score.h"
#include "Vorbis.h"

using nlohmann::json;

namespace Bake {
namespace {

/// Music has little above 16 kHz, and fewer samples are unpacked faster.
constexpr int kSampleRate = 44100, kMusicRate = 32000;

/// In LUFS: a thing that is touched. Louder ones get their own `loudness`.
constexpr double kUsualLoudness = -24;
/// In dB. Short clicks stop here, however soft they sound.
constexpr double kHighestPeak = -3;

void CheckWords(const json& description) {
    static const std::vector<std::string> words = {"about", "layers", "voices", "parts",    "order",  "tempo", "bar",
                                                   "loop",  "room",   "swing",  "loudness", "stereo", "vary"};
    for (const auto& word : description.items())
        if (std::ranges::find(words, word.key()) == words.end())
            throw std::runtime_error("a sound has no \"" + word.key() + "\"");
}

Sound Finish(const Mix& mix, bool isMusic, int channels, double loudness) {
    Sound sound;
    sound.loops = mix.loops;
    sound.sampleRate = isMusic ? kMusicRate : kSampleRate;
    sound.channels = channels;
    sound.frames = mix.left.size();
    Samples samples = channels == 1 ? mix.Together() : Samples();
    if (channels == 2)
        for (size_t i = 0; i < sound.frames; i++) samples.insert(samples.end(), {mix.left[i], mix.right[i]});

    const Loudness own = Measure(samples, channels, sound.sampleRate);
    if (!std::isfinite(own.peak)) throw std::runtime_error("it is silent");
    const double wanted = loudness - (isMusic ? own.whole : own.moment);
    const float scale = float(std::pow(10, std::min(wanted, kHighestPeak - own.peak) / 20));
    for (float& sample : samples) sample *= scale;

    sound.isPacked = isMusic;
    if (isMusic) {
        sound.data = PackVorbis(samples, channels, sound.sampleRate);
    } else {
        for (const float sample : samples) {
            const auto value = uint16_t(int16_t(std::lround(sample * 32767)));
            sound.data.insert(sound.data.end(), {uint8_t(value & 0xFF), uint8_t(value >> 8)});
        }
    }
    return sound;
}

}  // namespace

Sound MakeSound(const Path& file) {
    try {
        const json description = json::parse(ReadText(file));
        CheckWords(description);
        const std::string name = file.stem().string();
        const bool isMusic = description.contains("voices");
        Mix mix = isMusic ? PlayScore(description, kMusicRate)
                          : MixLayers(description, unsigned(Fingerprint(name)), kSampleRate);
        if (isMusic) mix.Trim(kMusicRate);
        // Sounds of things come from a place in the room, which only one channel can; music spreads over two.
        const int channels = description.value("stereo", isMusic) ? 2 : 1;
        Sound sound = Finish(mix, isMusic, channels, description.value("loudness", kUsualLoudness));
        sound.name = name;
        sound.variation = description.value("vary", 0.f);
        return sound;
    } catch (const std::exception& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
    }
}

Sound MakeSoundOnce(const Path& file, const Path& cache, uint64_t key) {
    const std::string name = file.stem().string();
    key = Fingerprint(name + ReadText(file) + FingerprintOfInstruments(), key);
    Kept kept = MakeOnce(cache, name, key, [&]() -> Kept {
        Sound sound = MakeSound(file);
        return {{{"sampleRate", sound.sampleRate},
                 {"channels", sound.channels},
                 {"frames", sound.frames},
                 {"variation", sound.variation},
                 {"loops", sound.loops},
                 {"isPacked", sound.isPacked}},
                std::move(sound.data)};
    });
    const json& head = kept.head;
    return {name,
            head.at("sampleRate"),
            head.at("channels"),
            head.at("frames"),
            head.at("variation"),
            head.at("loops"),
            head.at("isPacked"),
            std::move(kept.data)};
}

}  // namespace Bake
