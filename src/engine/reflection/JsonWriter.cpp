/*
 * Writes a value as compact JSON by following the description of its type. WriteValue chooses by
 * kind and comes back to itself for members, list elements and the content of optionals, while
 * everything is appended to one string that Write moves out at the end. PartsOf names the numbers
 * inside vectors, rectangles and colours; the reader uses the same table, so both sides agree on
 * names and order.
 */
#include <charconv>
#include <cmath>

#include "engine/core/Object.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/JsonParts.h"

namespace Engine::Json {

// The names stand in the order in which the numbers lie in memory. The spans point into the static
// arrays and so stay valid after the return. Other kinds get no names, which the reader takes as a
// sign that an object does not fit.
Parts PartsOf(TypeKind kind) {
    static constexpr std::string_view kCoordinates[] = {"x", "y", "z", "w"};
    static constexpr std::string_view kChannels[] = {"r", "g", "b", "a"};
    static constexpr std::string_view kRectangle[] = {"x", "y", "width", "height"};
    const std::span coordinates(kCoordinates);
    switch (kind) {
        case TypeKind::Vector2:
            return {coordinates.first(2), &TypeOf<float>()};
        case TypeKind::Vector2Int:
            return {coordinates.first(2), &TypeOf<int32_t>()};
        case TypeKind::Vector3:
            return {coordinates.first(3), &TypeOf<float>()};
        case TypeKind::Vector3Int:
            return {coordinates.first(3), &TypeOf<int32_t>()};
        case TypeKind::Vector4:
        case TypeKind::Quaternion:
            return {coordinates, &TypeOf<float>()};
        case TypeKind::Rect:
            return {kRectangle, &TypeOf<float>()};
        case TypeKind::RectInt:
            return {kRectangle, &TypeOf<int32_t>()};
        case TypeKind::Color:
            return {kChannels, &TypeOf<float>()};
        case TypeKind::Color32:
            return {kChannels, &TypeOf<uint8_t>()};
        default:
            return {};
    }
}

namespace {

/// Length of the UTF-8 character at the start of the text, or 0 where there is none.
size_t CharacterLength(std::string_view text) {
    // Behind the end it gives 0, which is no following byte, so a character that is cut off yields
    // 0 and nothing is read out of bounds.
    const auto byte = [&](size_t i) { return i < text.size() ? static_cast<uint8_t>(text[i]) : 0; };
    const auto follows = [&](size_t i) { return (byte(i) & 0xC0) == 0x80; };
    const uint8_t first = byte(0), second = byte(1);
    if (first < 0x80) return 1;
    // C0 and C1 are left out: they could only begin a longer spelling of a character that fits
    // into one byte.
    if (first >= 0xC2 && first < 0xE0 && follows(1)) return 2;
    // After E0, a second byte below A0 would spell a character that fits into two bytes. ED with
    // A0 or more is half of a UTF-16 pair, which UTF-8 forbids.
    const bool isShortest = first != 0xE0 || second >= 0xA0, isSurrogate = first == 0xED && second >= 0xA0;
    if (first >= 0xE0 && first < 0xF0 && follows(1) && follows(2) && isShortest && !isSurrogate) return 3;
    // The same for four bytes: F0 needs at least 90, and F4 followed by 90 or more lies beyond
    // U+10FFFF, the last character.
    const bool isInRange = (first != 0xF0 || second >= 0x90) && (first != 0xF4 || second < 0x90);
    if (first >= 0xF0 && first < 0xF5 && follows(1) && follows(2) && follows(3) && isInRange) return 4;
    return 0;
}

class Writer {
public:
    std::string text;

    // The value is not const because beforeSerialize may change a record while it is being
    // written.
    void WriteValue(const Type& type, void* value) {
        switch (type.kind) {
            case TypeKind::Boolean:
                text += As<bool>(value) ? "true" : "false";
                break;
            case TypeKind::Byte:
                return WriteNumber(int(As<uint8_t>(value)));
            case TypeKind::SByte:
                return WriteNumber(int(As<int8_t>(value)));
            // A character is written as its number, not as text.
            case TypeKind::Char:
            case TypeKind::UInt16:
                return WriteNumber(As<uint16_t>(value));
            case TypeKind::Int16:
                return WriteNumber(As<int16_t>(value));
            case TypeKind::Int32:
                return WriteNumber(As<int32_t>(value));
            case TypeKind::UInt32:
                return WriteNumber(As<uint32_t>(value));
            case TypeKind::Int64:
                return WriteNumber(As<int64_t>(value));
            case TypeKind::UInt64:
                return WriteNumber(As<uint64_t>(value));
            case TypeKind::Single:
                return WriteFraction(As<float>(value));
            case TypeKind::Double:
                return WriteFraction(As<double>(value));
            case TypeKind::Enumeration:
                return WriteEnumerator(type, value);
            case TypeKind::String:
                return WriteText(As<std::string>(value));
            case TypeKind::Type: {
                const Type* named = As<const Type*>(value);
                return WriteText(named ? named->fullName : "");
            }
            // No target gives an empty text, which the reader turns back into an empty reference.
            case TypeKind::Reference: {
                const Object* target = type.target(value);
                return WriteText(target ? target->GetName() : "");
            }
            case TypeKind::Record:
                return WriteRecord(type, value);
            case TypeKind::List:
                return WriteList(type, value);
            case TypeKind::Optional:
                if (type.count(value)) return WriteValue(*type.element, type.at(value, 0));
                text += "null";
                break;
            default:
                return WriteParts(PartsOf(type.kind), static_cast<char*>(value));
        }
    }

private:
    // Nothing is checked here: the caller's case for the kind has to match T.
    template <class T>
    static T& As(void* value) {
        return *static_cast<T*>(value);
    }

