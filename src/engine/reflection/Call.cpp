/*
 * Finds a method by its name and the types of its arguments, and calls it on an object. Call
 * collects the argument types and asks FindOperation, which looks into its table of earlier
 * answers and goes to Resolve only for a new combination. Resolve gathers the methods that fit
 * from the class and its bases and picks the closest, with Accepts as the one rule for what a
 * parameter takes. CallByObjectName looks up an object by name and passes a text on to Call.
 */
#include "engine/reflection/Call.h"

#include <algorithm>
#include <array>

#include "engine/core/GameObject.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace Engine {
namespace {

using Types = std::span<const Type* const>;

// Takes off one layer of reference, so that a reference and the object type behind it compare as
// equal.
const Type& Plain(const Type& type) { return type.kind == TypeKind::Reference ? *type.element : type; }

bool Widens(TypeKind from, TypeKind to) {
    using enum TypeKind;
    auto isOneOf = [to](std::initializer_list<TypeKind> kinds) {
        return std::find(kinds.begin(), kinds.end(), to) != kinds.end();
    };
    switch (from) {
        case Byte:
            return isOneOf({Char, Int16, UInt16, Int32, UInt32, Int64, UInt64, Single, Double});
        case SByte:
            return isOneOf({Int16, Int32, Int64, Single, Double});
        case Int16:
            return isOneOf({Int32, Int64, Single, Double});
        case Char:
        case UInt16:
            // This list serves two kinds and holds UInt16 for the sake of Char; the last test
            // keeps UInt16 from widening to itself.
            return isOneOf({UInt16, Int32, UInt32, Int64, UInt64, Single, Double}) && from != to;
        case Int32:
            return isOneOf({Int64, Single, Double});
        case UInt32:
            return isOneOf({Int64, UInt64, Single, Double});
        case Int64:
        case UInt64:
            return isOneOf({Single, Double});
        case Single:
            return to == Double;
        default:
            return false;
    }
}

/// Whether each parameter of the first operation is at least as close to the arguments as the second one's: the same,
/// or one that the other's would take as well.
bool IsAtLeastAsClose(const Method& first, const Method& second) {
    // Asks whether the second would take the first's parameters as arguments. For a Byte, a form
    // with Int32 is closer than one with Double, because Int32 widens to Double and not the other
    // way. Both must have equally many parameters, which Resolve sees to.
    for (size_t i = 0; i < first.parameters.size(); ++i)
        if (!Accepts(*second.parameters[i], *first.parameters[i])) return false;
    return true;
}

std::string Describe(const Type& receiver, std::string_view name, Types arguments) {
    std::string text = receiver.name + "." + std::string(name) + "(";
    // Missing types are written as "none", because Resolve uses this text to report just that
    // case.
    for (const Type* type : arguments) text += (text.back() == '(' ? "" : ", ") + (type ? type->name : "none");
    return text + ")";
}

// Throws when the choice can't be made, but returns null when nothing fits. Bases are walked from
// the class upwards, so a class's own form is already in the list when the inherited one comes up.
const Method* Resolve(const Type& receiver, std::string_view name, Types arguments) {
    if (std::find(arguments.begin(), arguments.end(), nullptr) != arguments.end())
        throw CallError("An argument has no type: " + Describe(receiver, name, arguments));
    std::vector<const Method*> fitting;
    bool isKnown = false;
    for (const Type* type = &receiver; type; type = type->base)
        for (const Method& method : type->methods) {
            if (method.name != name || !method.isPublic || !method.call) continue;
            if (method.isStatic && type != &receiver) continue;
            // Set before the arguments are looked at, so that the log can tell a wrong name from
            // wrong arguments.
            isKnown = true;
            if (method.parameters.size() != arguments.size()) continue;
            bool fits = true;
            for (size_t i = 0; i < arguments.size(); ++i) fits = fits && Accepts(*method.parameters[i], *arguments[i]);
            // A class's own form hides the one that it inherits.
            for (const Method* other : fitting) fits = fits && other->parameters != method.parameters;
            if (fits) fitting.push_back(&method);
        }
    if (fitting.empty()) {
        // The class of all objects stands for one that is gone by now. That is no mistake in the wiring.
        const bool isGone = std::find(arguments.begin(), arguments.end(), &TypeOf<Object>()) != arguments.end();
        if (isKnown && isGone) return nullptr;
        Log::Error(Describe(receiver, name, arguments) +
                   (isKnown ? " can't be called: no operation of that name takes these arguments"
                            : " can't be called: the class has no operation of that name that is marked WIRED"));
        return nullptr;
    }
    // The winner must be at least as close as all others in every parameter. For two Int32, the
    // forms (Int32, Double) and (Double, Int32) are each closer in one place, so neither wins and
    // the call throws.
    for (const Method* method : fitting)
        if (std::all_of(fitting.begin(), fitting.end(),
                        [=](const Method* other) { return IsAtLeastAsClose(*method, *other); }))
            return method;
    throw CallError("Several operations fit equally well: " + Describe(receiver, name, arguments));
}

// The full question next to its answer. Different questions may share a hash, so FindOperation
// compares all of these before it trusts an entry.
struct Found {
    const Type* receiver;
    std::string name;
    std::vector<const Type*> arguments;
    const Method* method;
};

}  // namespace

