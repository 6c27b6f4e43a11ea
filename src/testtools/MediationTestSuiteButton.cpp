#include "testtools/MediationTestSuiteButton.h"

#include "ads/networks/AdSdks.h"
#include "ads/networks/IMediationSdk.h"
#include "engine/ui/Button.h"
#include "framework/core/Debug.h"

namespace Framework::FrameworkTests {

void MediationTestSuiteButton::OnStart() {
    auto* button = GetComponent<Button>();
    if (!button) return Debug::LogError("There is no Button to open the test suite with", this);
    button->OnClick.Add(this, &MediationTestSuiteButton::LaunchMediationTestSuite);
}

void MediationTestSuiteButton::LaunchMediationTestSuite() {
    Debug::LogInfo("The test suite of the mediation network should start");
    if (Custom::AdSdks::mediation) Custom::AdSdks::mediation->LaunchTestSuite();
}

}  // namespace Framework::FrameworkTests
