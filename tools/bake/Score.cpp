/*
 * Plays a piece written as JSON into one stereo Mix. For each voice, LineUp joins its notes from
 * the parts into one line, Perform turns beats into seconds with small deviations, PlayInstrument
 * makes the sound, and its measured loudness sets the volume at which it is added. LineUp also
 * gives the piece's length, the same for each voice, which decides how long a loop is.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <sstream>

#include "Files.h"
#include "Instrument.h"
#include "Loudness.h"
#include "Notes.h"

using nlohmann::json;

namespace Bake {
namespace {

/// What rings on after the last note.
constexpr double kRingSeconds = 8;

struct Beat {
    double seconds;  // how long one is
    double swing;    // where its second half begins; 0.5 is even

    // Only the inside of a beat is bent; whole beats stay in place, so swing doesn't change how
    // long whole beats last. With a swing of 0.6 and 0.5 seconds a beat, beat 2.5 comes at 2.6 *
    // 0.5 = 1.3 seconds.
    double At(double beat) const {
        const double whole = std::floor(beat), part = beat - whole;
        const double swung = part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing);
        return (whole + swung) * seconds;
    }
};

/// The parts of a piece in their order: what one voice plays, beat by beat.
std::vector<Note> LineUp(const json& piece, const std::string& voice, double& beats) {
    const double bar = piece.value("bar", 4.0);
    const json& parts = piece.at("parts");
    std::string order = piece.value("order", "");
    if (order.empty()) {
        // The JSON library keeps keys sorted, so without an order the parts run by name, not as
        // written.
        for (const auto& part : parts.items()) order += part.key() + " ";
    }
    std::vector<Note> line;
    beats = 0;
    std::istringstream names(order);
    for (std::string name; names >> name;) {
        double length = 0;
        Notes own;
        for (const auto& [player, text] : parts.at(name).items()) {
            if (!piece.at("voices").contains(player))
                throw std::runtime_error("part " + name + " has notes for \"" + player + "\", which is no voice");
            // All voices are read, not just the wanted one, because the longest sets the part's
            // length.
            const Notes notes = ReadNotes(text, bar);
            length = std::max(length, notes.beats);
            if (player == voice) own = notes;
        }
        // A short voice starts again until the part is over.
        for (double start = 0; own.beats > 0 && start < length; start += own.beats) {
            // A voice of 4 beats fills a part of 16 in four rounds; one of 6 would reach 18 in the
            // third and throws.
            if (start + own.beats > length + 0.001)
                throw std::runtime_error("\"" + voice + "\" does not fit into part " + name);
            for (Note note : own.notes) {
                note.beat += beats + start;
                line.push_back(note);
            }
        }
        beats += length;
    }
    return line;
}

/// Nobody plays like a clock: notes come a little late and not all alike, but the same each time.
std::vector<PlayedNote> Perform(const std::vector<Note>& line, const json& voice, const std::string& name, Beat beat,
                                double bar) {
    const double held = voice.value("held", 0.95), strum = voice.value("strum", 0.0);
    std::vector<PlayedNote> played;
    for (const Note& note : line) {
        // Voice, key and position fix this number, so each bake plays alike. Separate bits serve
        // lateness and strength, so that the two don't move together.
        const uint64_t chance =
            Fingerprint(name + std::to_string(note.key) + "@" + std::to_string(std::lround(note.beat * 960)));
        const double late = double(chance >> 8 & 0xFFFF) / 0xFFFF * (note.isDrum ? 0.002 : 0.005);
        int strength = note.strength + int(chance >> 32 & 0xFFFF) % 7 - 3;
        if (std::fmod(note.beat, bar) < 0.001) strength += 4;
        const double start = beat.At(note.beat) + late + note.place * strum;
        // Lateness and strum move the start but not the end, so a short note could end before it
        // begins; the next line gives it at least 0.02 seconds.
        const double end = beat.At(note.beat) + (beat.At(note.beat + note.beats) - beat.At(note.beat)) * held;
        played.push_back({start, std::max(end, start + 0.02), note.key, std::clamp(strength, 1, 127)});
    }
    return played;
}

}  // namespace

Mix PlayScore(const json& piece, int sampleRate) {
    const Beat beat{60 / piece.at("tempo").get<double>(), piece.value("swing", 0.5)};
    const float room = piece.value("room", 0.f);
    const bool loops = piece.value("loop", false);
    Mix mix;
    for (const auto& [name, voice] : piece.at("voices").items()) {
        double beats = 0;
        const std::vector<Note> line = LineUp(piece, name, beats);
        const double seconds = beats * beat.seconds;
        // The first voice is enough to set the length, as LineUp gives the same beats for all.
        // What rings on past a loop's end is wrapped to its start by Add.
        if (mix.left.empty()) mix = Mix(loops ? size_t(std::lround(seconds * sampleRate)) : 0);
        if (line.empty()) continue;
        const Recording played =
            PlayInstrument(voice.at("instrument"), Perform(line, voice, name, beat, piece.value("bar", 4.0)),
                           seconds + kRingSeconds, room, sampleRate);
        Samples both;
        both.reserve(played.left.size() * 2);
        for (size_t i = 0; i < played.left.size(); i++) both.insert(both.end(), {played.left[i], played.right[i]});
        const double own = Measure(both, 2, sampleRate).whole;
        if (!std::isfinite(own)) throw std::runtime_error("the voice \"" + name + "\" is silent");
        constexpr double kTuneLevel = -23;
        // In decibels: a voice measured at -18 with a level of 3 gets -23 + 3 + 18 = -2, a factor
        // of about 0.79. `level` thus sets voices against each other, however loud their
        // instruments are.
        const double level = kTuneLevel + voice.value("level", 0.0) - own;
        mix.Add(played.left, played.right, 0, float(std::pow(10, level / 20)), voice.value("pan", 0.f));
    }
    return mix;
}

}  // namespace Bake