    template <class Number>
    void WriteNumber(Number number) {
        // Long enough for any number: an int64_t takes up to 20 characters, the shortest form of a
        // double up to 24. The decimal point does not depend on the locale.
        char digits[32];
        text.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
    }
    /// The shortest form that reads back as the same number. JSON has no infinity: it reads as a missing member.
    template <class Number>
    void WriteFraction(Number number) {
        if (std::isfinite(number))
            WriteNumber(number);
        else
            text += "null";
    }
    void WriteEnumerator(const Type& type, const void* value) {
        // Small enumerations are stored in fewer bytes; the named values tell whether they have a sign.
        int64_t number = 0;
        std::memcpy(&number, value, type.size);
        const bool hasSign = std::any_of(type.enumerators.begin(), type.enumerators.end(),
                                         [](const Enumerator& enumerator) { return enumerator.value < 0; });
        // Moves the sign bit to the top and back down, which fills the upper bytes with it. One
        // byte FF is read as 255; with unused = 56 it becomes -1 if some named value is negative,
        // and stays 255 otherwise. Four bytes always count as signed.
        const int unused = 64 - 8 * static_cast<int>(type.size);
        if (hasSign || type.size == 4) number = static_cast<int64_t>(static_cast<uint64_t>(number) << unused) >> unused;
        WriteNumber(number);
    }

    void WriteText(std::string_view from) {
        text += '"';
        size_t done = 0;  // what needs no change goes over in one piece
        for (size_t i = 0; i < from.size();) {
            const auto c = static_cast<uint8_t>(from[i]);
            if (c >= 0x20 && c < 0x80 && c != '"' && c != '\\') {
                ++i;
                continue;
            }
            // What arrives here below 0x80 needs an escape, though CharacterLength would call it a
            // whole character.
            const size_t length = c < 0x80 ? 0 : CharacterLength(from.substr(i));
            if (length) {
                i += length;
                continue;
            }
            // Brings over the untouched run, then replaces a single byte, so that reading resumes
            // right behind a broken one. For a, line feed, b: at i = 1 the "a" goes over, the
            // escape follows, done becomes 2, and the "b" is added after the loop.
            text.append(from, done, i - done);
            WriteEscaped(c);
            done = ++i;
        }
        text.append(from, done);
        text += '"';
    }
    void WriteEscaped(uint8_t c) {
        // Pairs: the character itself, then the letter that stands for it behind the backslash.
        static constexpr std::string_view kShort = "\"\"\\\\\bb\ff\nn\rr\tt";
        // A broken character would make the whole file unreadable.
        if (c >= 0x80) {
            text += "\xEF\xBF\xBD";
            return;
        }
        for (size_t i = 0; i < kShort.size(); i += 2)
            if (kShort[i] == static_cast<char>(c)) {
                text += {'\\', kShort[i + 1]};
                return;
            }
        text += {'\\', 'u', '0', '0', "01"[c >> 4], "0123456789ABCDEF"[c & 15]};
    }

    void WriteRecord(const Type& type, void* record) {
        // Has to come before the fields are written, as it may still change them.
        if (type.beforeSerialize) type.beforeSerialize(record);
        text += '{';
        const size_t start = text.size();
        WriteFields(type, record, start);
        text += '}';
    }
    /// What a record inherits stands first.
    void WriteFields(const Type& type, void* record, size_t start) {
        if (type.base) WriteFields(*type.base, record, start);
        for (const Field& field : type.fields) {
            if (!(field.use & Field::Saved) || field.IsProperty()) continue;
            // The start is the same for all bases, so a comma is set exactly when some field,
            // inherited or not, already stands there. Fields that are skipped leave no stray
            // comma.
            if (text.size() != start) text += ',';
            text += '"';
            text += field.name;
            text += "\":";
            WriteValue(*field.type, field.At(record));
        }
    }
    void WriteList(const Type& type, void* list) {
        text += '[';
        const size_t count = type.count(list);
        for (size_t i = 0; i < count; ++i) {
            if (i) text += ',';
            WriteValue(*type.element, type.at(list, i));
        }
        text += ']';
    }
    // Steps from number to number by their size, which needs them to lie without gaps. A Vector2
    // of 1 and 2 gives {"x":1,"y":2}. Without names the result is {} and the type, then null, is
    // not touched.
    void WriteParts(const Parts& parts, char* place) {
        text += '{';
        for (const std::string_view& name : parts.names) {
            if (&name != parts.names.data()) text += ',';
            ((text += '"') += name) += "\":";
            WriteValue(*parts.type, place);
            place += parts.type->size;
        }
        text += '}';
    }
};

}  // namespace

std::string Write(const Type& type, void* value) {
    Type::BuildTables();
    Writer writer;
    writer.WriteValue(type, value);
    // The text is a member, not a local variable, so without the move it would be copied.
    return std::move(writer.text);
}

}  // namespace Engine::Json