bool Accepts(const Type& parameter, const Type& argument) {
    const Type& wanted = Plain(parameter);
    const Type& given = Plain(argument);
    return wanted.kind == TypeKind::None || given.Is(wanted) || Widens(given.kind, wanted.kind);
}

const Method* FindOperation(const Type& receiver, std::string_view name, Types arguments) {
    static std::unordered_multimap<size_t, Found> known;
    size_t hash = std::hash<std::string_view>()(name) ^ static_cast<size_t>(receiver.key) << 32;
    for (const Type* type : arguments) hash = hash * 31 + (type ? type->key : 0);
    const auto [begin, end] = known.equal_range(hash);
    for (auto entry = begin; entry != end; ++entry) {
        const Found& found = entry->second;
        if (found.receiver == &receiver && found.name == name &&
            std::equal(found.arguments.begin(), found.arguments.end(), arguments.begin(), arguments.end()))
            return found.method;
    }
    const Method* method = Resolve(receiver, name, arguments);
    // Null is stored as well, so a missing operation is logged once per combination and not at
    // each call. When Resolve throws, nothing is stored and the next call throws again.
    known.emplace(hash, Found{&receiver, std::string(name), {arguments.begin(), arguments.end()}, method});
    return method;
}

Value Call(Object& receiver, std::string_view name, std::span<const Value> arguments) {
    std::array<const Type*, 16> types;
    // The types lie in a fixed array, so more than 16 arguments are refused before anything is
    // written to it.
    if (arguments.size() > types.size()) throw CallError("Too many arguments for " + std::string(name));
    std::transform(arguments.begin(), arguments.end(), types.begin(), [](const Value& v) { return v.GetType(); });
    const Method* method = FindOperation(receiver.GetType(), name, Types(types.data(), arguments.size()));
    return method ? method->call(&receiver, arguments.data()) : Value();
}

void CallByObjectName(std::string_view object, std::string_view operation, const std::string& text) {
    const GameObject* target = World::Get().scenes.FindObject(object);
    if (!target) return;
    const Value argument = text;
    for (Component* component : std::vector(target->GetComponents()))
        for (const Type* type = &component->GetType(); type; type = type->base)
            if (std::any_of(type->methods.begin(), type->methods.end(),
                            [&](const Method& method) { return method.name == operation && method.isPublic; })) {
                // Only the name was checked so far. The first component that knows it gets the
                // message, and the search ends there even if Call finds that the operation takes
                // no text.
                Call(*component, operation, {&argument, 1});
                return;
            }
    Log::Error("Nothing on " + target->ToText() + " takes the message \"" + std::string(operation) + "\"", target);
}

}  // namespace Engine
