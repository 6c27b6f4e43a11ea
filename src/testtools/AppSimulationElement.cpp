#include "testtools/AppSimulationElement.h"

namespace Framework::FrameworkTests {

void AppSimulationElement::OnCreate() {
    simulatedInstalledToggle->OnChanged.Add(this, &AppSimulationElement::SimulatedValueChanged);
    simulatedPublishedToggle->OnChanged.Add(this, &AppSimulationElement::SimulatedValueChanged);
}

void AppSimulationElement::SimulatedValueChanged() { OnSimulatedValueChanged(GetTransform().GetSiblingIndex(), *this); }

}  // namespace Framework::FrameworkTests
