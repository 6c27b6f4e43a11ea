#include "engine/graphics/PictureSize.h"

#include <limits>

namespace Engine {
namespace {

/// Big numbers come first in both formats. 0 beyond the end.
uint32_t ReadBigEndian(std::span<const uint8_t> file, size_t at, int bytes) {
    uint32_t number = 0;
    for (int i = 0; i < bytes; ++i) number = number << 8 | (at + i < file.size() ? file[at + i] : 0);
    return number;
}

int ToSide(uint32_t number) { return static_cast<int>(std::min<uint32_t>(number, std::numeric_limits<int>::max())); }

/// The segment that begins a JPEG picture's data has one of these marks; others among them stand for tables.
bool IsFrameMark(uint32_t mark) { return mark >= 0xC0 && mark <= 0xCF && mark != 0xC4 && mark != 0xC8 && mark != 0xCC; }
/// These stand alone, and nowhere before the picture's data.
bool IsMarkWithoutLength(uint32_t mark) { return mark <= 0x01 || (mark >= 0xD0 && mark <= 0xD9); }

}  // namespace

std::optional<Vector2Int> ReadPictureSize(std::span<const uint8_t> file) {
    if (ReadBigEndian(file, 0, 4) == 0x89504E47 && file.size() >= 24)
        return Vector2Int{ToSide(ReadBigEndian(file, 16, 4)), ToSide(ReadBigEndian(file, 20, 4))};
    if (ReadBigEndian(file, 0, 2) != 0xFFD8) return std::nullopt;
    for (size_t at = 2; at + 9 <= file.size();) {
        if (file[at] != 0xFF) return std::nullopt;
        const uint32_t mark = file[at + 1];
        if (IsFrameMark(mark)) {
            return Vector2Int{ToSide(ReadBigEndian(file, at + 7, 2)), ToSide(ReadBigEndian(file, at + 5, 2))};
        }
        if (IsMarkWithoutLength(mark)) return std::nullopt;
        // Marks may be filled up with more of the first byte; all others here have a length.
        at += mark == 0xFF ? 1 : 2 + std::max(ReadBigEndian(file, at + 2, 2), 2u);
    }
    return std::nullopt;
}

}  // namespace Engine
