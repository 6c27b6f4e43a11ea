#pragma once

#include "app/ads/IAd.h"
#include "engine/core/MainThread.h"

namespace Framework::Custom {

/// What the advertisements of all networks have in common: how they are loaded, and switched on and off.
class NetworkAd : public virtual IAd {
public:
    bool IsEnabled() const override { return _enabled; }
    void SetEnabled(bool enabled) override;
    AdLoadState GetLoadState() const override { return _loadState; }
    bool CanBeDisplayed() const override { return _loadState == AdLoadState::Loaded && _enabled; }
    std::string ToText() const override { return _type; }

protected:
    explicit NetworkAd(std::string type, bool enabled = true) : _type(std::move(type)), _enabled(enabled) {}

    /// It is told in the next task phase, with the state of then.
    void SetLoadState(AdLoadState state);
    /// Calls the SDK, and waits until it has an answer. An error while another load is under way.
    Task<AdLoadState> Load(CancellationToken token, std::function<void()> load, std::string alreadyLoading);

    /// For what an SDK tells: on any thread, and also once the advertisement is gone. The operation runs on the main
    /// thread.
    template <class Class, class... Arguments>
    auto Hear(void (Class::*operation)(Arguments...)) {
        return [life = std::weak_ptr<int>(_life), self = static_cast<Class*>(this), operation](Arguments... told) {
            MainThread::Run([=] {
                if (!life.expired()) (self->*operation)(told...);
            });
        };
    }
    void Note(const std::string& text) const;

private:
    const std::string _type;
    bool _enabled;
    AdLoadState _loadState = AdLoadState::None;
    std::shared_ptr<int> _life = std::make_shared<int>();
};

/// A banner of any network. It is seen only between `Show` and `Hide`.
class NetworkBannerAd : public NetworkAd, public IBannerAd {
public:
    void SetEnabled(bool enabled) override;
    bool Show() override;
    void Hide() override;
    bool IsVisible() const override { return _isVisible; }

protected:
    explicit NetworkBannerAd(std::string type, std::string notReady)
        : NetworkAd(std::move(type)), _notReady(std::move(notReady)) {}

    // The SDK's part.
    virtual void Open() = 0;
    virtual void Close() = 0;
    /// The SDK has put a new picture in its place, which nobody sees yet.
    void Loaded();

private:
    const std::string _notReady;
    bool _isVisible = false;
};

}  // namespace Framework::Custom
