#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// The pole of a fishing rod: it bends as long as something hangs on the hook of its bait.
class BendingPole : public Behaviour {
public:
    Ref<SpriteRenderer> pole;
    Ref<Sprite> straight, bent;
    /// Takes the bait, which has the hook.
    Ref<Socket> end;

    void OnStart() override;

private:
    void BaitCame(SocketBase* end, SocketHandlerBase* bait);
    void BaitLeft(SocketBase* end, SocketHandlerBase* bait);
    void Bend();
};

}  // namespace Framework::Custom
