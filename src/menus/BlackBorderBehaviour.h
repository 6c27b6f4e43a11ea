#pragma once

#include "engine/core/Component.h"
#include "menus/BlackBorderUiBehaviour.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// Tells it about banners for as long as it is switched on.
class BlackBorderBehaviour : public Behaviour {
public:
    Ref<BlackBorderUiBehaviour> blackBorderUi;

    void OnCreate() override { SetBannerVisible(false); }
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetBannerVisible(bool visible);
    void RoomLoaded(Room*);
};

}  // namespace Framework::Custom
