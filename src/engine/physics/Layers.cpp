/*
 * Maps layer numbers to names and back through one fixed table, and builds masks from names.
 */
#include "engine/physics/Layers.h"

#include <algorithm>
#include <array>

namespace Engine {
namespace {

// A name's position is its layer number, so the order has to agree with the constants in the
// header: "L_FLOOR" stands at 8, as Layers::Floor does. Slots past the last name stay empty.
constexpr std::array<std::string_view, 32> kNames = {"Default",
                                                     "Transparent_Fx",
                                                     "Ignore Raycast",
                                                     "Water",
                                                     "UI",
                                                     "",
                                                     "",
                                                     "",
                                                     "L_FLOOR",
                                                     "L_FLOOR_CHARACTER",
                                                     "L_NON_FLOOR",
                                                     "L_IGNOREBOUNDS",
                                                     "L_ZONE",
                                                     "L_CHARACTER_INTERACTIVE",
                                                     "L_OBJECT_INTERACTIVE",
                                                     "L_BIG_OBJECT_INTERACTIVE",
                                                     "L_OBJECT_WITH_SELF"};

}  // namespace

int Layers::Find(std::string_view name) {
    const auto found = std::find(kNames.begin(), kNames.end(), name);
    // Without the check for an empty name, one would match the first slot that has no name.
    return name.empty() || found == kNames.end() ? -1 : static_cast<int>(found - kNames.begin());
}

std::string_view Layers::GetName(int layer) { return layer >= 0 && layer < 32 ? kNames[layer] : ""; }

LayerMask LayerMask::OfNames(std::initializer_list<std::string_view> names) {
    LayerMask mask;
    // Unknown names have to be skipped: Of keeps only the low five bits, so -1 would turn into
    // layer 31. "Water" and "UI" give 8 | 16 = 24.
    for (const std::string_view name : names)
        if (const int layer = Layers::Find(name); layer >= 0) mask.bits |= Of(layer).bits;
    return mask;
}

}  // namespace Engine
