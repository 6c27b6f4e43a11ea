#pragma once

#include "engine/reflection/Value.h"
#include "framework/events/DynamicEventParameter.h"

// The values that a wired call passes on. Each holder knows its place among the arguments of its call.

namespace Framework::Core {

class ParameterBase {
public:
    virtual ~ParameterBase() = default;

    /// The class by which the called operation is chosen.
    virtual const Type* GetSerializedType() const = 0;
    /// Tells the holder which class exactly it stands for. Only enumerations need to know.
    virtual void SetSerializedType(const Type& /*type*/) {}
    virtual Value GetValue() const = 0;
    /// Takes a value of the holder's own kind.
    virtual void SetValue(const Value& newValue) = 0;
    /// Asks this source for an object at each call, as long as that fits the holder's class.
    virtual void SetValueProvider(DynamicEventParameter* provider) = 0;
    virtual uint8_t GetIndex() const = 0;
    virtual void SetIndex(uint8_t newIndex) = 0;
};

/// Keeps one value, or asks a value source for an object at the moment of the call.
template <class T>
class ParameterGenericBase : public ParameterBase {
public:
    T value{};
    Ref<DynamicEventParameter> valueProvider;
    uint8_t index = 0;

    const Type* GetSerializedType() const override {
        if constexpr (std::is_same_v<T, Value::Enumeration>)
            return value.type ? value.type : &TypeOf<Value>();
        else if constexpr (std::is_same_v<T, const Type*>)
            return &TypeOf<Type>();
        else
            return &TypeOf<T>();
    }
    Value GetValue() const override {
        if (DynamicEventParameter* provider = valueProvider.Get()) {
            const Type* wanted = GetSerializedType();
            const Type* offered = provider->GetObjectType();
            if (wanted && offered && offered->Is(*wanted)) return provider->GetObject();
        }
        return value;
    }
    void SetValue(const Value& newValue) override { value = newValue.As<T>(); }
    void SetValueProvider(DynamicEventParameter* provider) override { valueProvider = provider; }
    uint8_t GetIndex() const override { return index; }
    void SetIndex(uint8_t newIndex) override { index = newIndex; }
};

struct RECORD BoolValueHolder : ParameterGenericBase<bool> {};
struct RECORD ByteValueHolder : ParameterGenericBase<uint8_t> {};
struct RECORD FloatValueHolder : ParameterGenericBase<float> {};
struct RECORD IntValueHolder : ParameterGenericBase<int32_t> {};
struct RECORD StringValueHolder : ParameterGenericBase<std::string> {};

struct RECORD ObjectValueHolder : ParameterGenericBase<Ref<Object>> {
    /// The class of whatever it hands out; that of all objects where there is nothing.
    const Type* GetSerializedType() const override;
};

struct RECORD Vector2ValueHolder : ParameterGenericBase<Vector2> {
    void Add(Vector2 other) { value += other; }
    void Substract(Vector2 other) { value -= other; }
};
struct RECORD Vector3ValueHolder : ParameterGenericBase<Vector3> {};
struct RECORD Vector4ValueHolder : ParameterGenericBase<Vector4> {};
struct RECORD ColorValueHolder : ParameterGenericBase<Color> {};

/// A value of any enumeration. It is stored by its name, so it survives a new order of the enumeration.
struct RECORD EnumValueHolder : ParameterGenericBase<Value::Enumeration> {
    int64_t typeID = 0;  // of the enumeration
    std::string stringValue;

    /// Without a value it takes the enumeration's smallest one.
    void SetSerializedType(const Type& type) override;
    Value GetValue() const override;

    void OnBeforeSerialize();
    void OnAfterDeserialize();
};

/// A class.
struct RECORD TypeValueHolder : ParameterGenericBase<const Type*> {
    int64_t typeID = 0;

    void OnBeforeSerialize() { typeID = value ? value->identifier : 0; }
    void OnAfterDeserialize() {
        if (typeID) value = Type::Find(typeID);
    }
};

}  // namespace Framework::Core
