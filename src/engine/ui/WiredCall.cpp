#include "engine/ui/WiredCall.h"

#include "engine/core/Guard.h"

namespace Engine {
namespace {

/// Whether the value can be handed to such a parameter: as it is, or a whole number as a fraction.
bool Fits(const Value& value, const Type& parameter) {
    const Type* type = value.GetType();
    if (parameter.kind == TypeKind::Reference || parameter.kind == TypeKind::Class)
        return type == nullptr || type->Is(parameter.kind == TypeKind::Class ? parameter : *parameter.element);
    if (!type) return false;
    const bool isWhole = type->kind == TypeKind::Int32;
    return type == &parameter || (isWhole && (parameter.kind == TypeKind::Single ||
                                              parameter.kind == TypeKind::Double || parameter.kind == TypeKind::Int64));
}

const Method* FindMethod(const Type& owner, const std::string& name, const Value* argument) {
    for (const Type* type = &owner; type; type = type->base)
        for (const Method& method : type->methods) {
            if (method.name != name || !method.isPublic || !method.call) continue;
            if (argument ? method.parameters.size() == 1 && Fits(*argument, *method.parameters[0])
                         : method.parameters.empty())
                return &method;
        }
    return nullptr;
}

}  // namespace

void WiredCall::Run(const Value& given) const {
    Object* owner = target.Get();
    if (!owner || operation.empty()) return;
    Value value;
    switch (argument) {
        case WiredArgument::None:
            break;
        case WiredArgument::Given:
            value = given;
            break;
        case WiredArgument::Object:
            value = Value(object);
            break;
        case WiredArgument::Integer:
            value = Value(integer);
            break;
        case WiredArgument::Number:
            value = Value(number);
            break;
        case WiredArgument::Text:
            value = Value(text);
            break;
        case WiredArgument::Flag:
            value = Value(flag);
            break;
    }
    const Method* method = FindMethod(owner->GetType(), operation, argument == WiredArgument::None ? nullptr : &value);
    if (!method) {
        Log::Error("No operation \"" + operation + "\" that fits can be called on " + owner->ToText(), owner);
        return;
    }
    Guarded(owner, "A wired call failed", [&] { method->call(owner, &value); });
}

void WiredCall::RunAll(const std::vector<WiredCall>& calls, const Value& given) {
    if (calls.empty()) return;
    const std::vector<WiredCall> now = calls;
    for (const WiredCall& call : now) call.Run(given);
}

}  // namespace Engine
