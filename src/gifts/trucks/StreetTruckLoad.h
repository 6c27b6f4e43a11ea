#pragma once

#include <string>

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

class StreetTruckBox;

/// What is in a parcel: looks that a sibling app gives away, looks or things that the child has bought. Stored.
enum class LoadType { Gifts = 0, Bought = 1, Unlocked = 2 };

/// A parcel that a kind of truck can bring.
struct RECORD StreetTruckLoad {
    LoadType type = LoadType::Gifts;
    /// The app that gives or sells what is in it. One without an app is left out.
    std::string gameId;
    /// A template. On a truck in the street, the parcel itself.
    Ref<StreetTruckBox> box;
};

}  // namespace Framework::Custom
