#include "engine/reflection/Type.h"

#include <algorithm>
#include <mutex>
#include <stdexcept>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Unicode.h"
#include "engine/reflection/TypeTable.h"

namespace Engine {

// Plain values ------------------------------------------------------------------------------------------------------

#define PLAIN_VALUE(T, kindName)             \
    template <>                              \
    void FillType<T>(Type & type) {          \
        type.kind = TypeKind::kindName;      \
        type.fullName = "System." #kindName; \
        FillValue<T>(type);                  \
    }                                        \
    template Type TypeHolder<T>::type

PLAIN_VALUE(bool, Boolean);
PLAIN_VALUE(Flag, Boolean);
PLAIN_VALUE(uint8_t, Byte);
PLAIN_VALUE(int8_t, SByte);
PLAIN_VALUE(char, SByte);
PLAIN_VALUE(char16_t, Char);
PLAIN_VALUE(int16_t, Int16);
PLAIN_VALUE(uint16_t, UInt16);
PLAIN_VALUE(int32_t, Int32);
PLAIN_VALUE(uint32_t, UInt32);
PLAIN_VALUE(int64_t, Int64);
PLAIN_VALUE(uint64_t, UInt64);
PLAIN_VALUE(float, Single);
PLAIN_VALUE(double, Double);
PLAIN_VALUE(std::string, String);
PLAIN_VALUE(Vector2, Vector2);
PLAIN_VALUE(Vector2Int, Vector2Int);
PLAIN_VALUE(Vector3, Vector3);
PLAIN_VALUE(Vector3Int, Vector3Int);
PLAIN_VALUE(Vector4, Vector4);
PLAIN_VALUE(Quaternion, Quaternion);
PLAIN_VALUE(Rect, Rect);
PLAIN_VALUE(RectInt, RectInt);
PLAIN_VALUE(Color, Color);
PLAIN_VALUE(Color32, Color32);
PLAIN_VALUE(const Type*, Type);
#undef PLAIN_VALUE

/// A class as the parameter of an operation.
template <>
void FillType<Type>(Type& type) {
    type.kind = TypeKind::Type;
    type.fullName = "System.Type";
}
template Type TypeHolder<Type>::type;

/// The general value: an operation that takes it accepts anything.
template <>
void FillType<Value>(Type& type) {
    type.kind = TypeKind::None;
    type.fullName = "System.Object";
}
template Type TypeHolder<Value>::type;

// The list of all types ---------------------------------------------------------------------------------------------

namespace {

struct Tables {
    std::vector<const Type*> named;
    std::unordered_map<int64_t, const Type*> byIdentifier;
};

// Entered before main begins, in no certain order, so it may need no constructor of its own.
constinit Type* firstType = nullptr;
std::once_flag built;

Tables& GetTables() {
    static Tables& tables = *new Tables;
    return tables;
}

}  // namespace

int64_t GetInt64Hash(std::string_view text) {
    uint64_t hash = 23;
    ForEachUnit(text, [&](char16_t unit) { hash = hash * 31 + unit; });
    return static_cast<int64_t>(hash);
}
int32_t GetInt32Hash(std::string_view text) { return static_cast<int32_t>(GetInt64Hash(text)); }

Type::Type(void (*fill)(Type&)) : _fill(fill), _next(firstType) { firstType = this; }

void Type::BuildTables() {
    std::call_once(built, [] {
        Tables& tables = GetTables();
        for (Type* type = firstType; type; type = type->_next) {
            type->_fill(*type);
            type->name = type->fullName.substr(type->fullName.find_last_of(".+") + 1);
            const bool isNamed =
                type->kind >= TypeKind::Class || type->kind == TypeKind::Record || type->kind == TypeKind::Enumeration;
            if (isNamed && !type->fullName.empty()) tables.named.push_back(type);
        }
        std::sort(tables.named.begin(), tables.named.end(),
                  [](const Type* a, const Type* b) { return a->fullName < b->fullName; });
        int32_t lastKey = 0;
        for (Type* type = firstType; type; type = type->_next) {
            type->key = ++lastKey;
            type->identifier = GetInt64Hash(std::string(type->module) + type->fullName);
            type->Complete();
        }
        for (const Type* type : tables.named) {
            const auto [entry, isNew] = tables.byIdentifier.emplace(type->identifier, type);
            if (!isNew) Log::Error(type->fullName + " has the same identifier as " + entry->second->fullName);
        }
    });
}

void Type::Complete() {
    if (std::exchange(_completed, true)) return;
    if (base) {
        Type& parent = const_cast<Type&>(*base);
        parent.Complete();
        hooks |= parent.hooks;
        interfaces.insert(interfaces.end(), parent.interfaces.begin(), parent.interfaces.end());
    }
    for (Field& field : fields) field.identifier = GetInt32Hash(std::string(field.name) + field.type->GetShortText());
    ForEachField([&](const Field& field) { _byName.push_back(&field); });
    // The class's own field comes before one of the same name in a base.
    std::stable_sort(_byName.begin(), _byName.end(), [](const Field* a, const Field* b) { return a->name < b->name; });
}

const std::vector<const Type*>& Type::All() {
    BuildTables();
    return GetTables().named;
}

const Type* Type::Find(int64_t identifier) {
    BuildTables();
    const auto found = GetTables().byIdentifier.find(identifier);
    return identifier && found != GetTables().byIdentifier.end() ? found->second : nullptr;
}

const Type* Type::Find(std::string_view name) {
    // Never destroyed: a thread may still look for a class while the program ends.
    static const auto& byName = *[] {
        auto* names = new std::unordered_map<std::string, const Type*>;
        for (const Type* type : All()) names->emplace(ToLower(type->fullName), type);
        for (const Type* type : All()) names->emplace(ToLower(type->name), type);
        return names;
    }();
    const auto found = byName.find(ToLower(name));
    return found != byName.end() ? found->second : nullptr;
}

void Field::Get(const void* owner, void* value) const {
    if (read)
        read(owner, value);
    else
        type->copy(value, At(owner));
}
void Field::Set(void* owner, const void* value) const {
    if (write)
        write(owner, value);
    else
        type->copy(At(owner), value);
}

// One type ----------------------------------------------------------------------------------------------------------

bool Type::Is(const Type& other) const {
    for (const Type* type = this; type; type = type->base)
        if (type == &other) return true;
    return other.kind == TypeKind::Interface &&
           std::find(interfaces.begin(), interfaces.end(), &other) != interfaces.end();
}

std::string Type::GetShortText() const {
    switch (kind) {
        case TypeKind::Enumeration:
            return "Int32";
        case TypeKind::Reference:
        case TypeKind::Optional:
            return element->GetShortText();
        // A list of an enumeration has the text of a single one.
        case TypeKind::List:
            return element->kind == TypeKind::Enumeration ? "Int32" : element->GetShortText() + "[]";
        default:
            return name.empty() ? fullName.substr(fullName.find_last_of(".+") + 1) : name;
    }
}

const Field* Type::FindField(std::string_view name) const {
    const auto found = std::lower_bound(_byName.begin(), _byName.end(), name,
                                        [](const Field* field, std::string_view name) { return field->name < name; });
    return found != _byName.end() && (*found)->name == name ? *found : nullptr;
}

std::string Type::GetEnumeratorText(int64_t value) const {
    for (const Enumerator& enumerator : enumerators)
        if (enumerator.value == value) return std::string(enumerator.name);
    std::string names;
    int64_t left = value;
    for (const Enumerator& enumerator : enumerators) {
        if (!enumerator.value || (left & enumerator.value) != enumerator.value) continue;
        names += (names.empty() ? "" : ", ") + std::string(enumerator.name);
        left &= ~enumerator.value;
    }
    return left == 0 && !names.empty() ? names : std::to_string(value);
}

bool Type::ParseEnumerator(std::string_view text, int64_t& value) const {
    int64_t sum = 0;
    while (!text.empty()) {
        const size_t comma = text.find(',');
        std::string_view part = text.substr(0, comma);
        text = comma == std::string_view::npos ? std::string_view() : text.substr(comma + 1);
        while (part.starts_with(' ')) part.remove_prefix(1);
        while (part.ends_with(' ')) part.remove_suffix(1);
        const auto found =
            std::find_if(enumerators.begin(), enumerators.end(), [&](const Enumerator& e) { return e.name == part; });
        if (found != enumerators.end()) {
            sum |= found->value;
            continue;
        }
        char* end = nullptr;
        const std::string number(part);
        sum |= std::strtoll(number.c_str(), &end, 10);
        if (number.empty() || *end) return false;
    }
    value = sum;
    return true;
}

}  // namespace Engine
