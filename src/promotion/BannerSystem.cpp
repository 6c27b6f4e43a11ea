#include "promotion/BannerSystem.h"

#include "engine/core/Copy.h"
#include "framework/core/Debug.h"
#include "promotion/CrossPromoCoreBehaviour.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {

BannerSystemBase::BannerSystemBase(CrossPromoServices services, Ref<PrefabProvider> prefabProvider)
    : _services(std::move(services)), _prefabProvider(prefabProvider) {
    if (!_services.CrossPromoCore) throw std::invalid_argument("Missing: crossPromoCore");
    if (!_services.FileClientCore) throw std::invalid_argument("Missing: fileClientCore");
    if (!_services.Events) throw std::invalid_argument("Missing: events");
}

void BannerSystemBase::SetShow(bool show) {
    if (std::exchange(_show, show) == show) return;
    if (show) SetLoadBanner(true);
    if (_screen) _screen->SetCanShow(show);
}

void BannerSystemBase::SetLoadBanner(bool loadBanner) {
    if (std::exchange(_loadBanner, loadBanner) == loadBanner) return;
    loadBanner ? LoadBanner() : UnloadBanner();
}

void BannerSystemBase::SetProvider(Ref<PrefabProvider> provider) {
    if (provider == _prefabProvider) return;
    UnloadBanner();
    _prefabProvider = provider;
    if (_show || _loadBanner) LoadBanner();
}

void BannerSystemBase::LoadBanner() {
    if (_prefabProvider) LoadBannerAsync(shared_from_this(), _prefabProvider);
}

void BannerSystemBase::UnloadBanner() {
    if (_loadBannerCancellationTokenSource) _loadBannerCancellationTokenSource->Cancel();
    _loadBannerCancellationTokenSource.reset();
    Object::DestroyNow(_screenObject.Get());  // what it leans on may be gone in a moment
    _screen = nullptr;
    _screenObject = nullptr;
    if (_prefabProvider) _prefabProvider->Unload();
}

Task<> BannerSystemBase::LoadBannerAsync(std::shared_ptr<BannerSystemBase> self, Ref<PrefabProvider> provider) {
    const CancellationToken token = self->_loadBannerCancellationTokenSource.emplace().GetToken();
    const Ref<GameObject> prefab = co_await provider->LoadPrefabAsync(token);
    if (token.IsCancelled()) co_return;
    if (!prefab) {
        Debug::LogError("Could not load corner banner prefab!");
        provider->Unload();
        co_return;
    }
    // The template is switched off: the banner starts when it has all it needs.
    GameObject& object = Copy(*prefab);
    BaseBanner* banner = self->FindBanner(object);
    if (!banner) {
        Debug::LogErrorFormat("Game object {0} does not have a {1} on it!", &object, "T");
        provider->Unload();
        co_return;
    }
    self->_screen = banner;
    self->_screenObject = &object;
    static_cast<CrossPromoServices&>(*banner) = self->_services;
    banner->SetCanShow(self->_show);
    self->BannerCreated(*banner);
    if (token.IsCancelled()) co_return;  // who heard of it wants none
    BannerSystemBase* system = self.get();
    self->_relay = banner->Display.Add([system](bool isShown) { system->Display(isShown); });
    World::Get().scenes.Keep(object);
    object.SetActive(true);
}

}  // namespace Services
