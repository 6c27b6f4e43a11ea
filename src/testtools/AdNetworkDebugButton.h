#pragma once

#include "engine/core/Component.h"

namespace Framework::FrameworkTests {

/// On a button that asks for the screen with which the ad network for children is tested. There is none yet: a line in
/// the log tells that the button works.
class AdNetworkDebugButton : public Behaviour {
public:
    void OnStart() override;
};

}  // namespace Framework::FrameworkTests
