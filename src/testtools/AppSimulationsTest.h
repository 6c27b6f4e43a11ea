#pragma once

#include "engine/ui/Button.h"
#include "online/games/AppInfo.h"
#include "testtools/AppSimulationElement.h"

namespace Framework::FrameworkTests {

/// What a tester pretends about one app.
struct SimulatedAppData {
    int32_t gameId = 0;
    bool simulatedIsInstalled = false, simulatedInPublished = false;
};

/// The page with the apps of the series. What is set here is only noted: the town goes by what is really there.
class AppSimulationsTest : public Behaviour {
public:
    Ref<Core::App::AppInfo> appInfoData;
    Ref<Button> toggleSimulationButton;
    /// Has nothing but the rows below it.
    Ref<Transform> appElementsParent;
    Ref<GameObject> dataPanelToToggle;
    Ref<AppSimulationElement> elementPrefab;

    const std::vector<SimulatedAppData>& GetSimulatedAppDatas() const { return _simulatedAppDatas; }
    WIRED void ToggleSimulation();

    void OnStart() override;

private:
    void SetupAppElements();
    void SimulatedValueChanged(int index, AppSimulationElement& element);

    std::vector<SimulatedAppData> _simulatedAppDatas;  // a row each
};

}  // namespace Framework::FrameworkTests
