#pragma once

#include "phone/buttons/PhoneSystemUIButton.h"

namespace Framework::Custom {

/// Orders a pizza. Its vehicle asks the phone for the button that was pressed last, and brings that one.
class PizzaSelectUIButton final : public PhoneSystemUIButton {
public:
    static constexpr const char* PIZZA_TASK_ID = "pizza_vehicle";
    int32_t index = 0;

    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace Framework::Custom
