#pragma once

namespace Framework::Custom {

/// A bus stop: a bus that somebody has called stops there.
class IStreetBusMap {
public:
    virtual ~IStreetBusMap() = default;
    /// Where the bus stands then, in the world.
    virtual float GetXPosition() const = 0;
};

}  // namespace Framework::Custom
