/*
 * Runs one showing of a full-screen advertisement as a coroutine that watches `_showState` frame
 * by frame. The SDK's side moves that state through `Displayed` and `EndShow`, while `Show` only
 * waits and reports the end.
 */
#include "ads/networks/FullScreenAd.h"

#include "engine/core/Time.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

/// However it ends, the next one can begin.
class FullScreenAd::Showing {
public:
    explicit Showing(AdShowState& state) : _state(state) { _state = AdShowState::Opening; }
    Showing(const Showing&) = delete;
    ~Showing() { _state = AdShowState::Waiting; }

private:
    AdShowState& _state;
};

Task<AdShowState> FullScreenAd::Show(float rewardSeconds) {
    if (_showState != AdShowState::Waiting) throw std::runtime_error(_words.alreadyShowing);
    if (!CanBeDisplayed()) {
        Debug::LogWarning(_words.notReady);
        co_return AdShowState::Waiting;
    }
    // Must come before `Open`, because `Displayed` and `EndShow` ignore what they are told while
    // the state is `Waiting`.
    const Showing showing(_showState);
    Open();
    // Counted in frames: while the app is put aside behind the picture, no time passes.
    for (float waited = 0; _showState == AdShowState::Opening; waited += Time::UnscaledDelta()) {
        if (waited >= kLongestOpening) {
            Note("was not opened");
            // Changing the state also ends this loop. The load state is cleared so that the
            // unopened picture no longer counts as loaded.
            EndShow(AdShowState::FailedToShow);
            SetLoadState(AdLoadState::None);
        } else {
            co_await NextFrame{};
        }
    }
    while (_showState == AdShowState::Showing) co_await NextFrame{};
    for (float waited = 0; _showState != AdShowState::Shown && waited < rewardSeconds; waited += Time::UnscaledDelta())
        co_await NextFrame{};
    // The result is taken before `showing` is destroyed and sets the state back to `Waiting`.
    co_return _showState;
}

void FullScreenAd::Displayed() {
    if (_showState == AdShowState::Opening) _showState = AdShowState::Showing;
}

bool FullScreenAd::EndShow(AdShowState how) {
    const bool isShown = _showState == AdShowState::Opening || _showState == AdShowState::Showing;
    // `Closed` and then `Shown` ends as `Shown`, though the second call returns false; `Shown` and
    // then `Closed` stays `Shown`.
    const bool isLateReward = _showState != AdShowState::Waiting && how == AdShowState::Shown;
    if (isShown || isLateReward) _showState = how;
    return isShown;
}

}  // namespace Framework::Custom
