#include "app/ads/AdSystemUtils.h"

#include <cmath>

#include "engine/device/Device.h"
#include "engine/graphics/Screen.h"
#include "framework/core/Debug.h"

namespace Framework {

float AdSystemUtils::GetDPI() {
    const Vector2 density = Device::Get().GetDensity();
    const float mean = (density.x + density.y) / 2;
    if (mean > 0) return mean;
    Debug::LogWarning("The device's density could not be read: the screen's own is used instead");
    return Screen::Get().dotsPerInch;
}

int AdSystemUtils::GetPixelsHeight(int size) {
    return static_cast<int>(std::nearbyint(GetDPI() * static_cast<float>(size) / 160));
}

}  // namespace Framework
