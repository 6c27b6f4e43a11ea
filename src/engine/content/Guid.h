#pragma once

#include <cstdint>
#include <string_view>

#include "engine/Marks.h"
#include "engine/core/GameObject.h"

namespace Engine {

/// An identity that holds across scenes, saves and visits. Content writes it as any text that nothing else uses, such
/// as "kitchen lamp", or as 32 hexadecimal digits.
struct RECORD Guid {
    int64_t high = 0, low = 0;

    static Guid Of(std::string_view text);
    static Guid Random();
    bool Parse(std::string_view text);
    bool IsEmpty() const { return high == 0 && low == 0; }
    bool operator==(const Guid&) const = default;
};

/// A reference to an object that may stand in another scene. It is looked up anew at each use, so it finds the object
/// again after its scene was left and loaded once more.
struct RECORD GuidReference {
    Guid guid;

    /// None while no loaded scene has it.
    GameObject* GetGameObject() const;
    bool Parse(std::string_view text) { return guid.Parse(text); }
};

}  // namespace Engine
