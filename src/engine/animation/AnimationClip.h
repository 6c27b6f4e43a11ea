#pragma once

#include <string>
#include <vector>

#include "engine/Marks.h"
#include "engine/graphics/Sprite.h"
#include "engine/math/AnimationCurve.h"

namespace Engine {

/// A picture that is shown from this time on.
struct RECORD AnimationFrame {
    float time = 0;
    Ref<Sprite> sprite;
};

/// A value of an animated property: a number, or a picture.
struct AnimatedValue {
    float number = 0;
    Ref<Sprite> sprite;
};

/// One value that a clip changes over time.
struct RECORD AnimationTrack {
    /// The child that it belongs to, by its path from the animated object; empty for the object itself.
    std::string child;
    /// "x", "y", "z", "angle", "scaleX", "scaleY", "scale" or "active" of the child; else a component's field, such as
    /// "SpriteRenderer.sortingOrder" or "SpriteRenderer.color.a".
    std::string property;
    /// Between its keys a number glides: softly, as long as the keys have no tangents. Whole numbers and switches leap
    /// at the keys.
    AnimationCurve curve;
    /// In place of the curve where the property is a picture: "SpriteRenderer.sprite".
    std::vector<AnimationFrame> frames;

    bool IsStill() const { return curve.keys.size() + frames.size() == 1; }
    AnimatedValue Evaluate(float time, bool leaps) const;
};

/// A moment of a clip at which an operation is called by name, on each component of the animated object that has it.
/// Where it takes a number or a text, it gets the one below.
struct RECORD AnimationMark {
    float time = 0;
    std::string operation;
    int number = 0;
    std::string text;
};

/// A movement of an object and its children: a jump, a wagging tail.
struct RECORD AnimationClip {
    float length = 1;
    bool loops = false;
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationMark> marks;
};

}  // namespace Engine
