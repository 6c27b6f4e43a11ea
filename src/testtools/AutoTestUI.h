#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/ui/Button.h"
#include "framework/core/Debug.h"

namespace Framework::Core::AutoTest {

class AutoTest;

/// The panel from which a developer lets the town test itself: it walks through its rooms, opens each page of the
/// drawer, makes itself as new and waits for a gift.
class AutoTestUI : public Behaviour {
public:
    /// How the walk gets from room to room: through their doors, or by the town's list.
    enum class NavigationType { RoomNavigators = 0, RoomManager = 1 };

    bool stopOnFirstConsole = true;
    /// After the last test the first one begins anew.
    bool infiniteLoop = false;
    /// Seconds until the first gift comes. The manager of gifts takes over what is set before it begins to count.
    float dailyGiftDelay = 120;
    NavigationType navigationType = NavigationType::RoomNavigators;
    Ref<Button> startButton, stopButton, hideButton;

    AutoTestUI();
    ~AutoTestUI() override;
    /// Writes a line about the tests to the log.
    template <class... Values>
    void Print(const Values&... values) const {
        Debug::LogInfoCat("[AutoTest]", values...);
    }

    WIRED void StartButton_OnClick();
    WIRED void StoptButton_OnClick();
    /// Tests that run go on.
    WIRED void HideButton_OnClick();

    void OnStart() override;
    void OnDestroy() override;

private:
    std::unique_ptr<AutoTest> _autoTest;
};

}  // namespace Framework::Core::AutoTest
