#pragma once

namespace Framework::AdSystemUtils {

/// Pixels per inch; 160 where a point, in which networks measure, is one pixel.
float GetDPI();
/// The height of so many points.
int GetPixelsHeight(int size);

}  // namespace Framework::AdSystemUtils
