#include "testtools/AutoTestUI.h"

#include "testtools/AutoTest.h"

namespace Framework::Core::AutoTest {

AutoTestUI::AutoTestUI() = default;
AutoTestUI::~AutoTestUI() = default;

void AutoTestUI::StartButton_OnClick() { _autoTest->StartTestSuite(); }
void AutoTestUI::StoptButton_OnClick() { _autoTest->StopTestSuite(); }
void AutoTestUI::HideButton_OnClick() { GetGameObject().SetActive(false); }

void AutoTestUI::OnStart() {
    _autoTest = std::make_unique<AutoTest>(*this);
    if (startButton) startButton->OnClick.Add(this, &AutoTestUI::StartButton_OnClick);
    if (stopButton) stopButton->OnClick.Add(this, &AutoTestUI::StoptButton_OnClick);
    if (hideButton) hideButton->OnClick.Add(this, &AutoTestUI::HideButton_OnClick);
}

void AutoTestUI::OnDestroy() {
    if (_autoTest) _autoTest->StopTestSuite();
}

}  // namespace Framework::Core::AutoTest
