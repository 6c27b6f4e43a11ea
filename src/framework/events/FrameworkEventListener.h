#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <vector>

#include "framework/events/ValueHolders.h"

namespace Framework::Core {

/// One call that designers wire to a happening: whom, which operation, with what. Only public operations marked WIRED
/// can be reached.
///
/// The arguments of the call have places from 0 on. Each place has a stored value, kept in the list of its kind, and
/// may be given one of the happening's own arguments instead.
struct RECORD FrameworkEventListener {
    using Types = std::span<const Type* const>;
    using Values = std::span<const Value>;
    /// Answers the classes of the happening's own arguments.
    using DynamicTypesDelegate = Types (*)();

    /// Narrows the operations that can be wired to an event.
    using MethodFilter = bool (*)(const Method&);

    /// With a value source as the target: whether the object that it finds is called, or the source itself.
    bool useDynamicParameter = true;
    Ref<Object> targetObject;
    std::string methodName;
    std::vector<BoolValueHolder> boolParameters;
    std::vector<ByteValueHolder> byteParameters;
    std::vector<FloatValueHolder> floatParameters;
    std::vector<IntValueHolder> intParameters;
    std::vector<StringValueHolder> stringParameters;
    std::vector<ObjectValueHolder> objectParameters;
    std::vector<Vector2ValueHolder> vector2Parameters;
    std::vector<Vector3ValueHolder> vector3Parameters;
    std::vector<Vector4ValueHolder> vector4Parameters;
    std::vector<ColorValueHolder> colorParameters;
    std::vector<EnumValueHolder> enumParameters;
    std::vector<TypeValueHolder> typeParameters;
    /// Pairs: a place, and the number of the happening's argument that it takes.
    std::vector<uint8_t> remap;
    /// Set by the event that owns the listener.
    UNSAVED DynamicTypesDelegate dynamicTypesProvider = nullptr;

    FrameworkEventListener() = default;
    FrameworkEventListener(Object* targetObject, std::string methodName, std::initializer_list<Value> objects = {});

    /// Calls the operation. Answers its result; none without a result, without a live target, and where the target has
    /// no such operation. An error in the operation reaches the caller.
    Value Invoke(Values arguments = {}) const;
    /// What the operation answers, found without calling it. None where it answers nothing or there is no such one.
    const Type* GetReturnType() const;
    /// The class on which the operation is looked up. None without a target.
    const Type* GetTargetObjectType() const;

    // What is passed -------------------------------------------------------------------------------------------------

    /// Stores these values as the arguments, in their order. False, and nothing stored, when one is of a kind that
    /// can't be stored: none, a 64-bit number.
    bool CreateFromValues(Values objects);
    /// The same with the values that each kind starts from.
    bool CreateFromTypes(Types types);
    bool CreateMethodFromValues(std::string newMethodName, Values objects);
    bool CreateMethodFromTypes(std::string newMethodName, Types types);
    static bool CanCreateFromTypes(Types types);

    /// Gives the place one of the happening's arguments instead of its stored value.
    void SetRemap(uint8_t outputIndex, uint8_t dynamicIndex);
    void RemoveRemap(uint8_t outputIndex);
    /// The number of the happening's argument that goes to the place, or -1.
    int TryGetDynamicParameterIndex(int index) const;

    int GetSize() const;
    /// The stored value of the place, or none.
    ParameterBase* GetParameterFromArray(int index);
    std::vector<const Type*> GetInvokeTypes() const;
    std::vector<Value> GetInvokeValues(Values arguments) const;

    /// Content writes a call as "bell.Ring" or as {"call": "lamp.SetColor", "with": ["#FFD166"]}.
    bool ReadContent(const JsonNode& node, FieldReader& reader);
    /// The same for a list of them, or a single one, that follow a happening with these arguments.
    static bool ReadContent(const JsonNode& node, FieldReader& reader, Types provided,
                            std::vector<FrameworkEventListener>& listeners, MethodFilter filter = nullptr);
};

}  // namespace Framework::Core
