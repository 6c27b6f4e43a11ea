#pragma once

#include "app/services/Handles.h"
#include "engine/core/Component.h"

namespace Services {

using namespace Framework;

/// Asks for the banners while the child is in the main menu: neither before the town has opened, nor behind the loading
/// screen.
class CrossPromoEnabler : public Behaviour {
public:
    Ref<ScriptableHandle> CornerBannerShowHandle, VerticalBannerShowHandle, CarouselBannerShowHandle;

    void OnStart() override;

private:
    Routine FollowRooms();
    void Enable();
    void Disable() { _handles.DisposeHandles(); }

    HandleList _handles;
    bool _canEnable = false;  // the town has opened
};

}  // namespace Services
