#pragma once

namespace Engine {

/// A bool that can stand in a stored list: `std::vector<Flag>`. The standard's list of bool has no places that could
/// be pointed at.
struct Flag {
    bool value = false;

    constexpr Flag() = default;
    constexpr Flag(bool value) : value(value) {}
    constexpr operator bool() const { return value; }
};

}  // namespace Engine
