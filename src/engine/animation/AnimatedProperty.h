#pragma once

#include <string_view>

#include "engine/core/GameObject.h"

namespace Engine {

/// A number somewhere on an object that clips can change: a coordinate, a switch, a part of a colour.
class AnimatedProperty {
public:
    AnimatedProperty() = default;
    /// The property of that name, as `AnimationTrack` describes them. Logs where there is none.
    AnimatedProperty(GameObject& object, std::string_view name);

    /// Whether it takes whole numbers only.
    bool Leaps() const { return _leaps; }
    float Read() const;
    /// Does nothing when the object is gone.
    void Write(float value) const;

private:
    enum class Place { None, X, Y, Z, Angle, ScaleX, ScaleY, Scale, Active, Field };

    bool FindField(GameObject& object, std::string_view name);

    Ref<Object> _owner;
    Place _place = Place::None;
    const Field* _field = nullptr;
    int _part = 0;  // of a vector or colour
    bool _leaps = false;
};

}  // namespace Engine
