/*
 * Supplies the parts that the event tests wire together. DoorBell, the jars and Dinner hold
 * events, and PartyLamp is the usual target: it notes many of its calls in a list and keeps other
 * values in fields for the test to read. PartyFinder is a source that is asked for an object when
 * a call is made. Tests reach the operations marked WIRED by name.
 */
#pragma once

#include <optional>

#include "framework/core/RComponent.h"
#include "framework/core/SerializableType.h"
#include "framework/events/FrameworkEvent.h"

// Things that the tests wire to each other.

namespace Tests::Wiring {

using namespace Framework;

// Position and value differ: Bright stands third but is 20, and zero is Cosy, not the first name.
// Tests count on an unset value being Cosy and on 7 having no name.
enum class Mood { Calm = 10, Cosy = 0, Bright = 20 };

/// Remembers what was asked of it.
class PartyLamp : public Behaviour {
public:
    UNSAVED std::vector<std::string> calls;
    UNSAVED Color color;
    UNSAVED Mood mood = Mood::Calm;
    UNSAVED Ref<Object> shownAt;
    UNSAVED const Type* type = nullptr;

    WIRED void Toggle() { calls.push_back("toggle"); }
    // The answer differs from the argument, so 3 in and 6 out shows that a real return value came
    // back.
    WIRED int Blink(int times) {
        calls.push_back("blink " + std::to_string(times));
        return times * 2;
    }
    WIRED void Dim(int percent) { calls.push_back("dim int " + std::to_string(percent)); }
    // to_string makes "0.500000" of 0.5, and the first four characters leave "0.50".
    WIRED void Dim(float share) { calls.push_back("dim float " + std::to_string(share).substr(0, 4)); }
    WIRED void SetColor(Color newColor) { color = newColor; }
    WIRED void SetMood(Mood newMood) { mood = newMood; }
    WIRED void SetPlace(Vector2 place, std::string label) {
        calls.push_back(label + " " + std::to_string(int(place.x)) + " " + std::to_string(int(place.y)));
    }
    WIRED void SetType(const Type* newType) { type = newType; }
    WIRED void ShineOn(int strength, Component* target) {
        calls.push_back("shine " + std::to_string(strength));
        shownAt = target;
    }
    // Leaves no entry in calls; shownAt is its only trace.
    WIRED void Watch(Object* target) { shownAt = target; }
    WIRED bool IsOn() { return Answer(true); }
    WIRED bool IsBroken() { return Answer(false); }
    WIRED void Break() { throw std::runtime_error("crack"); }
    // Not marked WIRED: a call to it by name has to be refused, and "stolen" would give it away.
    void Steal() { calls.push_back("stolen"); }

private:
    // Notes the question before answering, so calls show how far a check went through its
    // listeners.
    bool Answer(bool answer) {
        calls.push_back(answer ? "yes" : "no");
        return answer;
    }
};

/// Adds up numbers, and does nothing else: for measuring what a call costs.
class Tally : public Component {
public:
    UNSAVED int64_t sum = 0;

    WIRED void Count() { ++sum; }
    WIRED void Add(int a) { sum += a; }
    // The numbers are added as int before they reach the 64-bit sum, so together they have to fit
    // an int. An object adds one: 1, 2, 3 and an object make 7.
    WIRED void AddAll(int a, int b, int c, Object* from) { sum += a + b + c + (from != nullptr); }
};

/// Finds whatever the test tells it.
class PartyFinder : public DynamicEventParameter {
public:
    SerializableType kind;
    UNSAVED Ref<Object> found;
    UNSAVED const Type* type = &TypeOf<Transform>();
    UNSAVED int asked = 0;

    Object* GetObject() override {
        ++asked;
        return found.Get();
    }
    // A kind set in content goes before the type set in code.
    const Type* GetObjectType() override { return kind.GetSerializedType() ? kind.GetSerializedType() : type; }
    WIRED void Forget() { found = nullptr; }
};

/// Everything that can happen to a bell.
class DoorBell : public Behaviour {
public:
    FrameworkEvent OnRing;
    FrameworkEventTransform OnTouched;
    FrameworkBoolEvent MayRing;
    FrameworkEventListener fallback;

    Event<DoorBell*, int, std::string> Rung;
    Event<int> Counted;
    Event<DoorBell*, int, int, int, int, int> Crowded;
};

/// A jar of any kind of thing.
template <class T>
class JarOf : public Behaviour {
public:
    std::vector<T> content;
    FrameworkListeners<T> taken;

    WIRED void Put(T thing) { content.push_back(thing); }
    WIRED void Put(const T& thing, int times) { content.insert(content.end(), times, thing); }
    // Nothing leaves the jar: the place moves on and starts again at the end, so 7, 8, 8 gives 7
    // once more on the fourth call. The jar must not be empty, as the remainder by zero is
    // undefined.
    WIRED void Take() { taken.Invoke(content[_next++ % content.size()]); }

private:
    // Saved with the jar, so a loaded one goes on where it stopped.
    SAVED int _next = 0;
};
class NumberJar : public JarOf<int> {};
class ThingJar : public JarOf<Ref<Transform>> {
public:
    WIRED int Count() const { return int(content.size()); }
    WIRED void Put() {}  // hides the others, but not from scenes
};

struct RECORD Course {
    std::string name;
    FrameworkEvent served;
    Event<std::string> onServed;

    // Wired calls come first; if one of them throws, onServed is not reached.
    void Serve() {
        served.Invoke();
        onServed(name);
    }
};

class Dinner : public Behaviour {
public:
    Course soup;
    std::vector<Course> courses;
    std::optional<Course> dessert;
    std::vector<std::optional<Course>> extras;
};

/// Knows where it came from.
class Traveller : public Behaviour {
public:
    RComponent origin, other;
};

}  // namespace Tests::Wiring
