#pragma once

#include "engine/core/Component.h"

namespace Framework::Custom {

/// Draws all lines below it at one place in the order.
class Karrow21PhoneSortingOrderChanger : public Behaviour {
public:
    int32_t sortingOrder = 0;

    void OnStart() override;
};

}  // namespace Framework::Custom
