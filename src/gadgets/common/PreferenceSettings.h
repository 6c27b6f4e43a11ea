#pragma once

#include "engine/Marks.h"
#include "engine/core/Component.h"
#include "touch/InputData.h"

namespace Framework::Custom {

/// Remembers a text and a number on the device, for as long as the app is installed. A press of the `Clickable` beside
/// it writes them.
class PreferenceSettings : public Behaviour {
public:
    std::string key, value;
    std::string keyInt;
    int32_t valueInt = 0;
    /// Answered where nothing is remembered.
    int32_t defaultValue = 0;
    bool setOnPointerDown = true;
    // What a press writes.
    bool isString = true, isInt = false;

    WIRED void SetValue(const std::string& text);
    WIRED std::string GetValue() const;
    WIRED void SetValueInt(int number);
    WIRED int GetValueInt() const;

    void OnStart() override;

private:
    void HandleDown(DownInputData);
};

}  // namespace Framework::Custom
