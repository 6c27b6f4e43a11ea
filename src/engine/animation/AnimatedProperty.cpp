/*
 * Lets an animation read, blend and write one value of an object that it knows only by a text. The
 * constructor resolves the text once, either to a fixed place such as "x" or to a component's
 * field such as "Type.field.part", and keeps the owner, the place and the part. Read and Write
 * then go straight there, carrying a sprite or a single float, into which booleans, whole numbers
 * and parts of vectors are turned. Without an owner, as after a text that led nowhere, Read gives
 * an empty value and Write does nothing.
 */
#include "engine/animation/AnimatedProperty.h"

#include <array>

#include "engine/core/Log.h"
#include "engine/math/Color.h"
#include "engine/math/Numbers.h"

namespace Engine {
namespace {

/// The value of a field, whatever way leads to it.
template <class T>
T Get(const Field& field, const void* owner) {
    // T must be exactly the field's type, since the value passes through untyped pointers. The
    // callers choose it by the field's kind.
    T value{};
    if (field.IsProperty())
        field.read(owner, &value);
    else
        value = *static_cast<const T*>(field.At(owner));
    return value;
}
template <class T>
void Set(const Field& field, void* owner, const T& value) {
    // A property is written through its setter, so whatever the setter does besides storing
    // happens here too.
    if (field.IsProperty())
        field.write(owner, &value);
    else
        *static_cast<T*>(field.At(owner)) = value;
}

/// Vectors and colours consist of floats.
template <class T>
float GetPart(const Field& field, const void* owner, int part) {
    // Counts on the floats lying in a row in the order of the letters in FindField: part 2 is z of
    // a Vector3 and b of a Color.
    const T value = Get<T>(field, owner);
    return reinterpret_cast<const float*>(&value)[part];
}
template <class T>
void SetPart(const Field& field, void* owner, int part, float number) {
    // The whole value is read first because a property can only be written whole. Setting part 3
    // of a colour changes a and keeps r, g and b.
    T value = Get<T>(field, owner);
    reinterpret_cast<float*>(&value)[part] = number;
    Set(field, owner, value);
}

}  // namespace

// The fixed names are tried first. They have no dot, and a field needs one, so the two kinds
// cannot be confused.
AnimatedProperty::AnimatedProperty(GameObject& object, std::string_view name) {
    static constexpr std::array<std::pair<std::string_view, Place>, 8> kPlaces{{{"x", Place::X},
                                                                                {"y", Place::Y},
                                                                                {"z", Place::Z},
                                                                                {"angle", Place::Angle},
                                                                                {"scaleX", Place::ScaleX},
                                                                                {"scaleY", Place::ScaleY},
                                                                                {"scale", Place::Scale},
                                                                                {"active", Place::Active}}};
    for (const auto& [text, place] : kPlaces) {
        if (text != name) continue;
        // For fixed places the owner is the GameObject itself, for fields and sprites the
        // component. ReadNumber and WriteNumber rely on this when they cast.
        _owner = &object;
        _place = place;
        _leaps = place == Place::Active;
        return;
    }
    if (!FindField(object, name)) Log::Error("There is no \"" + std::string(name) + "\" to be animated", &object);
}

// Splits the text at its dots: "Type.color.a" gives the type "Type", the field "color" and the
// part "a". "Type.size" has no second dot, so end is the length of "size" and the part stays
// empty.
bool AnimatedProperty::FindField(GameObject& object, std::string_view name) {
    const size_t dot = name.find('.');
    if (dot == name.npos) return false;
    const std::string_view rest = name.substr(dot + 1);
    const size_t end = std::min(rest.find('.'), rest.size());
    const std::string_view part = rest.substr(std::min(end + 1, rest.size()));
    const Type* type = Type::Find(name.substr(0, dot));
    // Fails for an unknown type, a component that the object lacks and an unknown field alike; the
    // constructor reports them all with the same message.
    Component* component = type ? object.FindComponent(*type) : nullptr;
    _field = component ? component->GetType().FindField(rest.substr(0, end)) : nullptr;
    if (!_field) return false;

    std::string_view parts;
    switch (_field->type->kind) {
        case TypeKind::Boolean:
        case TypeKind::Int32:
            // Nothing lies between two such values, so Mix does not blend them.
            _leaps = true;
            break;
        case TypeKind::Single:
            break;
        case TypeKind::Vector2:
            parts = "xy";
            break;
        case TypeKind::Vector3:
            parts = "xyz";
            break;
        case TypeKind::Color:
            parts = "rgba";
            break;
        default:
            // Of all other kinds only a reference to a Sprite can be animated.
            if (_field->type != &TypeOf<Ref<Sprite>>()) return false;
    }
    // A single value takes no part, a vector or colour exactly one letter of its own. So
    // "Type.color" and "Type.color.x" are both refused, while an empty part is found at 0 in the
    // empty list.
    if (part.size() != (parts.empty() ? 0 : 1) || parts.find(part) == parts.npos) return false;
    _part = static_cast<int>(parts.find(part));
    // Set only after every check has passed, so a refused text leaves no owner behind.
    _owner = component;
    _place = _field->type->kind == TypeKind::Reference ? Place::Sprite : Place::Field;
    return true;
}

AnimatedValue AnimatedProperty::Read() const {
    Object* owner = _owner.Get();
    if (!owner) return {};
    if (_place == Place::Sprite) return {0, Get<Ref<Sprite>>(*_field, owner)};
    return {ReadNumber(*owner), {}};
}

float AnimatedProperty::Mix(float from, float to, float share) const {
    // A leaping value takes the new state at any share: from 0 to 1 at 0.1 is already 1. Only the
    // object's own angle is blended as an angle; a number field that holds one is blended as a
    // plain number.
    if (_leaps) return to;
    return _place == Place::Angle ? LerpAngle(from, to, share) : Lerp(from, to, share);
}

void AnimatedProperty::Write(const AnimatedValue& value) const {
    Object* owner = _owner.Get();
    if (!owner) return;
    if (_place == Place::Sprite)
        Set(*_field, owner, value.sprite);
    else
        WriteNumber(*owner, value.number);
}

// Booleans come out as 0 or 1. Sprites never get here, as Read handles them first.
float AnimatedProperty::ReadNumber(Object& owner) const {
    if (_place == Place::Field) {
        switch (_field->type->kind) {
            case TypeKind::Boolean:
                return Get<bool>(*_field, &owner);
            case TypeKind::Int32:
                return static_cast<float>(Get<int32_t>(*_field, &owner));
            case TypeKind::Single:
                return Get<float>(*_field, &owner);
            case TypeKind::Vector2:
                return GetPart<Vector2>(*_field, &owner, _part);
            case TypeKind::Vector3:
                return GetPart<Vector3>(*_field, &owner, _part);
            // FindField lets only colours through besides the kinds above.
            default:
                return GetPart<Color>(*_field, &owner, _part);
        }
    }
    const auto& object = static_cast<GameObject&>(owner);
    const Transform& transform = object.GetTransform();
    switch (_place) {
        case Place::X:
            return transform.GetLocalPosition().x;
        case Place::Y:
            return transform.GetLocalPosition().y;
        case Place::Z:
            return transform.GetLocalPosition().z;
        case Place::Angle:
            return transform.GetLocalEulerAngles().z;
        // The common scale is read from x alone; y is not looked at.
        case Place::Scale:
        case Place::ScaleX:
            return transform.GetLocalScale().x;
        case Place::ScaleY:
            return transform.GetLocalScale().y;
        default:
            return object.IsActiveSelf();
    }
}

void AnimatedProperty::WriteNumber(Object& owner, float value) const {
    if (_place == Place::Field) {
        switch (_field->type->kind) {
            case TypeKind::Boolean:
                // The halfway point decides: 0.5 is already yes, 0.49 still no.
                return Set(*_field, &owner, value >= 0.5f);
            case TypeKind::Int32:
                // The fraction is cut off, not rounded: 2.9 becomes 2, and -2.9 becomes -2.
                return Set(*_field, &owner, static_cast<int32_t>(value));
            case TypeKind::Single:
                return Set(*_field, &owner, value);
            case TypeKind::Vector2:
                return SetPart<Vector2>(*_field, &owner, _part, value);
            case TypeKind::Vector3:
                return SetPart<Vector3>(*_field, &owner, _part, value);
            default:
                return SetPart<Color>(*_field, &owner, _part, value);
        }
    }
    auto& object = static_cast<GameObject&>(owner);
    Transform& transform = object.GetTransform();
    // Fetched before the switch so that the axes which are not animated keep their size.
    const Vector3 scale = transform.GetLocalScale();
    switch (_place) {
        case Place::X:
            return transform.SetLocalX(value);
        case Place::Y:
            return transform.SetLocalY(value);
        case Place::Z:
            return transform.SetLocalZ(value);
        case Place::Angle:
            return transform.SetLocalAngle(value);
        case Place::ScaleX:
            return transform.SetLocalScale({value, scale.y, scale.z});
        case Place::ScaleY:
            return transform.SetLocalScale({scale.x, value, scale.z});
        // Makes x and y equal and leaves z: from 2 by 3, writing 4 gives 4 by 4.
        case Place::Scale:
            return transform.SetLocalScale({value, value, scale.z});
        default:
            return object.SetActive(value >= 0.5f);
    }
}

}  // namespace Engine
