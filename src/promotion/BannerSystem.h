#pragma once

#include "promotion/BaseBanner.h"

namespace Services {

using Framework::Custom::PrefabProvider;

/// Owns one banner: makes it from a template when it is first wanted, then shows and hides it. Make it with
/// `std::make_shared<BannerSystem<CornerBanner>>(services, provider)`, and dispose of it with whatever wanted it: the
/// banner outlives scenes.
class BannerSystemBase : public std::enable_shared_from_this<BannerSystemBase> {
public:
    /// The configuration, the files and the events have to be there. Without a provider it waits for one.
    BannerSystemBase(CrossPromoServices services, Ref<PrefabProvider> prefabProvider);
    virtual ~BannerSystemBase() = default;

    /// What the banner tells when it is shown: whether it has any games.
    Event<bool> Display;

    const CrossPromoServices& GetServices() const { return _services; }
    /// Hidden, the banner stays for the next time.
    void SetShow(bool show);
    /// Has the banner made, or takes it away.
    void SetLoadBanner(bool loadBanner);
    /// Another template takes the place of the one that is there.
    void SetProvider(Ref<PrefabProvider> provider);
    void Dispose() { UnloadBanner(); }

protected:
    BaseBanner* GetBanner() const { return _screen.Get(); }
    virtual BaseBanner* FindBanner(GameObject& object) const = 0;
    /// The banner has what it leans on, and is about to be switched on.
    virtual void BannerCreated(BaseBanner& banner) = 0;

private:
    static Task<> LoadBannerAsync(std::shared_ptr<BannerSystemBase> self, Ref<PrefabProvider> provider);
    void LoadBanner();
    void UnloadBanner();

    CrossPromoServices _services;
    Ref<PrefabProvider> _prefabProvider;
    Ref<BaseBanner> _screen;
    Ref<GameObject> _screenObject;
    bool _loadBanner = false, _show = false;
    std::optional<CancellationSource> _loadBannerCancellationTokenSource;
    Subscription _relay;
};

template <class T>
class BannerSystem : public BannerSystemBase {
public:
    using BannerSystemBase::BannerSystemBase;
    /// Tells each banner that is made, before it is switched on.
    Event<T&> Loaded;
    /// None until it is made.
    T* GetScreen() const { return static_cast<T*>(GetBanner()); }

protected:
    /// For derived systems that listen to their banner.
    virtual void InstanceCreated(T&) {}

private:
    BaseBanner* FindBanner(GameObject& object) const override {
        return object.GetComponentInChildren<T>(Include::Inactive);
    }
    void BannerCreated(BaseBanner& banner) override {
        InstanceCreated(static_cast<T&>(banner));
        Loaded(static_cast<T&>(banner));
    }
};

}  // namespace Services
