/*
 * Writes parsed JSON values into memory that a Type describes. ReadFields finds the field for each
 * member, ReadField hands ReadValue its address or a temporary, and ReadValue switches on the
 * type's kind, coming back to itself for what stands inside records, lists and optionals. The
 * readers for numbers, parts and colours only answer whether a value fits, and ReadValue reports
 * for them; references, records and lists report for themselves.
 */
#include "engine/content/FieldReader.h"

#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Text.h"
#include "engine/math/Color.h"
#include "engine/math/Numbers.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Rect.h"
#include "engine/reflection/Temporary.h"

namespace Engine {
namespace {

// Refuses what T can't hold and then leaves the value alone: for uint8_t, 0 to 255 pass, while -1
// fails the first check and 256 the second.
template <class T>
bool SetInteger(const JsonNode& node, void* value) {
    if (node.kind != JsonNode::Integer || node.integer < static_cast<int64_t>(std::numeric_limits<T>::min()))
        return false;
    // Eight-byte types skip this check. The largest uint64_t would become -1 as an int64_t, and
    // every number from 0 up would be refused.
    if (sizeof(T) < 8 && node.integer > static_cast<int64_t>(std::numeric_limits<T>::max())) return false;
    *static_cast<T*>(value) = static_cast<T>(node.integer);
    return true;
}

// The words complete the sentence "This has to be ...". Kinds of whole numbers share the default.
const char* Describe(TypeKind kind) {
    switch (kind) {
        case TypeKind::Boolean:
            return "true or false";
        case TypeKind::String:
            return "a text";
        case TypeKind::Vector2:
        case TypeKind::Vector2Int:
            return "[x, y]";
        case TypeKind::Vector3:
        case TypeKind::Vector3Int:
            return "[x, y] or [x, y, z]";
        case TypeKind::Vector4:
            return "[x, y, z, w]";
        case TypeKind::Quaternion:
            return "an angle or [x, y, z] in degrees";
        case TypeKind::Rect:
        case TypeKind::RectInt:
            return "[x, y, width, height]";
        case TypeKind::Color:
        case TypeKind::Color32:
            return "a colour like \"#FF7F6B\"";
        case TypeKind::Type:
            return "the name of a class";
        case TypeKind::Reference:
            return "the name of an object or asset";
        case TypeKind::Record:
            return "{fields}";
        case TypeKind::List:
            return "a list";
        case TypeKind::Single:
        case TypeKind::Double:
            return "a number";
        default:
            return "a whole number that fits";
    }
}

}  // namespace

void FieldReader::Report(const JsonNode& node, const std::string& problem) const {
    const std::string path = node.GetPath();
    // The scene is named only when the mistake stands in another file; for the scene's own file
    // the message would name it twice.
    const bool isOnTheWay = !scene.empty() && scene != _file;
    Log::Error("content/" + _file + (isOnTheWay ? ", which content/" + scene + " needs" : "") +
               (path.empty() ? "" : ": " + path) + ": " + problem);
}

void FieldReader::ReadFields(const JsonNode& node, const Type& type, void* owner, std::string_view except) {
    for (const JsonNode& member : node) {
        if (!except.empty() && member.key == except) continue;
        const Field* field = type.FindField(member.key);
        // A field with neither flag is reported like an unknown one, so a file can't set it.
        if (field && field->use & (Field::Designed | Field::Saved))
            ReadField(member, *field, owner);
        else
            Report(member, "A " + type.name + " has no field of that name");
    }
}

bool FieldReader::ReadField(const JsonNode& node, const Field& field, void* owner) {
    bool fits;
    if (field.IsProperty()) {
        // A property is reached through read and write, so its present value goes into a
        // temporary, is changed there and written back. Starting from the present value matters
        // for records: fields that the file leaves out keep what they had. A value that doesn't
        // fit is not written.
        const Temporary value(*field.type);
        field.read(owner, value.Get());
        fits = ReadValue(node, *field.type, value.Get());
        if (fits) field.write(owner, value.Get());
    } else {
        fits = ReadValue(node, *field.type, field.At(owner));
    }
    return fits;
}

bool FieldReader::ReadValue(const JsonNode& node, const Type& type, void* value) {
    // The zeros serve [x, y] given for a Vector3: only two parts are set, and z is 0. As the
    // numbers land here first, a list that fails at its last item, such as [1, 2, true], has
    // changed nothing in the target.
    float parts[4] = {};
    bool fits = false;
    switch (type.kind) {
        case TypeKind::Boolean:
            fits = node.kind == JsonNode::Boolean;
            if (fits) *static_cast<bool*>(value) = node.integer;
            break;
        case TypeKind::String:
            fits = node.kind == JsonNode::Text;
            if (fits) *static_cast<std::string*>(value) = node.text;
            break;
        case TypeKind::Vector2:
            fits = ReadParts(node, 2, 2, parts);
            if (fits) *static_cast<Vector2*>(value) = {parts[0], parts[1]};
            break;
        case TypeKind::Vector2Int:
            fits = ReadParts(node, 2, 2, parts);
            // The casts cut fractions off towards zero: [2.9, -2.9] becomes 2 and -2.
            if (fits) *static_cast<Vector2Int*>(value) = {int(parts[0]), int(parts[1])};
            break;
        case TypeKind::Vector3:
            fits = ReadParts(node, 2, 3, parts);
            if (fits) *static_cast<Vector3*>(value) = {parts[0], parts[1], parts[2]};
            break;
        case TypeKind::Vector3Int:
            fits = ReadParts(node, 2, 3, parts);
            if (fits) *static_cast<Vector3Int*>(value) = {int(parts[0]), int(parts[1]), int(parts[2])};
            break;
        case TypeKind::Vector4:
            fits = ReadParts(node, 4, 4, parts);
            if (fits) *static_cast<Vector4*>(value) = {parts[0], parts[1], parts[2], parts[3]};
            break;
        case TypeKind::Quaternion:
            // A lone number turns about z and passes by ReadParts, which takes nothing but lists.
            fits = node.IsNumber() || ReadParts(node, 3, 3, parts);
            if (fits)
                *static_cast<Quaternion*>(value) = node.IsNumber()
                                                       ? Quaternion::AboutZ(static_cast<float>(node.number))
                                                       : Quaternion::FromEuler({parts[0], parts[1], parts[2]});
            break;
        case TypeKind::Rect:
            fits = ReadParts(node, 4, 4, parts);
            if (fits) *static_cast<Rect*>(value) = {parts[0], parts[1], parts[2], parts[3]};
            break;
        case TypeKind::RectInt:
            fits = ReadParts(node, 4, 4, parts);
            if (fits) *static_cast<RectInt*>(value) = {int(parts[0]), int(parts[1]), int(parts[2]), int(parts[3])};
            break;
        case TypeKind::Color:
            fits = ReadColor(node, parts);
            if (fits) *static_cast<Color*>(value) = {parts[0], parts[1], parts[2], parts[3]};
            break;
        case TypeKind::Color32:
            fits = ReadColor(node, parts);
            if (fits) {
                // The cast cuts off, so adding a half rounds to the nearest: 0.5 gives 127.5 + 0.5
                // = 128. Clamping first keeps a channel such as 1.2 within a byte.
                auto byte = [&](int i) { return static_cast<uint8_t>(Clamp01(parts[i]) * 255 + 0.5f); };
                *static_cast<Color32*>(value) = {byte(0), byte(1), byte(2), byte(3)};
            }
            break;
        case TypeKind::Type: {
            // An unknown name gives null just as JSON null does, so the next line looks at the
            // node to tell a mistake from a class left empty on purpose.
            const Type* named = node.kind == JsonNode::Text ? Type::Find(node.text) : nullptr;
            fits = named || node.kind == JsonNode::Null;
            if (fits) *static_cast<const Type**>(value) = named;
            break;
        }
        case TypeKind::Enumeration: {
            // ParseEnumerator puts the number for a name here; a whole number is taken as it
            // stands, without a look at the names.
            int64_t number = node.integer;
            fits = node.kind == JsonNode::Integer ||
                   (node.kind == JsonNode::Text && type.ParseEnumerator(node.text, number));
            // Reported here and not at the end, because the message lists this type's own names,
            // which Describe can't tell from the kind.
            if (!fits) {
                std::string names;
                for (const Enumerator& enumerator : type.enumerators)
                    names += (names.empty() ? "" : ", ") + std::string(enumerator.name);
                Report(node, "This has to be one of " + names);
                return false;
            }
            std::memcpy(value, &number, type.size);  // the low bytes come first
            break;
        }
        case TypeKind::Reference:
            // Returns at once, as do the next kinds: their readers report for themselves, and the
            // end of this method would log a second message.
            return ReadReference(node, type, value);
        case TypeKind::Record:
            // The short form is tried first; ReadRecord gets only what that turned down.
            return ReadShortForm(node, type, value) || ReadRecord(node, type, value);
        case TypeKind::List:
            return type.readContent ? type.readContent(value, node, *this) : ReadList(node, type, value);
        case TypeKind::Optional:
            // Makes room before the element's address is asked for. Null empties the optional and
            // counts as a fit.
            type.resize(value, node.kind == JsonNode::Null ? 0 : 1);
            return node.kind == JsonNode::Null || ReadValue(node, *type.element, type.at(value, 0));
        default:
            fits = ReadNumber(node, type, value);
    }
    if (!fits) Report(node, std::string("This has to be ") + Describe(type.kind));
    return fits;
}

// Types of whole numbers need a node of kind Integer, while the two floating ones take whatever
// IsNumber accepts. Kinds that aren't listed are refused.
bool FieldReader::ReadNumber(const JsonNode& node, const Type& type, void* value) {
    switch (type.kind) {
        case TypeKind::Byte:
            return SetInteger<uint8_t>(node, value);
        case TypeKind::SByte:
            return SetInteger<int8_t>(node, value);
        case TypeKind::Char:
        case TypeKind::UInt16:
            return SetInteger<uint16_t>(node, value);
        case TypeKind::Int16:
            return SetInteger<int16_t>(node, value);
        case TypeKind::Int32:
            return SetInteger<int32_t>(node, value);
        case TypeKind::UInt32:
            return SetInteger<uint32_t>(node, value);
        case TypeKind::Int64:
            return SetInteger<int64_t>(node, value);
        case TypeKind::UInt64:
            return SetInteger<uint64_t>(node, value);
        case TypeKind::Single:
            if (node.IsNumber()) *static_cast<float*>(value) = static_cast<float>(node.number);
            return node.IsNumber();
        case TypeKind::Double:
            if (node.IsNumber()) *static_cast<double*>(value) = node.number;
            return node.IsNumber();
        default:
            return false;
    }
}

// Parts beyond the list's end stay as the caller set them. Numbers ahead of a misfit are already
// written when this gives false, so pass a scratch array, not the target.
bool FieldReader::ReadParts(const JsonNode& node, int least, int most, float* parts) {
    if (node.kind != JsonNode::List || node.GetCount() < least || node.GetCount() > most) return false;
    for (const JsonNode& part : node) {
        if (!part.IsNumber()) return false;
        *parts++ = static_cast<float>(part.number);
    }
    return true;
}

bool FieldReader::ReadColor(const JsonNode& node, float* channels) {
    // Opaque unless the file gives a fourth channel.
    channels[3] = 1;
    if (node.kind != JsonNode::Text) return ReadParts(node, 3, 4, channels);
    const std::string_view text = node.text;
    // One # and two digits for each channel make 7 characters for three channels and 9 for four.
    // The length is checked first, so text[0] exists.
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    for (size_t i = 1; i < text.size(); ++i) {
        const char c = text[i];
        const int digit = c >= '0' && c <= '9'   ? c - '0'
                          : c >= 'A' && c <= 'F' ? c - 'A' + 10
                          : c >= 'a' && c <= 'f' ? c - 'a' + 10
                                                 : -1;
        if (digit < 0) return false;
        float& channel = channels[(i - 1) / 2];
        // Digits come in pairs: i = 1 and 2 belong to channel 0, 3 and 4 to channel 1. The odd one
        // replaces what was there, alpha's 1 too; the even one completes the byte and scales it.
        // For 7F that is 112, then (112 + 15) / 255, about 0.498.
        channel = i % 2 ? static_cast<float>(digit * 16) : (channel + digit) / 255;
    }
    return true;
}

// Null clears the reference, while a name without a target leaves it alone; FindTarget has to
// report that one.
bool FieldReader::ReadReference(const JsonNode& node, const Type& type, void* value) {
    Object* target = nullptr;
    if (node.kind != JsonNode::Null) {
        if (node.kind != JsonNode::Text) {
            Report(node, std::string("This has to be ") + Describe(type.kind));
            return false;
        }
        target = FindTarget(node, node.text, *type.element);
        if (!target) return false;
    }
    type.pointAt(value, target);
    return true;
}

bool FieldReader::ReadRecord(const JsonNode& node, const Type& type, void* record) {
    const bool isShort = (node.kind == JsonNode::Text || node.IsNumber()) && type.parse;
    // Checked ahead of the hooks, so a node of the wrong kind leaves the record untouched and runs
    // neither of them.
    if (!isShort && !type.readContent && node.kind != JsonNode::Object) {
        Report(node, std::string("This has to be ") + Describe(type.kind));
        return false;
    }
    if (type.beforeSerialize) type.beforeSerialize(record);
    bool fits = true;
    if (type.readContent)
        fits = type.readContent(record, node, *this);
    else if (!isShort)
        ReadFields(node, type, record);
    else if (!type.parse(record, node.IsNumber() ? ToText(node.number) : node.text))
        Report(node, "This is no " + type.name);
    // Runs even if some fields were refused, since the others have been set by now.
    if (type.afterDeserialize) type.afterDeserialize(record);
    return fits;
}

bool FieldReader::ReadList(const JsonNode& node, const Type& type, void* list) {
    if (node.kind != JsonNode::List) {
        Report(node, "This has to be a list");
        return false;
    }
    // Emptying first drops the old items. Otherwise a record in the list could keep fields that
    // the new item doesn't name.
    type.resize(list, 0);
    type.resize(list, node.GetCount());
    size_t index = 0;
    // The answer is passed over: an item that doesn't fit still uses up its index, so the later
    // ones keep their places.
    for (const JsonNode& item : node) ReadValue(item, *type.element, type.at(list, index++));
    return true;
}

bool ReadMembers(const JsonNode& node, FieldReader& reader, const Type& kind,
                 const std::function<void*(std::string_view key)>& add) {
    if (node.kind != JsonNode::Object) {
        reader.Report(node, "This has to be an object");
        return false;
    }
    // add is called before the value is read, so it has seen a key even if the value then doesn't
    // fit. Its address is used for that one value and not after the next call.
    for (const JsonNode& member : node) reader.ReadValue(member, kind, add(member.key));
    return true;
}

}  // namespace Engine
