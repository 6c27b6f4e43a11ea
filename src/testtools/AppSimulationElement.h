#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "framework/Namespaces.h"

namespace Framework::FrameworkTests {

/// One app of the series on the developers' panel: what it really is on this device, and what a tester makes of it.
class AppSimulationElement : public Behaviour {
public:
    Ref<Text> gameIdText;
    Ref<Toggle> realInstalledToggle, realPublishedToggle, simulatedInstalledToggle, simulatedPublishedToggle;
    int32_t gameId = 0;
    /// Which row it is, and the row.
    Event<int, AppSimulationElement&> OnSimulatedValueChanged;

    // The toggles hold the values.
    void SetRealIsInstalled(bool value) { realInstalledToggle->SetOn(value); }
    void SetRealIsPublished(bool value) { realPublishedToggle->SetOn(value); }
    bool GetSimulatedIsInstalled() const { return simulatedInstalledToggle->IsOn(); }
    void SetSimulatedIsInstalled(bool value) { simulatedInstalledToggle->SetOn(value); }
    bool GetSimulatedIsPublished() const { return simulatedPublishedToggle->IsOn(); }
    void SetSimulatedIsPublished(bool value) { simulatedPublishedToggle->SetOn(value); }
    void SetGamIdText() { gameIdText->SetText(std::to_string(gameId)); }

    void OnCreate() override;

private:
    void SimulatedValueChanged();
};

}  // namespace Framework::FrameworkTests
