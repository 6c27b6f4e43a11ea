/*
 * Fills a record from JSON text while the parser is still walking through it. The parser calls one
 * method of Reader for each token. A value first asks Next for its place, which key has prepared
 * for a member of an object and which Next makes itself for a list element. The stack of open
 * places mirrors the brackets of the text. A place without a type swallows whatever comes, so
 * unknown members are parsed and dropped at any depth.
 */
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/JsonParts.h"

namespace Engine::Json {
namespace {

// Has its value before any code runs, so a finder set during the start-up of another file is not
// overwritten. No lock guards it: it has to be set before threads read.
constinit AssetFinder findAsset = nullptr;

/// Lists and records inside each other. Some texts consist of brackets alone.
constexpr size_t kDeepest = 100;

/// Puts what the parser reports straight into the record: no tree of the text is ever built.
class Reader {
public:
    using Parser = nlohmann::json;

    Reader(const Type& type, void* value) : _root{&type, value} {}

    // A null uses up its place like any other value. It empties an optional and leaves other
    // members alone; in a list, the element that Next has just added stays as it was made.
    bool null() {
        const Place place = Next();
        if (place.Is(TypeKind::Optional)) place.type->resize(place.value, 0);
        return true;
    }
    bool boolean(bool value) {
        const Place place = Next();
        if (place.Is(TypeKind::Boolean)) *static_cast<bool*>(place.value) = value;
        return true;
    }
    bool number_integer(int64_t value) { return SetNumber(Next(), value); }
    bool number_unsigned(uint64_t value) { return SetNumber(Next(), value); }
    bool number_float(double value, const std::string&) { return SetNumber(Next(), value); }
    // The parser lets go of the text it hands over, so it can be moved out. Text for any other
    // kind, such as a number in quotes, is dropped.
    bool string(std::string& value) {
        const Place place = Next();
        if (place.Is(TypeKind::String))
            *static_cast<std::string*>(place.value) = std::move(value);
        else if (place.Is(TypeKind::Type))
            *static_cast<const Type**>(place.value) = Type::Find(value);
        else if (place.Is(TypeKind::Reference))
            SetReference(place, value);
        return true;
    }
    bool binary(Parser::binary_t&) { return false; }

    bool start_object(size_t) {
        Place place = Next();
        // The content of an optional has an address only once it is there. From here on the place
        // is the content, not the optional.
        if (place.Is(TypeKind::Optional)) {
            place.type->resize(place.value, 1);
            place = {place.type->element, place.type->at(place.value, 0)};
        }
        // An object that comes for a number or a list is swallowed together with its members.
        if (place.type && place.type->kind != TypeKind::Record && PartsOf(place.type->kind).names.empty()) place = {};
        // Runs before any member is read, because afterDeserialize will also see the fields that
        // the text lacks.
        if (place.type && place.type->beforeSerialize) place.type->beforeSerialize(place.value);
        return Open(place);
    }
    bool key(const std::string& name) {
        const Place& owner = _open.back();
        // Cleared first, so that the value of an unknown name finds no place.
        _member = {};
        if (!owner.type) return true;
        if (owner.type->kind == TypeKind::Record) {
            const Field* field = owner.type->FindField(name);
            if (field && field->use & Field::Saved && !field->IsProperty())
                _member = {field->type, field->At(owner.value)};
            return true;
        }
        const Parts parts = PartsOf(owner.type->kind);
        // The numbers lie in the order of their names: "z" of a Vector3 has i = 2 and lies 8 bytes
        // in.
        for (size_t i = 0; i < parts.names.size(); ++i)
            if (parts.names[i] == name) _member = {parts.type, static_cast<char*>(owner.value) + i * parts.type->size};
        return true;
    }
    bool end_object() {
        // A copy, since the entry is gone after the pop. Inner records close first, so the hook of
        // an outer one finds them complete.
        const Place place = _open.back();
        _open.pop_back();
        if (place.type && place.type->afterDeserialize) place.type->afterDeserialize(place.value);
        return true;
    }
    bool start_array(size_t) {
        Place place = Next();
        if (!place.Is(TypeKind::List)) place = {};
        // Emptied here and grown by Next one element at a time, so the text replaces the list and
        // does not extend it.
        if (place.type) place.type->resize(place.value, 0);
        return Open(place);
    }
    bool end_array() {
        _open.pop_back();
        return true;
    }
    bool parse_error(size_t position, const std::string& lastToken, const Parser::exception&) {
        throw Error("The text breaks off after " + std::to_string(position) + " bytes, at \"" + lastToken + "\"");
    }

private:
    /// Where a value goes. Without a type it goes nowhere.
    struct Place {
        const Type* type = nullptr;
        void* value = nullptr;
        bool Is(TypeKind kind) const { return type && type->kind == kind; }
    };

