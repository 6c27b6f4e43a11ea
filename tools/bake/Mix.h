#pragma once

#include <cstddef>
#include <vector>

namespace Bake {

using Samples = std::vector<float>;

/// A sound under way: two channels that grow as needed or, when it loops, run from the end into the start.
struct Mix {
    Samples left, right;
    bool loops = false;

    /// A loop of that many samples; 0 makes a sound that comes once.
    explicit Mix(size_t loopLength = 0) : left(loopLength), right(loopLength), loops(loopLength > 0) {}

    /// `pan` runs from -1, left, to 1, right.
    void Add(const Samples& leftPart, const Samples& rightPart, size_t start, float volume, float pan);

    /// The soft answer of a small room.
    void AddRoom(float amount, int sampleRate);
    /// Cuts off the silence at the end of what does not loop, and lets it end softly.
    void Trim(int sampleRate);
    /// What one loudspeaker plays of it.
    Samples Together() const;
};

/// Cosine rises and falls: a straight ramp has corners, which click.
float Rise(float share);

}  // namespace Bake
