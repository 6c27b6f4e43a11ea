#pragma once

#include "engine/core/Component.h"

namespace Framework::FrameworkTests {

/// On a button that opens the screen with which the mediation network is tested. Without advertisements there is none.
class MediationTestSuiteButton : public Behaviour {
public:
    void LaunchMediationTestSuite();

    void OnStart() override;
};

}  // namespace Framework::FrameworkTests