    bool Open(const Place& place) {
        // Swallowed brackets count too. The hundredth level still opens, the next one throws.
        if (_open.size() == kDeepest) throw Error("The text is nested too deep");
        _open.push_back(place);
        return true;
    }

    /// The place of the value that comes now.
    Place Next() {
        if (_open.empty()) return _root;
        const Place& owner = _open.back();
        // The member is handed out once only. For a number field "a" and the text {"a":[5]}, the
        // bracket takes the place and drops it; if it were still set, the 5 would land in the
        // field.
        if (!owner.Is(TypeKind::List)) return std::exchange(_member, {});
        const size_t count = owner.type->count(owner.value);
        // Growing may move the elements, but no place inside them is open now: each element closes
        // before the next one comes.
        owner.type->resize(owner.value, count + 1);
        return {owner.type->element, owner.type->at(owner.value, count)};
    }

    /// A whole number that does not fit leaves the field as it was; a fraction loses what stands behind its point.
    template <class Whole, class Number>
    static void SetWhole(void* value, Number number) {
        using Limits = std::numeric_limits<Whole>;
        // Casting a fraction that is out of range is undefined, so the check comes first. For
        // uint8_t the bounds are -1 and 256, both excluded: 255.9 becomes 255, 256 is refused, and
        // NaN fails both comparisons.
        bool fits;
        if constexpr (std::is_integral_v<Number>)
            fits = std::in_range<Whole>(number);
        else
            fits = number > static_cast<double>(Limits::min()) - 1 && number < static_cast<double>(Limits::max()) + 1;
        if (fits) *static_cast<Whole*>(value) = static_cast<Whole>(number);
    }

    template <class Number>
    static bool SetNumber(const Place& place, Number number) {
        if (!place.type) return true;
        void* value = place.value;
        switch (place.type->kind) {
            case TypeKind::Byte:
                SetWhole<uint8_t>(value, number);
                break;
            case TypeKind::SByte:
                SetWhole<int8_t>(value, number);
                break;
            case TypeKind::Char:
            case TypeKind::UInt16:
                SetWhole<uint16_t>(value, number);
                break;
            case TypeKind::Int16:
                SetWhole<int16_t>(value, number);
                break;
            case TypeKind::Int32:
                SetWhole<int32_t>(value, number);
                break;
            case TypeKind::UInt32:
                SetWhole<uint32_t>(value, number);
                break;
            case TypeKind::Int64:
                SetWhole<int64_t>(value, number);
                break;
            case TypeKind::UInt64:
                SetWhole<uint64_t>(value, number);
                break;
            case TypeKind::Single:
                *static_cast<float*>(value) = static_cast<float>(number);
                break;
            case TypeKind::Double:
                *static_cast<double*>(value) = static_cast<double>(number);
                break;
            case TypeKind::Enumeration: {
                int64_t whole = 0;
                SetWhole<int64_t>(&whole, number);
                std::memcpy(value, &whole, place.type->size);  // the low bytes come first
                break;
            }
            default:
                break;
        }
        return true;
    }

    static void SetReference(const Place& place, const std::string& name) {
        // An empty name means no asset and gives no warning. Without a finder, every name counts
        // as not found.
        Object* asset = name.empty() || !findAsset ? nullptr : findAsset(*place.type->element, name);
        if (!name.empty() && !asset) Log::Warning("There is no " + place.type->element->name + " named " + name);
        place.type->pointAt(place.value, asset);
    }

    Place _root;
    Place _member;
    std::vector<Place> _open;
};

}  // namespace

void SetAssetFinder(AssetFinder finder) { findAsset = finder; }

bool Read(std::string_view text, const Type& type, void* value) {
    Type::BuildTables();
    const size_t start = text.find_first_not_of(" \t\r\n");
    if (start == std::string_view::npos) return false;
    const size_t end = text.find_last_not_of(" \t\r\n") + 1;
    // Without this, the parser would report a null for the root and the result would be true.
    if (text.substr(start, end - start) == "null") return false;
    Reader reader(type, value);
    // True means that the text was JSON, not that anything fitted: [1] for a record changes
    // nothing. Syntax errors have thrown from parse_error by then.
    if (!Reader::Parser::sax_parse(text.begin(), text.end(), &reader)) throw Error("The text can't be read");
    return true;
}

}  // namespace Engine::Json
