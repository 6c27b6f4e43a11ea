#pragma once

#include "framework/sound/AudioController.h"
#include "gadgets/food/FoodItem.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Cooks all the food that lies on its grate while its fire burns. Whatever is put there lights it; a switch puts it out.
class Grill : public Behaviour {
public:
    Ref<Socket> foodSocket;
    Ref<Clickable> grillSwitch;
    Ref<AudioClip> fireAudioClip;
    FrameworkEvent OnStartGrill, OnStopGrill;
    /// Whether anything lies over the fire, told with each change of the one or the other.
    FrameworkEvent OnGrillNotEmpty, OnGrillEmpty;
    bool isGrillOn = false;

    WIRED void StartGrill();
    WIRED void StopGrill();
    WIRED void ToggleGrill();

    void OnStart() override;

private:
    void FoodReceived(SocketBase*, SocketHandlerBase* item);
    void FoodRemoved(SocketBase*, SocketHandlerBase* item);
    void TellWhetherEmpty();
    void CookAll();

    std::vector<Ref<FoodItem>> _foodItems;  // the oldest first
    Ref<AudioController> _fire;
};

}  // namespace Framework::Custom
