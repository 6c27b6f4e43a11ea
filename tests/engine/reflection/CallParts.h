#pragma once

#include "engine/core/TestParts.h"

namespace Tests {

/// Notes which of its operations was called.
class Bell : public Behaviour, public INoisy {
public:
    std::string last;
    std::vector<int> rings;
    Heat heat = Heat::Hot;
    Ref<ToyStove> target;
    Ref<Bell> friendBell;
    DESIGNED float GetVolume() const { return _volume; }
    void SetVolume(float volume) { _volume = volume; }
    std::string GetNoise() const override { return "ding"; }
    Event<> OnRung;
    Event<Object*, int> OnRungTimes;

    WIRED void Ring() { last = "plain"; }
    WIRED void Ring(int) { last = "int"; }
    WIRED void Ring(float) { last = "float"; }
    WIRED void Ring(Component*) { last = "component"; }
    WIRED void Ring(Behaviour*) { last = "behaviour"; }
    WIRED void Ring(const std::string& text) { last = text; }
    WIRED void Meet(Behaviour*, Component*) { last = "first"; }
    WIRED void Meet(Component*, Behaviour*) { last = "second"; }
    WIRED float Half(float value) { return value / 2; }
    WIRED void Warm(Heat to) { heat = to; }
    WIRED void Hush(bool) { last = "hushed"; }
    WIRED static int CountBells() { return 7; }
    void Steal() { last = "stolen"; }

private:
    WIRED void Secret() { last = "secret"; }
    float _volume = 0.5f;
};

class BigBell : public Bell {
public:
    WIRED void Ring(int) { last = "big int"; }
};

}  // namespace Tests
