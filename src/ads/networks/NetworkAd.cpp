/*
 * Keeps the load state and the visibility that advertisements share, and raises events when they
 * change. `Load` sets `Loading`, calls the SDK and then looks at the state once a frame until a
 * handler has changed it through `SetLoadState`. Banners add `Show` and `Hide`, which call the
 * SDK's part and then tell the listeners.
 */
#include "ads/networks/NetworkAd.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

void NetworkAd::SetEnabled(bool enabled) {
    if (std::exchange(_enabled, enabled) != enabled) EnabledStateChanged(enabled);
}

void NetworkAd::SetLoadState(AdLoadState state) {
    _loadState = state;
    // The weak pointer guards `this`, as the advertisement may be gone before the call runs.
    MainThread::Run([this, life = std::weak_ptr<int>(_life)] {
        if (!life.expired()) LoadStateChanged(_loadState);
    });
}

Task<AdLoadState> NetworkAd::Load(CancellationToken token, std::function<void()> load, std::string alreadyLoading) {
    if (_loadState == AdLoadState::Loading) throw std::runtime_error(alreadyLoading);
    // Set before `load()`: an SDK that answers within the call would otherwise have its answer
    // overwritten.
    SetLoadState(AdLoadState::Loading);
    try {
        load();
        while (_loadState == AdLoadState::Loading) {
            token.ThrowIfCancelled();
            co_await NextFrame{};
        }
    } catch (...) {
        // Errors from `load()` end here too. Left at `Loading`, the advertisement would refuse
        // each later load.
        SetLoadState(AdLoadState::LoadCanceled);
        throw;
    }
    co_return _loadState;
}

void NetworkAd::Note(const std::string& text) const { Debug::LogInfo(_type + " " + text); }

// Banners -------------------------------------------------------------------------------------------------------------

void NetworkBannerAd::SetEnabled(bool enabled) {
    NetworkAd::SetEnabled(enabled);
    if (!enabled) Hide();
}

bool NetworkBannerAd::Show() {
    if (!CanBeDisplayed()) {
        Debug::LogWarning(_notReady);
        return false;
    }
    Open();
    _isVisible = true;
    VisibleStateChanged(this, true);
    return true;
}

void NetworkBannerAd::Hide() {
    // Hiding a hidden banner neither calls the SDK nor raises an event.
    if (!std::exchange(_isVisible, false)) return;
    Close();
    VisibleStateChanged(this, false);
}

void NetworkBannerAd::Loaded() {
    Note("AdReady");
    _isVisible = false;
    SetLoadState(AdLoadState::Loaded);
}

}  // namespace Framework::Custom
