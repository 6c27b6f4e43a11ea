/*
 * Switches the component on only while its advertisement needs loading. The advertisement's events
 * lead to UpdateState, which decides that; OnUpdate then starts a request, and Load sets _retry to
 * say how long the next one waits.
 */
#include "app/ads/LoadAdSystem.h"

#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"

namespace Framework {

LoadAdSystem& LoadAdSystem::Initialize(IAd& ad) {
    GameObject& object = GameObject::Create("LoadAdSystem");
    World::Get().scenes.Keep(object);
    auto& loader = object.AddComponent<LoadAdSystem>();
    loader._ad = &ad;
    return loader;
}

void LoadAdSystem::OnStart() {
    if (!_ad) return SetEnabled(false);
    _ad->EnabledStateChanged.Add(this, &LoadAdSystem::UpdateState);
    _ad->LoadStateChanged.Add(this, &LoadAdSystem::UpdateState);
    UpdateState();
    // UpdateState leaves _retry at 0 when loading is needed, so without this the first request
    // would wait a minute.
    _retry = RetryDelay;
}

void LoadAdSystem::UpdateState() {
    const AdLoadState state = _ad->GetLoadState();
    const bool isNeeded = _ad->IsEnabled() && state != AdLoadState::Loading && state != AdLoadState::Loaded;
    // What was loaded once is replaced at once when it is gone.
    if (!isNeeded) _retry = std::numeric_limits<float>::max();
    SetEnabled(isNeeded);
}

void LoadAdSystem::OnUpdate() {
    // A failure may switch this on while _retry is still at its maximum; waiting for Load to end
    // lets its 0 or -60 count.
    if (!_loadTask.IsDone()) return;
    if (_ad->GetLoadState() == AdLoadState::Loaded) return SetEnabled(false);
    if (_retry < RetryDelay) {
        _retry += Time::UnscaledDelta();
    } else if (Device::Get().GetNetwork() != Network::None) {
        _cancellationTokenSource.emplace();
        _loadTask = Load(this, _cancellationTokenSource->GetToken());
    } else {
        // Offline, the network is asked again after 60 seconds, not in the next frame.
        _retry = 0;
    }
}

Task<> LoadAdSystem::Load(Ref<LoadAdSystem> self, CancellationToken token) {
    IAd& ad = *self->_ad;
    try {
        const AdLoadState state = co_await ad.RequestAsync(token);
        if (self && state != AdLoadState::Loaded) self->_retry = 0;
    } catch (const TaskCancelled&) {
    } catch (const std::exception& error) {
        Debug::LogErrorFormat("Exception during RequestAsync for ad {0}", ad.ToText());
        Debug::LogException(error);
        // Counting from -60 up to 60 makes two minutes, against one after a plain failure.
        if (self) self->_retry = -RetryDelay;
    }
}

void LoadAdSystem::OnDestroy() {
    if (_cancellationTokenSource) _cancellationTokenSource->Cancel();
}

}  // namespace Framework
