#pragma once

#include "framework/events/FrameworkEventListener.h"

namespace Framework::Core {

/// One wired call and a number, to try out how they are saved.
class FrawmeworkEventComponentTest : public Behaviour {
public:
    FrameworkEventListener listener;
    int32_t test = 0;
};

}  // namespace Framework::Core
