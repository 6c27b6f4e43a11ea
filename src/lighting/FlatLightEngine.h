#pragma once

#include "engine/Marks.h"
#include "engine/core/Component.h"
#include "lighting/FlatLightController.h"

namespace Framework::Core::FlatLight {

class FlatLightController;

/// Gives the controller its turn: on the object of the manager runner.
class FlatLightEngine : public Behaviour {
public:
    UNSAVED FlatLightController* manager = nullptr;

    void OnUpdate() override;
    /// After everything that may move or recolour something in this frame.
    void OnLateUpdate() override;
    int GetHookOrder() const override { return 1000; }
};

}  // namespace Framework::Core::FlatLight
