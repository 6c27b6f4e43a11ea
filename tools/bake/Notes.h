#pragma once

#include <string>
#include <vector>

namespace Bake {

/// A note as it is written: when and how long in beats, how high as a key of the keyboard, and how hard it is struck.
struct Note {
    double beat, beats;
    int key, strength;
    int place = 0;  // among those that are written to sound together
    bool isDrum = false;
};

struct Notes {
    std::vector<Note> notes;
    double beats = 0;  // the length of all, rests included
};

/// Reads notes such as "mf C4/2 E4 - [C4 G4]/4 | kick/1": a number after the slash is the length in beats, kept until
/// the next one; "-" is a rest, brackets hold notes that sound together, ppp to ff say how strong, drums have names.
/// Where there are bars (|), each must have `beatsInBar`; 0 takes any number.
Notes ReadNotes(const std::string& text, double beatsInBar = 0);

/// The key of "C4" (60), "F#3" or "Bb3"; -1 for other texts.
int KeyOfNote(const std::string& note);

/// In Hz: "A4" is 440. Other texts give 0.
float PitchOfNote(const std::string& note);

}  // namespace Bake
