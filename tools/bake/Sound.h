#pragma once

#include "Files.h"

namespace Bake {

/// A finished sound: 16-bit samples, left and right in turn when there are two channels.
struct Sound {
    std::string name;
    int sampleRate = 44100, channels = 1;
    bool loops = false;
    std::vector<int16_t> samples;
};

/// Makes a sound from its description, a JSON file of layers or of instruments and the notes they play.
/// content/README.md tells how to write one.
Sound MakeSound(const Path& file);

}  // namespace Bake
