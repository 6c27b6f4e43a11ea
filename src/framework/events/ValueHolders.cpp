#include "framework/events/ValueHolders.h"

namespace Framework::Core {

const Type* ObjectValueHolder::GetSerializedType() const {
    if (DynamicEventParameter* provider = valueProvider.Get()) return provider->GetObjectType();
    const Object* object = value.Get();
    return object ? &object->GetType() : &TypeOf<Object>();
}

void EnumValueHolder::SetSerializedType(const Type& type) {
    if (!value.type && !type.enumerators.empty()) {
        const auto smallest = std::min_element(
            type.enumerators.begin(), type.enumerators.end(), [](const Enumerator& a, const Enumerator& b) {
                return static_cast<uint64_t>(a.value) < static_cast<uint64_t>(b.value);
            });
        value = {&type, smallest->value};
    }
    typeID = type.identifier;
}

Value EnumValueHolder::GetValue() const { return value.type ? ParameterGenericBase::GetValue() : Value(); }

void EnumValueHolder::OnBeforeSerialize() {
    if (!value.type) return;
    stringValue = value.type->GetEnumeratorText(value.value);
    typeID = value.type->identifier;
}

void EnumValueHolder::OnAfterDeserialize() {
    const Type* type = stringValue.empty() ? nullptr : Type::Find(typeID);
    int64_t number = 0;
    if (type && type->kind == TypeKind::Enumeration && type->ParseEnumerator(stringValue, number))
        value = {type, number};
}

}  // namespace Framework::Core
