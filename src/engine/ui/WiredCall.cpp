#include "engine/ui/WiredCall.h"

#include "engine/content/FieldReader.h"
#include "engine/core/DataAsset.h"
#include "engine/core/GameObject.h"
#include "engine/core/Guard.h"
#include "engine/reflection/Call.h"

namespace Engine {

void WiredCall::Run(const Value& given) const {
    Object* owner = DataAsset::ActorOf(target.Get());
    if (!owner || operation.empty()) return;
    const Value values[] = {{}, given, flag, integer, number, text, object};  // as WiredArgument counts
    // Saves come from elsewhere and may hold any number here.
    const auto kind = static_cast<size_t>(argument) < std::size(values) ? static_cast<size_t>(argument) : 0;
    Guarded(owner, "A wired call failed", [&] { Call(*owner, operation, {&values[kind], kind ? size_t(1) : 0}); });
}

// Content -----------------------------------------------------------------------------------------------------------

namespace {

/// The operation that takes the wanted number of values, or else any of that name.
const Method* FindWired(const Type& type, std::string_view name, size_t values) {
    const Method* found = nullptr;
    for (const Type* t = &type; t; t = t->base)
        for (const Method& method : t->methods)
            if (method.name == name && method.isPublic && method.call && (!found || method.parameters.size() == values))
                found = &method;
    return found;
}

}  // namespace

bool WiredCalls::ReadContent(const JsonNode& node, FieldReader& reader) {
    clear();
    auto add = [&](const JsonNode& call) {
        if (!emplace_back().ReadContent(call, reader)) pop_back();
    };
    if (node.kind == JsonNode::List)
        for (const JsonNode& call : node) add(call);
    else
        add(node);
    return true;
}

bool WiredCall::ReadContent(const JsonNode& node, FieldReader& reader) {
    const JsonNode* call = node.kind == JsonNode::Object ? node.Find("call") : &node;
    const JsonNode* with = node.kind == JsonNode::Object ? node.Find("with") : nullptr;
    if (!call || call->kind != JsonNode::Text) {
        reader.Report(node, "A call is written as \"object.Operation\" or {\"call\": ..., \"with\": ...}");
        return false;
    }
    *this = {};
    if (!ReadTarget(*call, reader)) return false;
    const Method& method = *FindWired(target->GetType(), operation, with ? 1 : 0);
    if (method.parameters.size() > 1 || (with && method.parameters.empty())) {
        reader.Report(node, "A widget's call passes one value at most, and " + operation + " takes " +
                                std::to_string(method.parameters.size()));
        return false;
    }
    if (with) return ReadArgument(*with, reader);
    if (!method.parameters.empty()) argument = WiredArgument::Given;
    return true;
}

bool WiredCall::ReadTarget(const JsonNode& node, FieldReader& reader) {
    const size_t point = node.text.find_last_of('.');
    if (point == std::string_view::npos) {
        reader.Report(node, "A call names an object and its operation, with a point between them");
        return false;
    }
    operation = node.text.substr(point + 1);
    Object* named = reader.FindTarget(node, node.text.substr(0, point), TypeOf<Object>());
    if (!named) return false;
    if (FindWired(named->GetType(), operation, 0)) target = named;
    if (auto* whole = Cast<GameObject>(named); whole && !target)
        for (Component* component : whole->GetComponents())
            if (!target && FindWired(component->GetType(), operation, 0)) target = component;
    if (!target) reader.Report(node, named->ToText() + " has no operation " + operation + " that is marked WIRED");
    return target != nullptr;
}

bool WiredCall::ReadArgument(const JsonNode& node, FieldReader& reader) {
    const Type& wanted = *FindWired(target->GetType(), operation, 1)->parameters[0];
    bool fits = true;
    if (node.Find("argument")) {
        argument = WiredArgument::Given;
    } else if (wanted.kind == TypeKind::Boolean) {
        argument = WiredArgument::Flag;
        fits = reader.ReadValue(node, wanted, &flag);
    } else if (wanted.kind == TypeKind::Single) {
        argument = WiredArgument::Number;
        fits = reader.ReadValue(node, wanted, &number);
    } else if (wanted.kind == TypeKind::Int32) {
        argument = WiredArgument::Integer;
        fits = reader.ReadValue(node, wanted, &integer);
    } else if (wanted.kind == TypeKind::String) {
        argument = WiredArgument::Text;
        fits = reader.ReadValue(node, wanted, &text);
    } else if (wanted.kind == TypeKind::Class) {
        argument = WiredArgument::Object;
        if (node.kind == JsonNode::Text) object = reader.FindTarget(node, node.text, wanted);
        fits = bool(object);
    } else {
        reader.Report(node, "A widget's call can't pass a " + wanted.name);
        return false;
    }
    return fits;
}

// Calling -----------------------------------------------------------------------------------------------------------

void WiredCall::RunAll(const std::vector<WiredCall>& calls, const Value& given) {
    if (calls.empty()) return;
    const std::vector<WiredCall> now = calls;
    for (const WiredCall& call : now) call.Run(given);
}

}  // namespace Engine
