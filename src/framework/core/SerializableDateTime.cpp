/*
 * Packs a moment into one 64-bit number, with the ticks in the low 62 bits and the kind of clock
 * above them.
 */
#include "framework/core/SerializableDateTime.h"

#include "engine/device/Device.h"

namespace Framework::Utility {
namespace {
constexpr uint64_t kUtc = uint64_t(1) << 62, kLocal = uint64_t(2) << 62;
}

std::optional<DateTime> SerializableDateTime::GetValue() const {
    if (!_binaryRepresentation) return std::nullopt;
    const auto bits = static_cast<uint64_t>(_binaryRepresentation);
    const auto ticks = static_cast<int64_t>(bits & (kUtc - 1));
    // The save holds no offset, so a local moment takes the device's present one.
    return DateTime(ticks, bits & kLocal && Device::Exists() ? Device::Get().GetTime().offsetSeconds : 0);
}

void SerializableDateTime::SetValue(std::optional<DateTime> value) {
    _binaryRepresentation = 0;
    // Either mark is nonzero, so a moment of 0 ticks still differs from none.
    if (value)
        _binaryRepresentation =
            static_cast<int64_t>(static_cast<uint64_t>(value->ticks) | (value->offsetSeconds ? kLocal : kUtc));
}

}  // namespace Framework::Utility
