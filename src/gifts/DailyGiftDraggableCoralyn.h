#pragma once

#include "engine/audio/AudioClip.h"
#include "gifts/DailyGiftDraggable.h"

namespace Framework::Actions {
class ActionBaseAnimator;
}
namespace Framework::Core {
class Clickable;
}
namespace Framework::Core::Sockets {
class Socket;
}

namespace Framework::Custom {

/// A gift from a treasure chest. The chest opens, and a bubble carries it up and bursts.
///
/// A socket holds the gift, and the bubble is what the socket stands in. Chest and bubble stand below a `Clickable`.
class DailyGiftDraggableCoralyn : public DailyGiftDraggable {
public:
    Ref<AudioClip> bubbleBurst;

    void GiveGift() override;
    void OnStart() override;

private:
    void Init();
    void OpenChest();
    void ReleaseBubble();
    void CloseChest();
    /// The bubble bursts, and the gift falls out of it: at the latest before the room is saved.
    void SafeRelease();

    Ref<Transform> _bubble;
    Ref<Sockets::Socket> _socket;
    Ref<Clickable> _clickable;
    Ref<Actions::ActionBaseAnimator> _chestAnimator;
};

}  // namespace Framework::Custom
