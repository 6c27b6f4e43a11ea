#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Marks.h"

namespace Engine {

class FieldReader;
class JsonNode;
class Object;
class Routine;
class Type;
class Value;

enum class TypeKind : uint8_t {
    None,
    Boolean,
    Byte,
    SByte,
    Char,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Single,
    Double,
    String,
    Vector2,
    Vector2Int,
    Vector3,
    Vector3Int,
    Vector4,
    Quaternion,
    Rect,
    RectInt,
    Color,
    Color32,
    Type,         // a field that holds a class
    Enumeration,  // stored as int32
    Reference,    // Ref<T>; element is the class T
    Record,       // a plain struct stored inside others
    List,         // std::vector; element is what it holds
    Optional,     // std::optional of a record; like a list of one or none
    Class,        // an engine object class
    Interface,    // an abstract class beside the object classes
};

/// One stored field or property of a class or record.
struct Field {
    enum Use : uint8_t {
        Designed = 1,  // scenes set it, copies keep it
        Saved = 2,     // rooms save it
        Public = 4,    // rules may read it by name
    };

    std::string_view name;
    const Type* type;
    uint8_t use;
    uint32_t offset = 0;
    /// The 32-bit identifier under which saves store it: a hash of its name and its type's text.
    int32_t identifier = 0;
    /// Set for a property, which is reached through its getter and setter instead of its place in memory.
    void (*read)(const void* owner, void* value) = nullptr;
    void (*write)(void* owner, const void* value) = nullptr;
    /// Both in one step: gives one owner the value that the other has.
    void (*transfer)(void* to, const void* from) = nullptr;

    bool IsProperty() const { return read != nullptr; }
    /// Where a plain field of this owner lies.
    void* At(void* owner) const { return static_cast<char*>(owner) + offset; }
    const void* At(const void* owner) const { return static_cast<const char*>(owner) + offset; }
    /// The owner's value, copied into or out of one of the field's type: for plain fields and properties alike.
    void Get(const void* owner, void* value) const;
    void Set(void* owner, const void* value) const;
};

/// One operation that can be called by name.
struct Method {
    std::string_view name;
    std::vector<const Type*> parameters;
    const Type* result;  // none for an operation without result
    bool isPublic;
    bool isStatic;
    Value (*call)(void* owner, const Value* arguments);
    /// For an operation that is a routine: makes it, ready to be started.
    Routine (*routine)(void* owner) = nullptr;
    /// The operation itself where it takes and answers nothing: to be compared, and called later.
    void (Object::*operation)() = nullptr;
};

/// A public event of a class, for those who subscribe to it by name.
struct EventMember {
    std::string_view name;
    std::vector<const Type*> arguments;
    /// Adds a handler that gets the arguments as values. It lives as long as the listener, or until it is removed: the
    /// one that was added last goes first.
    void (*add)(void* owner, const Object* listener, std::function<void(std::span<const Value>)> handler);
    void (*remove)(void* owner, const Object* listener);
};

struct Enumerator {
    std::string_view name;
    int64_t value;
};

/// A class, record, enumeration or plain value as saving, content, copying and calls by name see it. There is one
/// for each type in the program, so types are compared by address.
class Type {
public:
    TypeKind kind = TypeKind::None;
    std::string_view module;  // "Engine" or "Core": part of the stored identifier
    std::string fullName;     // "Framework.Core.Sockets.Socket", nested types with "+"
    std::string name;         // the last part alone: "Socket"
    int64_t identifier = 0;   // the 64-bit hash under which saves store it
    int32_t key = 0;          // a small number, never 0, for tables by type
    bool isAbstract = false;
    bool isSealed = false;
    const Type* base = nullptr;  // the engine class it derives from
    const Type* element = nullptr;

