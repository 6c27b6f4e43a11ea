#pragma once

#include "engine/tween/Tween.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Whoever is put into the goal runs to where the next ball will come, and is sometimes there in time.
class Karrow21_FootBallGatekeeper : public Behaviour {
public:
    Ref<Socket> gateKeeperSocket;
    /// The slowest and the fastest, in units a second.
    Vector2 keeperRangeSpeed;

    void DefendGate(float x);

    void OnStart() override;

private:
    void KeeperRemoved() { _run.Kill(); }

    Tween _run;
};

}  // namespace Framework::Custom
