#pragma once

#include <optional>

#include "engine/Marks.h"
#include "engine/device/DateTime.h"
#include "framework/Namespaces.h"

namespace Framework::Utility {

/// A moment that is saved with its owner, or none. One from a local clock is read back as the local time of wherever
/// the device is by then.
struct RECORD SerializableDateTime {
    SerializableDateTime() = default;
    explicit SerializableDateTime(DateTime value) { SetValue(value); }

    std::optional<DateTime> GetValue() const;
    void SetValue(std::optional<DateTime> value);

private:
    /// The moment's steps since year 1; the two highest bits tell where the clock was.
    SAVED int64_t _binaryRepresentation = 0;
};

}  // namespace Framework::Utility
