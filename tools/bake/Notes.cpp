/*
 * Turns note text into a list of timed keys, and note names into keys and pitches. ReadNotes goes
 * through the words once, carrying length, strength and bar along; a note's key comes from the
 * drum names or from KeyOfNote. Notes wait in a list until no bracket is open, then join the
 * result together and move the time on. A word that is no note, a bar of the wrong length or an
 * open bracket throws.
 */
#include "Notes.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>

namespace Bake {
namespace {

const std::map<std::string, int> kStrengths = {{"ppp", 28}, {"pp", 40}, {"p", 52},  {"mp", 64},
                                               {"mf", 77},  {"f", 92},  {"ff", 108}};

// These share their numbers with ordinary notes, "kick" and "C2" both being 36, so only `isDrum`
// tells them apart.
const std::map<std::string, int> kDrums = {
    {"kick", 36},  {"rim", 37},       {"snare", 38}, {"clap", 39},       {"swish", 40},     {"hat", 42},
    {"pedal", 44}, {"open", 46},      {"ride", 51},  {"tambourine", 54}, {"bongo-low", 61}, {"conga-mute", 62},
    {"conga", 63}, {"conga-low", 64}, {"block", 76}, {"block-low", 77},  {"triangle", 81},  {"shaker", 82}};

}  // namespace

int KeyOfNote(const std::string& note) {
    // A letter's position is its distance from C in half steps; the blanks stand for the black
    // keys.
    static const std::string names = "C D EF G A B";
    const size_t step = note.size() < 2 || note[0] == ' ' ? names.npos : names.find(note[0]);
    if (step == names.npos) return -1;
    const size_t octave = note[1] == '#' || note[1] == 'b' ? 2 : 1;
    if (note.size() != octave + 1 || note[octave] < '0' || note[octave] > '9') return -1;
    const int shift = octave == 1 ? 0 : note[1] == '#' ? 1 : -1;
    // F#3 gives 12 * 4 + 5 + 1 = 54.
    return 12 * (note[octave] - '0' + 1) + int(step) + shift;
}

float PitchOfNote(const std::string& note) {
    const int key = KeyOfNote(note);
    return key < 0 ? 0 : 440 * std::pow(2.f, float(key - 69) / 12);
}

Notes ReadNotes(const std::string& text, double beatsInBar) {
    Notes read;
    // A pattern without bars may have any length.
    if (text.find('|') == text.npos) beatsInBar = 0;
    std::istringstream words(text);
    double beats = 1, barStart = 0;
    int strength = kStrengths.at("mf"), bar = 1;
    std::vector<Note> together;
    bool isOpen = false;
    const auto endBar = [&] {
        // The tolerance lets lengths such as 0.3333 fill a bar.
        if (beatsInBar > 0 && std::abs(read.beats - barStart - beatsInBar) > 0.001) {
            throw std::runtime_error("bar " + std::to_string(bar) + " of \"" + text.substr(0, 30) + "...\" has " +
                                     std::to_string(read.beats - barStart) + " beats");
        }
        barStart = read.beats;
        bar++;
    };
    for (std::string word; words >> word;) {
        if (word == "|") {
            endBar();
            continue;
        }
        if (const auto found = kStrengths.find(word); found != kStrengths.end()) {
            strength = found->second;
            continue;
        }
        if (word[0] == '[') isOpen = true, word.erase(0, 1);
        // The length is cut off first: in "G4]/4" the bracket ends the word only once "/4" is
        // gone.
        if (const size_t slash = word.find('/'); slash != word.npos) {
            beats = std::stod(word.substr(slash + 1));
            word.resize(slash);
        }
        if (word.ends_with(']')) isOpen = false, word.pop_back();
        if (word != "-") {
            const auto drum = kDrums.find(word);
            const int key = drum == kDrums.end() ? KeyOfNote(word) : drum->second;
            if (key < 0) throw std::runtime_error("\"" + word + "\" is no note");
            // The length stays 0 until the bracket closes, because the number after it counts for
            // all notes inside.
            together.push_back({read.beats, 0, key, strength, int(together.size()), drum != kDrums.end()});
        }
        if (isOpen) continue;
        for (Note& note : together) {
            note.beats = beats;
            read.notes.push_back(note);
        }
        together.clear();
        read.beats += beats;
    }
    if (isOpen) throw std::runtime_error("a bracket is open in \"" + text + "\"");
    // The last bar has no line after it, so it is checked here. Where bars are counted, a text
    // ending in "|" therefore fails with an empty bar.
    endBar();
    return read;
}

}  // namespace Bake
