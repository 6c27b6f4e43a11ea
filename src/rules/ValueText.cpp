#include "rules/ValueText.h"

#include "engine/core/Text.h"

namespace Framework::Actions {

static std::string JoinNumbers(std::initializer_list<float> numbers) {
    std::string text;
    for (float number : numbers) text += (text.empty() ? "" : ", ") + ToText(number);
    return "(" + text + ")";
}

std::string GetValueText(const Value& value) {
    if (const Object* object = value.GetObject()) return object->GetName();
    if (value.Holds<std::string>()) return value.As<std::string>();
    if (value.Holds<bool>()) return ToText(value.As<bool>());
    if (value.Holds<float>() || value.Holds<double>()) return ToText(value.As<float>());
    if (value.Holds<uint8_t>() || value.Holds<int32_t>() || value.Holds<int64_t>()) return ToText(value.As<int64_t>());
    if (value.Holds<Value::Enumeration>()) {
        const auto enumeration = value.As<Value::Enumeration>();
        return enumeration.type->GetEnumeratorText(enumeration.value);
    }
    if (value.Holds<Vector2>()) {
        const auto v = value.As<Vector2>();
        return JoinNumbers({v.x, v.y});
    }
    if (value.Holds<Vector3>()) {
        const auto v = value.As<Vector3>();
        return JoinNumbers({v.x, v.y, v.z});
    }
    if (value.Holds<Color>()) {
        const auto c = value.As<Color>();
        return JoinNumbers({c.r, c.g, c.b, c.a});
    }
    return {};
}

}  // namespace Framework::Actions
