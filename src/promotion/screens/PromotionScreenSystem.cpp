#include "promotion/screens/PromotionScreenSystem.h"

#include "engine/core/Copy.h"
#include "framework/core/Debug.h"
#include "promotion/CrossPromoCoreBehaviour.h"
#include "promotion/ScriptableCrossPromoEvents.h"
#include "rooms/RoomManager.h"

namespace Services {
namespace {

/// Apps ask each other for rooms, so one may open below the view.
bool IsInAnyRoom() {
    const auto* rooms = FindManager<RoomManager>();
    return rooms && rooms->GetCurrentRoom() && !rooms->IsInMainMenu();
}

}  // namespace

PromotionScreenSystemBase::PromotionScreenSystemBase(CrossPromoServices services, Ref<PrefabProvider> prefabProvider)
    : _services(std::move(services)), _prefabProvider(prefabProvider) {
    if (!_prefabProvider) throw std::invalid_argument("Missing: prefabProvider");
    if (!_services.CrossPromoCore) throw std::invalid_argument("Missing: crossPromoCore");
    if (!_services.FileClientCore) throw std::invalid_argument("Missing: fileClientCore");
}

Task<> PromotionScreenSystemBase::ShowAsync() {
    if (!IsVisible()) {
        _loading = {};
        _showView = ShowView(shared_from_this(), _loading.GetToken());
    }
    return _showView;
}

void PromotionScreenSystemBase::Dispose() {
    _loading.Cancel();
    Object::Destroy(_instance.Get());
}

Task<> PromotionScreenSystemBase::ShowView(std::shared_ptr<PromotionScreenSystemBase> self, CancellationToken token) {
    const Ref<GameObject> prefab = co_await self->_prefabProvider->LoadPrefabAsync(token);
    if (self->_prefabProvider) self->_prefabProvider->Unload();
    token.ThrowIfCancelled();
    if (!prefab) {
        Debug::LogError("Could not load integrated view prefab!");
        co_return;
    }
    // The template is switched off: the view starts when it has all it needs.
    GameObject& object = Copy(*prefab);
    self->_instance = &object;
    ICrossPromoScreen* screen = self->FindScreen(object);
    if (!screen) {
        Debug::LogErrorFormat("Game object {0} does not have a {1} on it!", &object, "T");
        co_return;
    }
    static_cast<CrossPromoServices&>(*screen) = self->_services;
    World::Get().scenes.Keep(object);
    object.SetActive(true);
    self->ScreenCreated(*screen);
    screen->Show();
    while (self->_instance && !IsInAnyRoom()) co_await NextFrame{};
    self->Dispose();
}

}  // namespace Services
