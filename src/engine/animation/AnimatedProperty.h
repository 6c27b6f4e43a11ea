#pragma once

#include <string_view>

#include "engine/animation/AnimationClip.h"
#include "engine/core/GameObject.h"

namespace Engine {

/// Something on an object that clips can change: a coordinate, a switch, a part of a colour, a picture.
class AnimatedProperty {
public:
    AnimatedProperty() = default;
    /// The property of that name, as `AnimationTrack` describes them. Logs where there is none.
    AnimatedProperty(GameObject& object, std::string_view name);

    /// Whether it takes whole numbers only.
    bool Leaps() const { return _leaps; }
    AnimatedValue Read() const;
    /// On the way from one of its numbers to another, where it has any between them. Angles take the shorter way.
    float Mix(float from, float to, float share) const;
    /// Does nothing when the object is gone.
    void Write(const AnimatedValue& value) const;

private:
    enum class Place { X, Y, Z, Angle, ScaleX, ScaleY, Scale, Active, Field, Sprite };

    float ReadNumber(Object& owner) const;
    void WriteNumber(Object& owner, float value) const;
    bool FindField(GameObject& object, std::string_view name);

    Ref<Object> _owner;
    Place _place = Place::X;
    const Field* _field = nullptr;
    int _part = 0;  // of a vector or colour
    bool _leaps = false;
};

}  // namespace Engine
