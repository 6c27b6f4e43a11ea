#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Something in a room that comes with bad weather and goes after it: puddles, snow on a roof. A
/// `WeatherRoomElementSaver` tells it when, and how far it has come.
class WeatherRoomElementBase : public Behaviour {
public:
    /// Not in the order of the weather itself. The numbers are stored.
    enum class WeatherElementType { Snow = 0, Rain = 1 };

    /// Seconds from nothing to all, and back.
    void Setup(float growTime, float shrinkTime) {
        _growTime = growTime;
        _shrinkTime = shrinkTime;
    }
    /// Goes on growing from this share; at the first start it is shown at once as far as it had come.
    virtual void GrowElements(WeatherElementType type, float progressPercent, bool firstStart) = 0;
    virtual void ShrinkElements(WeatherElementType type, float progressPercent, bool firstStart) = 0;

protected:
    float CalculateRemainingTime(float progress, bool forGrow) const {
        return forGrow ? (1 - progress) * _growTime : progress * _shrinkTime;
    }

private:
    float _growTime = 0, _shrinkTime = 0;
};

}  // namespace Framework::Custom
