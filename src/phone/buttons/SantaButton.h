#pragma once

#include "phone/buttons/PhoneSystemUIButton.h"

namespace Framework::Custom {

/// Calls the sleigh.
class SantaButton final : public PhoneSystemUIButton {
public:
    static constexpr const char* SANTA_TASK_ID = "santa_sleigh_vehicle";
    static constexpr const char* KAR1_BUNDLE_ID = "karrow.hearthstead";

    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace Framework::Custom
