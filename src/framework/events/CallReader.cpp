/*
 * Reads calls written in content into listeners. ReadTarget comes first: it finds the object and
 * leaves the operations of the wanted name in _methods, which the later steps choose from. Without
 * a "with" part, the happening's own arguments go to the operation that takes the most of them.
 * With one, the number of values narrows _methods, MayFit picks the first likely operation, and
 * ReadArguments fills the listener's parameters one by one with a value, a value source or a link
 * to one of the happening's arguments.
 */
#include "framework/events/CallReader.h"

#include "engine/core/GameObject.h"
#include "engine/reflection/Call.h"
#include "engine/reflection/Members.h"
#include "engine/reflection/Temporary.h"

namespace Framework::Core {
namespace {

/// The class of the stored value that a parameter gets: numbers widen when the call is made.
const Type& GetStoredType(const Type& parameter, const JsonNode& node) {
    switch (parameter.kind) {
        case TypeKind::None:  // takes anything
            switch (node.kind) {
                case JsonNode::Boolean:
                    return TypeOf<bool>();
                case JsonNode::Integer:
                    return TypeOf<int32_t>();
                case JsonNode::Fraction:
                    return TypeOf<float>();
                case JsonNode::List:
                    // For a parameter that takes anything, the length of the list decides; any
                    // length but 2 or 3 counts as a Vector4.
                    return node.GetCount() == 2   ? TypeOf<Vector2>()
                           : node.GetCount() == 3 ? TypeOf<Vector3>()
                                                  : TypeOf<Vector4>();
                default:
                    return TypeOf<std::string>();
            }
        case TypeKind::Reference:
            return *parameter.element;
        case TypeKind::Interface:
            return TypeOf<Object>();
        case TypeKind::Type:
            return TypeOf<const Type*>();
        // An Int64 parameter is stored as an Int32 and a Double as a float, so content can give
        // them no more than the narrower type holds.
        case TypeKind::Int64:
            return TypeOf<int32_t>();
        case TypeKind::Double:
            return TypeOf<float>();
        default:
            return parameter;
    }
}

/// Whether a value in the file could be meant for the parameter: to choose between operations of one name.
bool MayFit(const JsonNode& node, const Type& parameter) {
    // Judging by the stored type lets wide parameters match like narrow ones: 3 may go to an Int64
    // or a Double, 1.5 to a Double but not to an Int64.
    const TypeKind kind = GetStoredType(parameter, node).kind;
    switch (node.kind) {
        case JsonNode::Boolean:
            return kind == TypeKind::Boolean;
        case JsonNode::Integer:
            return kind == TypeKind::Int32 || kind == TypeKind::Byte || kind == TypeKind::Single;
        case JsonNode::Fraction:
            return kind == TypeKind::Single;
        case JsonNode::Text:
            // This and the list case below rely on the order of TypeKind: the kinds from Vector2
            // to Color must stand together, and those from Color on count as writable in text.
            return kind == TypeKind::String || kind >= TypeKind::Color;
        case JsonNode::List:
            return kind >= TypeKind::Vector2 && kind <= TypeKind::Color;
        // A node such as {"argument": 2} doesn't show its type yet, so it rules out no operation;
        // ReadArgument checks it later.
        default:
            return true;
    }
}

}  // namespace

bool FrameworkEventListener::ReadContent(const JsonNode& node, FieldReader& reader) {
    return CallReader(reader).Read(node, *this);
}
bool FrameworkEventListener::ReadContent(const JsonNode& node, FieldReader& reader, Types provided,
                                         std::vector<FrameworkEventListener>& listeners, MethodFilter filter) {
    return CallReader(reader, provided, filter).Read(node, listeners);
}

bool CallReader::Read(const JsonNode& node, std::vector<FrameworkEventListener>& listeners) {
    listeners.clear();
    auto add = [&](const JsonNode& call) {
        // The listener is filled in place and taken off again if its call can't be read, so one
        // bad call costs only itself and the others remain.
        if (!Read(call, listeners.emplace_back())) listeners.pop_back();
    };
    if (node.kind == JsonNode::List)
        for (const JsonNode& call : node) add(call);
    else
        add(node);
    return true;
}

bool CallReader::Read(const JsonNode& node, FrameworkEventListener& listener) {
    // A bare text is the whole call, while an object holds it under "call" and may add values
    // under "with".
    const JsonNode* call = node.kind == JsonNode::Object ? node.Find("call") : &node;
    const JsonNode* with = node.kind == JsonNode::Object ? node.Find("with") : nullptr;
    if (!call || call->kind != JsonNode::Text) {
        _reader.Report(node, "A call is written as \"object.Operation\" or {\"call\": ..., \"with\": [...]}");
        return false;
    }
    // Members are told apart by address, as both known ones were found in this same node. An
    // unknown field is reported, but the call is still read.
    if (node.kind == JsonNode::Object)
        for (const JsonNode& member : node)
            if (&member != call && &member != with) _reader.Report(member, "A call has no field of that name");
    listener = {};
    if (!ReadTarget(*call, listener)) return false;

    if (!with) {
        // The happening's own arguments are passed on, as far as the operation takes them.
        const Method* best = nullptr;
        for (const Method* method : _methods) {
            const size_t count = method->parameters.size();
            // Skips operations that need more than is provided or take no more than the best so
            // far. If an int and a text are provided, an operation taking both beats one taking
            // the int alone. On a tie the first found stays, which is the one nearest to the
            // object's own class.
            if (count > _provided.size() || (best && count <= best->parameters.size())) continue;
            if (std::equal(method->parameters.begin(), method->parameters.end(), _provided.begin(),
                           [](const Type* parameter, const Type* argument) { return Accepts(*parameter, *argument); }))
                best = method;
        }
        if (!best) {
            _reader.Report(*call, listener.methodName + " needs other values: write {\"call\": ..., \"with\": [...]}");
            return false;
        }
        const size_t count = best->parameters.size();
        listener.CreateFromTypes(_provided.first(count));
        // Parameter i gets argument i, and arguments past the operation's last parameter are left
        // out.
        for (size_t i = 0; i < count; ++i) listener.SetRemap(static_cast<uint8_t>(i), static_cast<uint8_t>(i));
        return true;
    }
    // A single value that is no list may stand alone.
    const bool isList = with->kind == JsonNode::List;
    std::vector<const JsonNode*> values;
    if (isList)
        for (const JsonNode& value : *with) values.push_back(&value);
    else
        values.push_back(with);
    // The count must match exactly. Erasing keeps the order, so operations of the derived class
    // still come before inherited ones in the search below.
    std::erase_if(_methods, [&](const Method* method) { return method->parameters.size() != values.size(); });
    if (_methods.empty()) {
        _reader.Report(*with, listener.methodName + " does not take " + std::to_string(values.size()) + " values");
        return false;
    }
    const auto fitting = std::find_if(_methods.begin(), _methods.end(), [&](const Method* method) {
        for (size_t i = 0; i < values.size(); ++i)
            if (!MayFit(*values[i], *method->parameters[i])) return false;
        return true;
    });
    // If none seems to fit, the first is tried all the same, and reading its arguments then
    // decides whether the call stands.
    return ReadArguments(values, fitting != _methods.end() ? **fitting : *_methods.front(), listener);
}

/// The operations of that name that can be wired, inherited ones included.
std::vector<const Method*> CallReader::FindMethods(const Type& type, std::string_view name) const {
    std::vector<const Method*> methods;
    // Goes from the class up through its bases, so the nearest operations come first, and Read
    // relies on that order when several would do. A static operation counts only for the class
    // that declares it, not for derived ones.
    for (const Type* t = &type; t; t = t->base)
        for (const Method& method : t->methods)
            if (method.name == name && method.isPublic && method.call && (!method.isStatic || t == &type) &&
                (!_filter || _filter(method)))
                methods.push_back(&method);
    return methods;
}

bool CallReader::ReadTarget(const JsonNode& node, FrameworkEventListener& listener) {
    // The last point splits the text: "shelf:Socket.Open" gives the target "shelf:Socket" and the
    // operation "Open".
    const size_t point = node.text.find_last_of('.');
    if (point == std::string_view::npos) {
        _reader.Report(node, "A call names an object and its operation, with a point between them");
        return false;
    }
    listener.methodName = node.text.substr(point + 1);
    Object* target = _reader.FindTarget(node, node.text.substr(0, point), TypeOf<Object>());
    if (!target) return false;

    std::vector<Object*> able;
    auto look = [&](Object& candidate) {
        std::vector<const Method*> methods = FindMethods(candidate.GetType(), listener.methodName);
        // Of a value source, whatever it finds is called, unless the operation is its own.
        auto* source = Cast<DynamicEventParameter>(&candidate);
        // Must be settled before the next lookup, which replaces the methods with those of the
        // type that the source provides.
        const bool isItsOwn = source && !methods.empty();
        if (source && !isItsOwn)
            if (const Type* type = source->GetObjectType()) methods = FindMethods(*type, listener.methodName);
        if (methods.empty()) return;
        able.push_back(&candidate);
        // The flag is off only for an operation that belongs to the value source itself. It and
        // _methods describe the latest candidate that matched, so they hold good only when there
        // is exactly one, as is checked below.
        listener.useDynamicParameter = !isItsOwn;
        _methods = std::move(methods);
    };
    look(*target);
    // Components are searched only if the game object has no such operation itself, so its own one
    // is never ambiguous with theirs.
    if (auto* object = Cast<GameObject>(target); object && able.empty())
        for (Component* component : object->GetComponents()) look(*component);
    if (able.size() == 1) {
        listener.targetObject = able[0];
        return true;
    }
    if (able.empty())
        _reader.Report(node, target->ToText() + " has no operation " + listener.methodName + " that is marked WIRED");
    else
        _reader.Report(node, "Both " + able[0]->GetType().name + " and " + able[1]->GetType().name +
                                 " have that operation: write \"object:Class.Operation\"");
    return false;
}

bool CallReader::ReadArguments(const std::vector<const JsonNode*>& values, const Method& method,
                               FrameworkEventListener& listener) {
    std::vector<const Type*> types;
    for (size_t i = 0; i < values.size(); ++i) types.push_back(&GetStoredType(*method.parameters[i], *values[i]));
    // Creates the parameters that ReadArgument then fills by index, so this has to come before the
    // loop.
    if (!listener.CreateFromTypes(types)) {
        _reader.Report(*values[0], listener.methodName + " takes values that content can't give");
        return false;
    }
    for (size_t i = 0; i < values.size(); ++i)
        if (!ReadArgument(*values[i], static_cast<int>(i), *method.parameters[i], *types[i], listener)) return false;
    return true;
}

bool CallReader::ReadArgument(const JsonNode& node, int index, const Type& parameter, const Type& type,
                              FrameworkEventListener& listener) {
    ParameterBase& holder = *listener.GetParameterFromArray(index);
    if (const JsonNode* argument = node.Find("argument")) {
        // Content counts arguments from 1, the listener from 0. With two provided, 1 and 2 are
        // accepted, and 2 is stored as 1.
        if (argument->kind != JsonNode::Integer || argument->integer < 1 ||
            argument->integer > static_cast<int64_t>(_provided.size())) {
            _reader.Report(*argument, "This happening has " + std::to_string(_provided.size()) + " arguments");
            return false;
        }
        const Type& given = *_provided[static_cast<size_t>(argument->integer - 1)];
        // A link is compared by type here, since its value comes only with the happening.
        if (!Accepts(parameter, given)) {
            _reader.Report(*argument,
                           "This is a " + given.name + ", but " + listener.methodName + " takes a " + type.name);
            return false;
        }
        listener.SetRemap(static_cast<uint8_t>(index), static_cast<uint8_t>(argument->integer - 1));
        return true;
    }
    if (const JsonNode* from = node.Find("from")) {
        Object* source = from->kind == JsonNode::Text
                             ? _reader.FindTarget(*from, from->text, TypeOf<DynamicEventParameter>())
                             : nullptr;
        // The parameter gets the source itself, not a value read from it now.
        if (source) holder.SetValueProvider(static_cast<DynamicEventParameter*>(source));
        return source;
    }
    // Objects and assets are looked up by name and set as they are; values of other kinds are read
    // through temporary storage below.
    if (type.kind == TypeKind::Class) {
        Object* object = node.kind == JsonNode::Text ? _reader.FindTarget(node, node.text, type) : nullptr;
        if (object) holder.SetValue(object);
        if (node.kind != JsonNode::Text) _reader.Report(node, "This has to be the name of an object or asset");
        return object;
    }
    // The type is known only at run time, so the value is read into storage made for that type and
    // then handed to the parameter.
    const Temporary value(type);
    if (!_reader.ReadValue(node, type, value.Get())) return false;
    holder.SetValue(LoadValue(type, value.Get()));
    return true;
}

}  // namespace Framework::Core
