#include "testtools/AdNetworkDebugButton.h"

#include "engine/ui/Button.h"
#include "framework/core/Debug.h"

namespace Framework::FrameworkTests {

void AdNetworkDebugButton::OnStart() {
    GetComponent<Button>()->OnClick.Add(this, [] { Debug::LogInfo("The test suite of the ad network should start"); });
}

}  // namespace Framework::FrameworkTests
