#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/ui/PointerEvents.h"
#include "menus/BaseMenuItem.h"

namespace Framework::Custom {

/// Today's gift, which waits in the corner and hops now and then until it is opened. The drawer hides it.
class MenuCollectLater : public BaseMenuItem, public IPointerDownHandler, public IPointerUpHandler {
public:
    static constexpr float MINIMUM_SCALE_VALUE = 0.8f, MAXIMUM_SCALE_VALUE = 1.2f;
    static constexpr float JUMP_TWEEN_DURATION = 0.25f, JUMP_TWEEN_MAX_Y = 25;
    static constexpr float JUMP_TWEEN_MIN_DELAY = 5, JUMP_TWEEN_MAX_DELAY = 10;
    static constexpr float FLIGHT_DURATION = 0.7f, FLIGHT_SCALE = 1.4f;

    Ref<AudioClip> giftPointerUpSound;
    /// A gift is waiting: the button comes back wherever one can play.
    UNSAVED bool WasShown = false;

    /// Comes to its corner from a place on the screen, in pixels: there the child has seen it last.
    void FlyFrom(Vector2 pixel);

    void Show() override;
    void Hide() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnStart() override;

private:
    void Collected();
    void DrawerOpened(int32_t);
    void DrawerClosed(int32_t);
    void Jump();
    /// Down on the ground again, as large as it is.
    void Rest();

    bool _hiddenByMenuCharacter = false;
    Vector3 _ground;
};

}  // namespace Framework::Custom
