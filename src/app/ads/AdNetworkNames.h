#pragma once

namespace Framework::AdNetworkNames {

// As the app's settings and those from afar call the networks.
inline constexpr const char* MEDIATION = "mediation";
inline constexpr const char* KIDS_NETWORK = "kids";
inline constexpr const char* KID_SAFE = "kid-safe";

}  // namespace Framework::AdNetworkNames
