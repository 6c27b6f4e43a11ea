#pragma once

#include <cstdint>

/// How many times the program has asked for memory so far.
int64_t CountAllocations();
