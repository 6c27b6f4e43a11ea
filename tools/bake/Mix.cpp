/*
 * Gathers parts into the two channels of a Mix, lays a room's echo over them and tidies the end.
 * Add comes first, AddRoom works on what has been added so far, and Trim comes last, since the
 * echo's dying tail needs cutting too. A loop keeps its length throughout: Add wraps round,
 * AddRoom feeds the room twice and Trim does nothing.
 */
#include "Mix.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Bake {
namespace {

/// Echoes of several lengths that feed themselves and grow duller.
class Room {
public:
    Room(int sampleRate, float stretch) {
        for (const float seconds : {0.0297f, 0.0371f, 0.0411f, 0.0437f}) {
            _echoes.push_back({Samples(size_t(seconds * stretch * float(sampleRate)))});
        }
        for (const float seconds : {0.0051f, 0.0127f}) {
            _blurs.push_back({Samples(size_t(seconds * stretch * float(sampleRate)))});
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
        // Feeding back and subtracting the same half lets all pitches through equally strong and
        // only smears them in time, so the echoes blend.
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
        Samples samples;
        size_t at = 0;
        float dull = 0;
        float& Next() { return samples[at = (at + 1) % samples.size()]; }
    };
    std::vector<Delay> _echoes, _blurs;
};

}  // namespace

float Rise(float share) { return share < 1 ? 0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * share) : 1; }

// Both parts must be equally long, as the left one's size counts for both.
void Mix::Add(const Samples& leftPart, const Samples& rightPart, size_t start, float volume, float pan) {
    if (!loops && left.size() < start + leftPart.size()) {
        left.resize(start + leftPart.size());
        right.resize(left.size());
    }
    // The far side fades while the near one stays full: a pan of 0.5 gives 0.5 left and 1 right.
    const float leftVolume = volume * std::min(1.f, 1 - pan), rightVolume = volume * std::min(1.f, 1 + pan);
    size_t at = loops ? start % left.size() : start;
    for (size_t i = 0; i < leftPart.size(); i++) {
        left[at] += leftPart[i] * leftVolume;
        right[at] += rightPart[i] * rightVolume;
        if (++at == left.size()) at = 0;
    }
}

void Mix::AddRoom(float amount, int sampleRate) {
    constexpr float kLiveliness = 0.78f;
    if (!loops) {
        left.resize(left.size() + size_t(sampleRate));
        right.resize(left.size());
    }
    for (Samples* channel : {&left, &right}) {
        Room room(sampleRate, channel == &left ? 1 : 1.07f);
        // The copy is needed because the channel is overwritten, and a second round must start
        // again from the dry sound.
        const Samples dry = *channel;
        // A loop is played to the room twice: what rings on at its end must already sound at its start.
        for (int round = loops ? 0 : 1; round < 2; round++) {
            for (size_t i = 0; i < dry.size(); i++) (*channel)[i] = dry[i] + amount * room.Step(dry[i], kLiveliness);
        }
    }
}

void Mix::Trim(int sampleRate) {
    if (loops) return;
    float peak = 0;
    for (size_t i = 0; i < left.size(); i++) peak = std::max({peak, std::abs(left[i]), std::abs(right[i])});
    // What reaches a thousandth of the peak stays. In pure silence the peak is 0, nothing lies
    // below it, and the whole length remains.
    size_t end = left.size();
    while (end > 0 && std::max(std::abs(left[end - 1]), std::abs(right[end - 1])) < peak * 0.001f) end--;
    const size_t fade = size_t(sampleRate) / 100;
    end = std::min(left.size(), end + fade);
    for (Samples* channel : {&left, &right}) {
        channel->resize(end);
        // Counted from the back, so the last sample becomes 0.
        for (size_t i = 0; i < std::min(fade, end); i++) (*channel)[end - 1 - i] *= Rise(float(i) / float(fade));
    }
}

Samples Mix::Together() const {
    Samples both(left.size());
    for (size_t i = 0; i < both.size(); i++) both[i] = (left[i] + right[i]) / 2;
    return both;
}

}  // namespace Bake
