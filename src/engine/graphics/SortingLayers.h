#pragma once

#include <cstdint>
#include <string_view>

namespace Engine {

/// The layers that everything seen belongs to, from back to front. Content and saves know them by identifier.
namespace SortingLayers {

inline constexpr int32_t Default = 0;
inline constexpr int32_t Interactive = 756094341;
inline constexpr int32_t Draggable = 1290647105;
inline constexpr int32_t Overlay = 2015384997;

/// Default for a name or identifier that no layer has.
int32_t Find(std::string_view name);
std::string_view GetName(int32_t id);
/// Layer and order in one number: the higher one is in front.
int64_t GetRank(int32_t id, int32_t order);

}  // namespace SortingLayers
}  // namespace Engine
