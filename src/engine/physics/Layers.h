#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

#include "engine/Marks.h"

namespace Engine {

/// The layers of scene objects by number. They decide what bumps into what and what a query finds.
namespace Layers {
inline constexpr int Default = 0;
inline constexpr int TransparentFx = 1;
inline constexpr int IgnoreRaycast = 2;  // queries leave it out unless they ask for it
inline constexpr int Water = 3;
inline constexpr int UI = 4;
inline constexpr int Floor = 8;
inline constexpr int FloorCharacter = 9;  // carries characters alone
inline constexpr int NonFloor = 10;
inline constexpr int IgnoreBounds = 11;
inline constexpr int Zone = 12;
inline constexpr int CharacterInteractive = 13;
inline constexpr int ObjectInteractive = 14;
inline constexpr int BigObjectInteractive = 15;
inline constexpr int ObjectWithSelf = 16;  // things that bump into their own kind

/// -1 where no layer has that name.
int Find(std::string_view name);
/// Empty for a layer without a name.
std::string_view GetName(int layer);
}  // namespace Layers

/// A set of layers, one bit each.
struct RECORD LayerMask {
    int32_t bits = 0;

    constexpr LayerMask() = default;
    constexpr LayerMask(int32_t bits) : bits(bits) {}
    static constexpr LayerMask Of(int layer) { return static_cast<int32_t>(1u << (layer & 31)); }
    static constexpr LayerMask All() { return -1; }
    /// What queries look at when they are not told.
    static constexpr LayerMask Usual() { return ~Of(Layers::IgnoreRaycast).bits; }
    /// Unknown names are left out.
    static LayerMask OfNames(std::initializer_list<std::string_view> names);

    constexpr bool Has(int layer) const { return (bits & Of(layer).bits) != 0; }
    constexpr bool operator==(const LayerMask&) const = default;
};

}  // namespace Engine
