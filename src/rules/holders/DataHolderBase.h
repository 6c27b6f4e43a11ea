#pragma once

#include "engine/core/Component.h"
#include "engine/core/World.h"
#include "engine/reflection/Flag.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/extensions/ComponentExtensions.h"
#include "rules/ValueText.h"
#include "touch/sockets/ItemTraits.h"

namespace Engine {

/// What code passes for a value that lies in a list: bool for a `Flag`, a pointer for a reference.
template <class T>
struct HeldValue {
    using Type = T;
    using Class = T;
};
template <>
struct HeldValue<Flag> {
    using Type = bool;
    using Class = bool;
};
template <class T>
struct HeldValue<Ref<T>> {
    using Type = T*;
    using Class = T;
};

}  // namespace Engine

namespace Framework::Actions {

/// Keeps a list of values for designers, and a place in it. A tap adds one, a socket sets a flag, a button asks for the
/// next sound; conditions and gadgets read them. They stay as they are between visits.
///
/// Asking for a value steps on first: of 10, 20 and 30 the first answer is 20.
template <class T>
class DataHolderBase : public Behaviour, public IValueHolder {
public:
    using Value = typename HeldValue<T>::Type;

    /// For designers only.
    std::string actionEditorLabel = "DefaultLabel";
    bool showEvents = false;

    std::vector<T> values;
    /// Where the value stands that was handed out last.
    int32_t currentIndex = 0;

    FrameworkEvent ValueAdded, ValueRemoved, ValueChanged;
    /// After each of the first two.
    FrameworkEvent CountChanged;
    /// Tells each value that is handed out.
    FrameworkListeners<typename HeldValue<T>::Type> ValueRequested;
    /// Tells what was taken from another holder.
    FrameworkListeners<typename HeldValue<T>::Type> ValueTransferred;

    // Each of these hands a value out. Without one they answer the kind's zero, and nothing happens. -------------------

    /// The next one, and after the last the first.
    WIRED virtual Value GetValue() {
        return values.empty() ? Value() : GetValue((currentIndex + 1) % static_cast<int32_t>(values.size()));
    }
    WIRED virtual Value GetValue(int32_t index);
    /// Any but the present one.
    WIRED virtual Value GetRandomValue();
    WIRED virtual std::string GetValueAsString() { return GetText(GetValue()); }
    WIRED virtual std::string GetValueAsString(int32_t index) { return GetText(GetValue(index)); }
    WIRED virtual std::string GetRandomValueAsString() { return GetText(GetRandomValue()); }

    // Changes. The place stays where it is. A place outside of the list changes nothing. --------------------------------

    /// With `add` a place at or past the end adds the value there.
    WIRED virtual void SetValue(Value value, int32_t index, bool add);
    /// At that place, or with -1 at the end.
    WIRED virtual void AddValue(Value value, int32_t index);
    WIRED virtual void RemoveValue(int32_t index);
    WIRED virtual void RemoveCurrentValue() { RemoveValue(currentIndex); }

    WIRED virtual bool ValueExists(Value value) {
        return std::any_of(values.begin(), values.end(), [&](const T& held) { return held == T(value); });
    }

    /// Takes a value from the holder of the same kind on another object, and maybe keeps it.
    WIRED virtual void TransferValue(Transform* target, int32_t index, bool saveValue, int32_t saveToIndex) {
        if (DataHolderBase* other = FindHolder(target)) Take(other->GetValue(index), saveValue, saveToIndex);
    }
    WIRED virtual void TransferRandomValue(Transform* target, bool saveValue, int32_t saveToIndex) {
        if (DataHolderBase* other = FindHolder(target)) Take(other->GetRandomValue(), saveValue, saveToIndex);
    }

    const Type& GetValueType() const override { return TypeOf<typename HeldValue<T>::Class>(); }
    bool HoldsValue(const Engine::Value& value) const override {
        return const_cast<DataHolderBase*>(this)->ValueExists(value.As<Value>());
    }

protected:
    bool IsInside(int32_t index) const { return index >= 0 && index < static_cast<int32_t>(values.size()); }
    /// Any place in the list, which must not be empty.
    int32_t PickIndex() const { return World::Get().random.Integer(0, static_cast<int32_t>(values.size())); }

private:
    static Value Unwrap(const T& held) {
        if constexpr (std::is_pointer_v<Value>)
            return held.Get();
        else
            return held;
    }
    static std::string GetText(const Value& value) { return GetValueText(Engine::Value(value)); }
    static DataHolderBase* FindHolder(const Transform* target) {
        if (!target) return nullptr;
        return dynamic_cast<DataHolderBase*>(GetComponentWhere<IValueHolder>(*target, [](const IValueHolder& holder) {
            return &holder.GetValueType() == &TypeOf<typename HeldValue<T>::Class>();
        }));
    }
    void Take(Value value, bool saveValue, int32_t saveToIndex) {
        ValueTransferred.Invoke(value);
        if (saveValue) AddValue(value, saveToIndex);
    }
};

template <class T>
auto DataHolderBase<T>::GetValue(int32_t index) -> Value {
    if (!IsInside(index)) return Value();
    currentIndex = index;
    const Value value = Unwrap(values[index]);
    ValueRequested.Invoke(value);
    return value;
}

template <class T>
auto DataHolderBase<T>::GetRandomValue() -> Value {
    if (values.empty()) return Value();
    int32_t index = PickIndex();
    while (values.size() > 1 && index == currentIndex) index = PickIndex();
    return GetValue(index);
}

template <class T>
void DataHolderBase<T>::SetValue(Value value, int32_t index, bool add) {
    if (add && index >= static_cast<int32_t>(values.size())) return AddValue(value, index);
    if (!IsInside(index)) return;
    values[index] = value;
    ValueChanged.Invoke();
}

template <class T>
void DataHolderBase<T>::AddValue(Value value, int32_t index) {
    // Past the end there is no other place than the end.
    const int32_t end = static_cast<int32_t>(values.size());
    values.insert(values.begin() + (index < 0 || index > end ? end : index), value);
    ValueAdded.Invoke();
    CountChanged.Invoke();
}

template <class T>
void DataHolderBase<T>::RemoveValue(int32_t index) {
    if (!IsInside(index)) return;
    values.erase(values.begin() + index);
    ValueRemoved.Invoke();
    CountChanged.Invoke();
}

}  // namespace Framework::Actions
