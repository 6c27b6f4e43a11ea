#pragma once

#include "engine/core/Component.h"

namespace Framework::UI {

/// Holds the canvas of the automatic test mode. There is one, in development builds only.
class AutoTest : public Behaviour {
public:
    static inline Ref<AutoTest> instance;

    void OnCreate() override;
};

}  // namespace Framework::UI
