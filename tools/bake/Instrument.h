#pragma once

#include <string>

#include "Mix.h"

namespace Bake {

/// A note as an instrument plays it.
struct PlayedNote {
    double start, end;  // seconds
    int key, strength;  // 0 to 127 both; 60 is the C in the middle
};

struct Recording {
    Samples left, right;
};

/// Plays the notes on a recorded instrument, for so many seconds. Its names are those of the sound fonts that
/// tools/packages.txt names: real instruments, drum kits, and sounds of nature. `room` is how much of a hall is heard.
Recording PlayInstrument(const std::string& instrument, const std::vector<PlayedNote>& notes, double seconds,
                         float room, int sampleRate);

/// Tells whether the sound fonts are still those of the last bake.
std::string FingerprintOfInstruments();

}  // namespace Bake
