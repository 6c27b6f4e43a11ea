#pragma once

#include "Files.h"

namespace Bake {

/// A finished sound.
struct Sound {
    std::string name;
    int sampleRate = 44100, channels = 1;
    size_t frames = 0;    // samples of each channel
    float variation = 0;  // by up to so many octaves the game plays it higher or lower each time
    bool loops = false;
    bool isPacked =
        false;  // as Ogg Vorbis; else samples of 16 bits, left and right in turn when there are two channels
    Bytes data;
};

/// Makes a sound from its description, a JSON file of layers or a piece of music. content/sounds/README.md tells how to
/// write one.
Sound MakeSound(const Path& file);

/// The same, or taken from the folder where all copies of this project keep what they have made. The key stands for
/// all that the sound depends on besides its file.
Sound MakeSoundOnce(const Path& file, const Path& cache, uint64_t key);

}  // namespace Bake
