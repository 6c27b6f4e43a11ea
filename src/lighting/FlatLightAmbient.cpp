#include "lighting/FlatLightAmbient.h"

#include "lighting/FlatLightController.h"

namespace Framework::Core::FlatLight {

void FlatLightAmbient::Register(FlatLightController& controller) {
    controller.ambients.Add(*this);
    controller.RefreshLighting();
}

void FlatLightAmbient::Unregister(FlatLightController& controller) {
    controller.ambients.Remove(*this);
    controller.RefreshLighting();
}

}  // namespace Framework::Core::FlatLight
