#include "gadgets/common/PreferenceSettings.h"

#include "engine/device/Device.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

void PreferenceSettings::OnStart() {
    auto* clickable = GetComponent<Clickable>();
    if (clickable && setOnPointerDown) clickable->onPointerDown.Add(this, &PreferenceSettings::HandleDown);
}

void PreferenceSettings::HandleDown(DownInputData) {
    if (isString && !value.empty()) SetValue(std::string(value));
    if (isInt) SetValueInt(valueInt);
}

void PreferenceSettings::SetValue(const std::string& text) {
    value = text;
    if (!key.empty()) Device::Get().GetPreferences().SetText(key, value);
}
std::string PreferenceSettings::GetValue() const { return Device::Get().GetPreferences().GetText(key); }

void PreferenceSettings::SetValueInt(int number) {
    valueInt = number;
    if (!keyInt.empty()) Device::Get().GetPreferences().SetInt(keyInt, number);
}
int PreferenceSettings::GetValueInt() const { return Device::Get().GetPreferences().GetInt(keyInt, defaultValue); }

}  // namespace Framework::Custom
