#pragma once

#include <cstdint>
#include <string>

#include "engine/Marks.h"

namespace Framework::Custom {

// What the store knows, as it writes it.

struct RECORD AgeSignalsSuccessData {
    /// Whether parents watch over the child's apps, and what they say to this one.
    std::string userStatus;
    int32_t userStatusCode = -1;
    int32_t ageLower = -1, ageUpper = -1;
    std::string installId;
    int64_t mostRecentApprovalDateMs = 0;
};

struct RECORD AgeSignalsErrorData {
    int32_t errorCode = 0;
    std::string message;
};

}  // namespace Framework::Custom
