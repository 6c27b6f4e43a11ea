#include "promotion/handlers/CrossPromoEnabler.h"

#include "app/ui/SplashAnimation.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"

namespace Services {

void CrossPromoEnabler::OnStart() { StartRoutine(FollowRooms()); }

Routine CrossPromoEnabler::FollowRooms() {
    co_await ManagerRunner::Arrival();
    auto* rooms = FindManager<RoomManager>();
    if (!rooms) co_return;
    rooms->OnLoadingScreenShow.Add(this, &CrossPromoEnabler::Disable);
    rooms->OnLoadingScreenHide.Add(this, &CrossPromoEnabler::Enable);
    // It is gone when it has played, and leaves without a word where it doesn't play.
    const Ref<UI::SplashAnimation> splash = World::Get().scenes.FindFirst<UI::SplashAnimation>(Include::Inactive);
    while (splash) co_await NextFrame{};
    _canEnable = true;
    Enable();
}

void CrossPromoEnabler::Enable() {
    Disable();
    const auto* rooms = FindManager<RoomManager>();
    if (!_canEnable || !rooms || !rooms->IsInMainMenu()) return;
    for (const Ref<ScriptableHandle>& banner :
         {CornerBannerShowHandle, VerticalBannerShowHandle, CarouselBannerShowHandle})
        if (banner) _handles.Add(banner->GetHandle());
}

}  // namespace Services
