#include "Sound.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "Voice.h"

using nlohmann::json;

namespace Bake {
namespace {

using Channel = std::vector<float>;

/// The sound under way: two channels that grow as needed or, when it loops, run from the end into the start.
struct Mix {
    Channel left, right;
    bool loops;

    void Add(const std::vector<float>& samples, size_t start, float volume, float pan) {
        if (!loops && left.size() < start + samples.size()) {
            left.resize(start + samples.size());
            right.resize(left.size());
        }
        for (size_t i = 0; i < samples.size(); i++) {
            const size_t at = (start + i) % left.size();
            left[at] += samples[i] * volume * std::min(1.f, 1 - pan);
            right[at] += samples[i] * volume * std::min(1.f, 1 + pan);
        }
    }
};

/// The soft answer of a small room: echoes of several lengths that feed themselves and grow duller.
class Room {
public:
    Room(int sampleRate, float stretch) {
        for (const float seconds : {0.0297f, 0.0371f, 0.0411f, 0.0437f}) {
            _echoes.push_back({Channel(size_t(seconds * stretch * float(sampleRate)))});
        }
        for (const float seconds : {0.0051f, 0.0127f}) {
            _blurs.push_back({Channel(size_t(seconds * stretch * float(sampleRate)))});
        }
    }

    float Step(float input, float liveliness) {
        float sum = 0;
        for (Delay& echo : _echoes) {
            float& slot = echo.Next();
            sum += slot;
            echo.dull = slot * 0.6f + echo.dull * 0.4f;
            slot = input + echo.dull * liveliness;
        }
        for (Delay& blur : _blurs) {
            float& slot = blur.Next();
            const float old = slot;
            slot = sum + old * 0.5f;
            sum = old - slot * 0.5f;
        }
        return sum * 0.25f;
    }

private:
    struct Delay {
        Channel samples;
        size_t at = 0;
        float dull = 0;
        float& Next() { return samples[at = (at + 1) % samples.size()]; }
    };
    std::vector<Delay> _echoes, _blurs;
};

void AddRoom(Mix& mix, float amount, int sampleRate) {
    constexpr float kLiveliness = 0.78f;
    if (!mix.loops) {
        mix.left.resize(mix.left.size() + size_t(sampleRate));
        mix.right.resize(mix.left.size());
    }
    for (Channel* channel : {&mix.left, &mix.right}) {
        Room room(sampleRate, channel == &mix.left ? 1 : 1.07f);
        const Channel dry = *channel;
        // A loop is played to the room twice: what rings on at its end must already sound at its start.
        for (int round = mix.loops ? 0 : 1; round < 2; round++) {
            for (size_t i = 0; i < dry.size(); i++) (*channel)[i] = dry[i] + amount * room.Step(dry[i], kLiveliness);
        }
    }
}

struct Step {
    std::vector<std::string> notes;  // those that sound together
    float beats;
};

/// Reads notes such as "C4/2 E4 - [C4 G4]/4": a number after the slash is the length in beats, kept until the next one;
/// "-" is a rest, brackets hold notes that sound together, "|" only helps the reader.
std::vector<Step> ReadNotes(const std::string& text) {
    std::vector<Step> steps;
    std::istringstream words(text);
    float beats = 1;
    std::vector<std::string> notes;
    bool open = false;
    for (std::string word; words >> word;) {
        if (word == "|") continue;
        if (word[0] == '[') open = true, word.erase(0, 1);
        const size_t slash = word.find('/');
        if (slash != word.npos) beats = std::stof(word.substr(slash + 1)), word.resize(slash);
        if (word.back() == ']') open = false, word.pop_back();
        if (word != "-" && PitchOfNote(word) <= 0) throw std::runtime_error("\"" + word + "\" is no note");
        if (word != "-") notes.push_back(word);
        if (!open) steps.push_back({std::exchange(notes, {}), beats});
    }
    return steps;
}

/// In a loop, a track that is shorter starts again until the loop is full.
void PlayTrack(Mix& mix, const json& track, const Voice& voice, float beatSeconds, float loopBeats, int sampleRate) {
    const std::vector<Step> steps = ReadNotes(track.at("notes"));
    const float volume = track.value("volume", 1.f), pan = track.value("pan", voice.pan);
    float beat = 0;
    do {
        for (const Step& step : steps) {
            const size_t start = size_t(beat * beatSeconds * float(sampleRate));
            for (const std::string& note : step.notes) {
                const unsigned seed = unsigned(start);  // noises differ from note to note, but not from bake to bake
                mix.Add(voice.Play(step.beats * beatSeconds, PitchOfNote(note), sampleRate, seed), start, volume, pan);
            }
            beat += step.beats;
        }
    } while (beat > 0 && beat < loopBeats);
    if (mix.loops && std::abs(beat - loopBeats) > 0.01f) {
        throw std::runtime_error("the track \"" + track.value("instrument", "") + "\" ends at beat " +
                                 std::to_string(beat) + ", past the end of the loop");
    }
}

void FadeEnds(Channel& channel, int sampleRate) {
    const auto audible = [](float v) { return std::abs(v) > 0.0005f; };
    const auto last = std::find_if(channel.rbegin(), channel.rend(), audible);
    const size_t fade = size_t(sampleRate) / 100;
    channel.resize(std::min(channel.size(), size_t(channel.rend() - last) + fade));
    for (size_t i = 0; i < std::min(fade, channel.size()); i++)
        channel[channel.size() - 1 - i] *= float(i) / float(fade);
}

Mix Arrange(const json& description, int sampleRate) {
    Mix mix{{}, {}, description.value("loop", false)};
    const float beatSeconds = 60 / description.value("tempo", 60.f);
    const float loopBeats = mix.loops ? description.at("beats").get<float>() : 0;
    if (mix.loops) {
        mix.left.resize(size_t(loopBeats * beatSeconds * float(sampleRate)));
        mix.right.resize(mix.left.size());
    }
    unsigned seed = 0;
    for (const json& layer : description.value("layers", json::array())) {
        const Voice voice = Voice::From(layer);
        const size_t start = size_t(layer.value("at", 0.f) * float(sampleRate));
        mix.Add(voice.Play(layer.value("held", 0.f), 0, sampleRate, seed++), start, 1, voice.pan);
    }
    std::map<std::string, Voice> instruments;
    const json voices = description.value("instruments", json::object());
    for (const auto& [name, voice] : voices.items()) {
        instruments[name] = Voice::From(voice);
    }
    for (const json& track : description.value("tracks", json::array())) {
        PlayTrack(mix, track, instruments.at(track.at("instrument")), beatSeconds, loopBeats, sampleRate);
    }
    if (const float room = description.value("room", 0.f); room > 0) AddRoom(mix, room, sampleRate);
    return mix;
}

}  // namespace

Sound MakeSound(const Path& file) {
    Sound sound;
    sound.name = file.stem().string();
    try {
        const json description = json::parse(ReadText(file));
        sound.sampleRate = description.value("rate", sound.sampleRate);
        Mix mix = Arrange(description, sound.sampleRate);
        if (!mix.loops) {
            FadeEnds(mix.left, sound.sampleRate);
            FadeEnds(mix.right, sound.sampleRate);
        }
        const size_t frames = std::max(mix.left.size(), mix.right.size());
        mix.left.resize(frames);
        mix.right.resize(frames);

        // Sounds of things come from a place in the room, which only one channel can; music spreads over two.
        sound.channels = description.value("stereo", false) ? 2 : 1;
        sound.loops = mix.loops;
        Channel samples;
        for (size_t i = 0; i < frames; i++) {
            if (sound.channels == 2)
                samples.insert(samples.end(), {mix.left[i], mix.right[i]});
            else
                samples.push_back(mix.left[i] + mix.right[i]);
        }
        float peak = 0;
        for (const float sample : samples) peak = std::max(peak, std::abs(sample));
        if (peak <= 0) throw std::runtime_error("it is silent");
        const float scale = description.value("volume", 0.6f) / peak * 32767;
        for (const float sample : samples) sound.samples.push_back(int16_t(std::lround(sample * scale)));
    } catch (const std::exception& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
    }
    return sound;
}

}  // namespace Bake
