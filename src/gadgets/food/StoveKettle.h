#pragma once

#include "rules/actions/ActionAudioControl.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Stands on a plate of a stove and lets a kettle with enough water whistle there. Whether the plate is hot says the
/// `DataHolderBool` beside it; whoever changes that calls `Play` or `Stop`.
class StoveKettle : public Behaviour {
public:
    /// With less in it nothing whistles.
    float amountValue = 0.35f;
    Ref<Actions::ActionAudioControl> whistleSound;

    /// Three seconds from now, if a kettle stands there and all is right.
    WIRED void Play();
    /// Five seconds from now.
    WIRED void Stop();

    void OnStart() override;

private:
    void SocketReceive(SocketBase*, SocketHandlerBase*) { Play(); }
    void SocketRemove(SocketBase*, SocketHandlerBase*) {
        if (IsActiveAndEnabled()) Stop();
    }
    bool IsReady() const;
    void Whistle();
    void FallSilent();

    /// The last kettle that was found there.
    SAVED Ref<Draggable> draggable;
};

}  // namespace Framework::Custom
