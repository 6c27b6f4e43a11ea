#include "testtools/AppSimulationsTest.h"

#include "engine/core/Copy.h"
#include "online/games/AppManager.h"

namespace Framework::FrameworkTests {

void AppSimulationsTest::OnStart() { toggleSimulationButton->OnClick.Add(this, &AppSimulationsTest::ToggleSimulation); }

void AppSimulationsTest::ToggleSimulation() {
    const bool isOn = !dataPanelToToggle->IsActiveSelf();
    dataPanelToToggle->SetActive(isOn);
    if (isOn && _simulatedAppDatas.empty()) SetupAppElements();
}

void AppSimulationsTest::SetupAppElements() {
    const auto* apps = FindManager<AppManager>();
    for (const Core::App::AppInfoData& app : appInfoData->appInfo) {
        const bool isInstalled = apps->IsAppInstalled(app.GameId), isPublished = apps->IsAppPublished(app.GameId);
        AppSimulationElement& row = Copy(*elementPrefab, *appElementsParent);
        row.gameId = app.GameId;
        row.SetRealIsInstalled(isInstalled);
        row.SetRealIsPublished(isPublished);
        row.SetSimulatedIsInstalled(isInstalled);
        row.SetSimulatedIsPublished(isPublished);
        row.SetGamIdText();
        row.OnSimulatedValueChanged.Add(this, &AppSimulationsTest::SimulatedValueChanged);
        _simulatedAppDatas.push_back({app.GameId, isInstalled, isPublished});
    }
}

void AppSimulationsTest::SimulatedValueChanged(int index, AppSimulationElement& element) {
    if (index >= static_cast<int>(_simulatedAppDatas.size())) return;
    _simulatedAppDatas[index].simulatedIsInstalled = element.GetSimulatedIsInstalled();
    _simulatedAppDatas[index].simulatedInPublished = element.GetSimulatedIsPublished();
}

}  // namespace Framework::FrameworkTests
