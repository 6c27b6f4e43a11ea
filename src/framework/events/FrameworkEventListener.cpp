/*
 * Turns the stored description of a call into a real one. `Invoke` sizes the call by its stored
 * values, works out the classes of its places, finds the operation by name and classes, and calls
 * it with values from the happening or from the lists. The `Create` methods rebuild those lists
 * from classes or values, and the remap pairs decide which places take an argument of the
 * happening instead. Classes and values are filled in separate passes that must agree on the
 * places, so both rely on `GetSize` and `TryGetDynamicParameterIndex`.
 */
#include "framework/events/FrameworkEventListener.h"

#include "engine/core/DataAsset.h"
#include "engine/reflection/Call.h"
#include "serializer/streams/FieldPlan.h"
#include "serializer/streams/SerializationMappings.h"

namespace Framework::Core {
namespace {

using FastSerializer::FieldPlan;

/// Calls `visit` with each of the twelve lists, in the order in which a place is looked for.
template <class Listener, class Visit>
void ForEachList(Listener& listener, const Visit& visit) {
    // The order decides when two holders claim one place: the earlier list wins, in `FillValues`
    // as in `GetParameterFromArray`. A list missing here would be neither counted, cleared nor
    // passed.
    visit(listener.boolParameters);
    visit(listener.byteParameters);
    visit(listener.floatParameters);
    visit(listener.intParameters);
    visit(listener.stringParameters);
    visit(listener.objectParameters);
    visit(listener.vector2Parameters);
    visit(listener.vector3Parameters);
    visit(listener.vector4Parameters);
    visit(listener.colorParameters);
    visit(listener.enumParameters);
    visit(listener.typeParameters);
}

/// Adds an empty holder to the list of its kind.
using Instantiator = ParameterBase& (*)(FrameworkEventListener& listener);

template <auto List>
ParameterBase& Append(FrameworkEventListener& listener) {
    return (listener.*List).emplace_back();
}

/// None for a class whose values can't be stored.
Instantiator GetInstantiator(const Type* type) {
    using L = FrameworkEventListener;
    if (!type) return nullptr;
    switch (type->kind) {
        case TypeKind::Boolean:
            return &Append<&L::boolParameters>;
        case TypeKind::Byte:
            return &Append<&L::byteParameters>;
        case TypeKind::Single:
            return &Append<&L::floatParameters>;
        case TypeKind::Int32:
            return &Append<&L::intParameters>;
        case TypeKind::String:
            return &Append<&L::stringParameters>;
        case TypeKind::Class:
            return &Append<&L::objectParameters>;
        case TypeKind::Vector2:
            return &Append<&L::vector2Parameters>;
        case TypeKind::Vector3:
            return &Append<&L::vector3Parameters>;
        case TypeKind::Vector4:
            return &Append<&L::vector4Parameters>;
        case TypeKind::Color:
            return &Append<&L::colorParameters>;
        case TypeKind::Enumeration:
            return &Append<&L::enumParameters>;
        case TypeKind::Type:
            return &Append<&L::typeParameters>;
        default:
            return nullptr;
    }
}

/// The arguments of one call. Calls with few of them, which are nearly all, need no memory of their own.
template <class T>
class Places {
public:
    explicit Places(size_t count) : _count(count) {
        // Up to four places stay in `_few`; with five, all of them are in `_many`, and `begin`
        // tells the two cases apart by whether `_many` is empty. Both start value-initialised, so
        // a place without a holder has a null class.
        if (count > _few.size()) _many.resize(count);
    }
    T& operator[](size_t index) { return begin()[index]; }
    T* begin() { return _many.empty() ? _few.data() : _many.data(); }
    operator std::span<const T>() { return {begin(), _count}; }

private:
    size_t _count;
    std::array<T, 4> _few{};
    std::vector<T> _many;
};

void FillTypes(const FrameworkEventListener& listener, const Type** types, int count) {
    const auto provided =
        listener.dynamicTypesProvider ? listener.dynamicTypesProvider() : std::span<const Type* const>();
    ForEachList(listener, [&](const auto& list) {
        for (const auto& holder : list)
            if (holder.index < count && !types[holder.index]) types[holder.index] = holder.GetSerializedType();
    });
    // Runs after the stored classes so that it overrides them. With remap {1, 0} and a provided
    // Transform, place 1 becomes Transform whatever its holder says, and the operation is looked
    // up with that class. A number beyond what is provided leaves the stored class.
    for (int place = 0; place < count; ++place)
        if (const int index = listener.TryGetDynamicParameterIndex(place);
            index >= 0 && size_t(index) < provided.size())
            types[place] = provided[index];
}

void FillValues(const FrameworkEventListener& listener, std::span<const Value> arguments, Value* values, int count) {
    // Only the first `count` flags are set, and 256 are enough because `GetSize` caps the count at
    // 255.
    std::array<bool, 256> isFilled;
    std::fill_n(isFilled.begin(), count, false);
    // The happening's arguments go first, so no stored value is fetched for a place that takes
    // one. With remap {1, 0}, the argument 9 and stored values 5 and 7, the call gets 5 and 9;
    // without the argument it gets 5 and 7.
    for (int place = 0; place < count; ++place)
        if (const int index = listener.TryGetDynamicParameterIndex(place);
            index >= 0 && size_t(index) < arguments.size()) {
            values[place] = arguments[index];
            // The flag is needed because the argument may itself be none, which must not be
            // replaced by the stored value.
            isFilled[place] = true;
        }
    ForEachList(listener, [&](const auto& list) {
        for (const auto& holder : list)
            if (holder.index < count && !std::exchange(isFilled[holder.index], true))
                values[holder.index] = holder.GetValue();
    });
}

/// The value source whose object is called, where the target is one.
DynamicEventParameter* GetSource(const FrameworkEventListener& listener) {
    return listener.useDynamicParameter ? Cast<DynamicEventParameter>(listener.targetObject.Get()) : nullptr;
}

// Saving ------------------------------------------------------------------------------------------------------------

/// Lists without values, which are nearly all, take no room in a save.
void SerializeFrameworkEventListener(const void* listener, FastSerializer::SerializationTree& tree) {
    static const FieldPlan& plan = FieldPlan::Get(TypeOf<FrameworkEventListener>());
    for (const FieldPlan::Step& step : plan.steps) {
        void* field = static_cast<char*>(const_cast<void*>(listener)) + step.offset;
        // Only an empty list whose step has a `record` is left out; the other steps are written
        // even when empty.
        if (!step.isList || !step.record || step.type->count(field)) FieldPlan::WriteStep(step, field, tree);
    }
}

const bool registered = FastSerializer::SerializationMappings::AddRegistration(
    [] { FieldPlan::SetRoutines(TypeOf<FrameworkEventListener>(), &SerializeFrameworkEventListener, nullptr); });

}  // namespace

FrameworkEventListener::FrameworkEventListener(Object* targetObject, std::string methodName,
                                               std::initializer_list<Value> objects)
    : targetObject(targetObject), methodName(std::move(methodName)) {
    CreateFromValues({objects.begin(), objects.size()});
}

// Calling -----------------------------------------------------------------------------------------------------------

Value FrameworkEventListener::Invoke(Values arguments) const {
    Object* target = DataAsset::ActorOf(targetObject.Get());
    if (!target || methodName.empty()) return {};
    const int count = GetSize();
    Places<const Type*> types(count);
    FillTypes(*this, types.begin(), count);
    Places<Value> values(count);
    FillValues(*this, arguments, values.begin(), count);

    DynamicEventParameter* source = GetSource(*this);
    const Type* type = source ? source->GetObjectType() : &target->GetType();
    const Method* method = type ? FindOperation(*type, methodName, types) : nullptr;
    if (!method) return {};
    // The object is looked for only once the operation is known to exist, so a call with a wrong
    // name doesn't set off the search.
    if (source) target = source->GetObject();
    // The object's own class may be another than the source has announced: then its table does not fit it.
    if (!target || !target->IsAlive() || !target->GetType().Is(*type)) return {};
    return method->call(target, values.begin());
}

const Type* FrameworkEventListener::GetTargetObjectType() const {
    Object* target = targetObject.Get();
    if (!target) return nullptr;
    DynamicEventParameter* source = GetSource(*this);
    return source ? source->GetObjectType() : &target->GetType();
}

const Type* FrameworkEventListener::GetReturnType() const {
    const Type* type = methodName.empty() ? nullptr : GetTargetObjectType();
    const Method* method = type ? FindOperation(*type, methodName, GetInvokeTypes()) : nullptr;
    return method ? method->result : nullptr;
}

// Arguments ---------------------------------------------------------------------------------------------------------

int FrameworkEventListener::GetSize() const {
    size_t size = 0;
    ForEachList(*this, [&](const auto& list) { size += list.size(); });
    // Counts holders, not the highest place: holders at 0 and 5 make a call of two places, and the
    // one at 5 is not passed. The cap keeps the places within one byte.
    return static_cast<int>(std::min<size_t>(size, 255));
}

ParameterBase* FrameworkEventListener::GetParameterFromArray(int index) {
    ParameterBase* found = nullptr;
    ForEachList(*this, [&](auto& list) {
        for (auto& holder : list)
            if (!found && holder.index == index) found = &holder;
    });
    return found;
}

std::vector<const Type*> FrameworkEventListener::GetInvokeTypes() const {
    std::vector<const Type*> types(GetSize());
    FillTypes(*this, types.data(), GetSize());
    return types;
}

std::vector<Value> FrameworkEventListener::GetInvokeValues(Values arguments) const {
    std::vector<Value> values(GetSize());
    FillValues(*this, arguments, values.data(), GetSize());
    return values;
}

bool FrameworkEventListener::CanCreateFromTypes(Types types) {
    return types.size() <= 255 &&
           std::all_of(types.begin(), types.end(), [](const Type* t) { return GetInstantiator(t); });
}

bool FrameworkEventListener::CreateFromTypes(Types types) {
    // The remap goes even when the classes are refused, but the lists are cleared only after the
    // check, so the old stored values survive a refusal.
    remap.clear();
    if (!CanCreateFromTypes(types)) return false;
    ForEachList(*this, [](auto& list) { list.clear(); });
    // Places run across the lists: Boolean, Int32, Boolean gives `boolParameters` the places 0 and
    // 2, and `intParameters` place 1.
    for (size_t i = 0; i < types.size(); ++i) {
        ParameterBase& holder = GetInstantiator(types[i])(*this);
        holder.SetSerializedType(*types[i]);
        holder.SetIndex(static_cast<uint8_t>(i));
    }
    return true;
}

bool FrameworkEventListener::CreateFromValues(Values objects) {
    std::vector<const Type*> types;
    for (const Value& object : objects) types.push_back(object.GetType());
    if (!CreateFromTypes(types)) return false;
    for (size_t i = 0; i < objects.size(); ++i) GetParameterFromArray(static_cast<int>(i))->SetValue(objects[i]);
    return true;
}

bool FrameworkEventListener::CreateMethodFromValues(std::string newMethodName, Values objects) {
    methodName = std::move(newMethodName);
    return CreateFromValues(objects);
}
bool FrameworkEventListener::CreateMethodFromTypes(std::string newMethodName, Types types) {
    methodName = std::move(newMethodName);
    return CreateFromTypes(types);
}

void FrameworkEventListener::SetRemap(uint8_t outputIndex, uint8_t dynamicIndex) {
    // Changing an existing pair keeps a second one for the same place from being added: {0, 1}
    // becomes {0, 2} for place 0 and number 2, but {0, 1, 3, 2} for place 3 and number 2.
    for (size_t i = 0; i + 1 < remap.size(); i += 2)
        if (remap[i] == outputIndex) {
            remap[i + 1] = dynamicIndex;
            return;
        }
    // A lone last byte would shift the pair appended after it, so it is dropped: {0, 1, 4} with
    // place 2 and number 0 gives {0, 1, 2, 0}.
    if (remap.size() % 2) remap.pop_back();
    remap.insert(remap.end(), {outputIndex, dynamicIndex});
}

void FrameworkEventListener::RemoveRemap(uint8_t outputIndex) {
    for (size_t i = 0; i + 1 < remap.size(); i += 2)
        if (remap[i] == outputIndex) {
            // Both bytes go together, or the pairs behind them would be read with place and number
            // swapped.
            remap.erase(remap.begin() + i, remap.begin() + i + 2);
            return;
        }
}

int FrameworkEventListener::TryGetDynamicParameterIndex(int index) const {
    // The sum passes over a lone last byte and also works for an empty remap, where `size() - 1`
    // would wrap around. The first pair for a place wins.
    for (size_t i = 0; i + 1 < remap.size(); i += 2)
        if (remap[i] == index) return remap[i + 1];
    return -1;
}

}  // namespace Framework::Core