    std::vector<Field> fields;        // its own, in the order of declaration
    std::vector<Method> methods;      // its own
    std::vector<EventMember> events;  // its own public events
    std::vector<Enumerator> enumerators;
    std::vector<const Type*> interfaces;  // inherited ones included
    uint32_t hooks = 0;                   // which hooks the class or its bases override, see `Hook`

    /// Makes an object of the class.
    Object* (*create)() = nullptr;

    // What can be done with a value of the type without knowing it.
    uint32_t size = 0;
    void (*construct)(void* value) = nullptr;
    void (*destroy)(void* value) = nullptr;
    void (*copy)(void* to, const void* from) = nullptr;  // none for a record that can only be copied by its fields
    /// Set for a record with `OnBeforeSerialize` and `OnAfterDeserialize`: the first step of writing, the last of
    /// reading.
    void (*beforeSerialize)(void* value) = nullptr;
    void (*afterDeserialize)(void* value) = nullptr;
    /// Set for a record with `bool Parse(std::string_view)`: content may write it as one text.
    bool (*parse)(void* value, std::string_view text) = nullptr;
    /// Set for a record with `bool ReadContent(const JsonNode&, FieldReader&)`: it has a form of its own in content.
    bool (*readContent)(void* value, const JsonNode& node, FieldReader& reader) = nullptr;
    // A list's own. An optional record has them too, with a count of 0 or 1.
    size_t (*count)(const void* list) = nullptr;
    void (*resize)(void* list, size_t count) = nullptr;
    void* (*at)(void* list, size_t index) = nullptr;  // none for a list of bool
    // A reference's own. `target` answers none for a destroyed object, `instanceId` tells the two apart.
    Object* (*target)(const void* reference) = nullptr;
    int32_t (*instanceId)(const void* reference) = nullptr;
    void (*pointAt)(void* reference, Object* object) = nullptr;
    void (*pointAtAbsent)(void* reference, int32_t instanceId) = nullptr;

    /// Enters the type into the list of all; `fill` writes its table when the first one is needed.
    explicit Type(void (*fill)(Type&));
    Type(const Type&) = delete;
    Type& operator=(const Type&) = delete;

    /// Whether it is the other type, derives from it or implements it.
    bool Is(const Type& other) const;
    /// The text that stands for the type in field identifiers: "Single", "Zone", "Int32[]".
    std::string GetShortText() const;
    /// The field or property of that name, bases included.
    const Field* FindField(std::string_view name) const;
    /// Calls `visit` for each field: the class's own first, then its bases upward.
    template <class Visit>
    void ForEachField(const Visit& visit) const {
        for (const Type* type = this; type; type = type->base)
            for (const Field& field : type->fields) visit(field);
    }
    /// The declared name, names joined by ", " for a combination of flags, or the number where there is none.
    std::string GetEnumeratorText(int64_t value) const;
    /// Reads such a text back; false where it is none.
    bool ParseEnumerator(std::string_view text, int64_t& value) const;

    static const Type* Find(int64_t identifier);
    /// By full name, ignoring case; a name without namespace finds the first type with that last part.
    static const Type* Find(std::string_view name);
    /// Every class, interface, record and enumeration, by full name.
    static const std::vector<const Type*>& All();
    /// Fills all tables, once. Any thread may call it; whoever comes meanwhile waits.
    static void BuildTables();

private:
    void Complete();

    void (*_fill)(Type&);
    Type* _next;  // in the list of all
    std::vector<const Field*> _byName;
    bool _completed = false;
};

/// Where the table of a type lies. `TypeTable.h` defines it for the generated code; a missing definition at link time
/// means that the class is no engine object, or that its struct lacks the mark RECORD.
template <class T>
struct TypeHolder {
    static Type type;
};

template <class T>
const Type& TypeOf() {
    return TypeHolder<std::remove_cv_t<T>>::type;
}

/// The hashes of saved identifiers, over UTF-16 units of the text.
int32_t GetInt32Hash(std::string_view text);
int64_t GetInt64Hash(std::string_view text);

}  // namespace Engine
