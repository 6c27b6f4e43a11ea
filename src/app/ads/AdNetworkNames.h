#pragma once

namespace Framework::AdNetworkNames {

// As the app's settings and those from afar call the networks.
inline constexpr const char* MEDIATION = "mediation";
inline constexpr const char* KIDS_NETWORK = "kids";
inline constexpr const char* KID_SAFE = "kid-safe";
/// There is none behind it: for tests and samples.
inline constexpr const char* MOCK = "mock";

}  // namespace Framework::AdNetworkNames
