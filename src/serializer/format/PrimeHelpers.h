#pragma once

#include <cstdint>

namespace FastSerializer::PrimeHelpers {

/// The largest size that `ExpandPrime` gives.
inline constexpr int32_t MaxPrimeArrayLength = 0x7FEFFFFD;

bool IsPrime(int32_t candidate);
/// The first prime of a coarse table that is at least `min`; beyond the table, the next prime.
int32_t GetPrime(int32_t min);
/// A prime of at least twice the size.
int32_t ExpandPrime(int32_t oldSize);

}  // namespace FastSerializer::PrimeHelpers
