#include "testtools/AdNetworkDebugButton.h"

#include "engine/ui/Button.h"
#include "framework/core/Debug.h"

namespace Framework::FrameworkTests {

void AdNetworkDebugButton::OnStart() {
    auto* button = GetComponent<Button>();
    if (!button) return Debug::LogError("There is no Button to open the test suite with", this);
    button->OnClick.Add(this, [] { Debug::LogInfo("The test suite of the ad network should start"); });
}

}  // namespace Framework::FrameworkTests
