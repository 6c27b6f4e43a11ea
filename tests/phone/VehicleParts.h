#pragma once

#include "engine/core/Component.h"
#include "phone/vehicles/IStreetBusMap.h"

/// The sign of a bus stop, far from where the child looks.
class BusStopSign : public Behaviour, public Framework::Custom::IStreetBusMap {
public:
    float GetXPosition() const override { return GetTransform().GetPosition().x; }
};
