#pragma once

#include "framework/managers/RoomManagerBase.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core {

/// Empties sockets whose things are not to be kept: the bubbles of a bath, a dispenser's next ticket.
class SocketAutoDiscarder final : public Behaviour {
public:
    enum class DiscardOptions { BeforeSave = 0, OnDestroyed = 1 };

    /// Each time before the room is saved, or once, when the object goes.
    DiscardOptions discardOptions = DiscardOptions::BeforeSave;
    std::vector<Ref<Socket>> sockets;
    /// What was in them falls out in front.
    bool drop = true;
    /// Whenever the room is opened, it starts with emptying switched on.
    bool resetOnStart = true;

    WIRED void ShouldDiscard(bool activate) { _shouldDiscard = activate; }
    /// Empties them now.
    WIRED void DiscardItems();

    void OnCreate() override;
    void OnDestroy() override;

private:
    void HandleBeforeSave() { DiscardIf(DiscardOptions::BeforeSave); }
    void DiscardIf(DiscardOptions occasion);

    SAVED bool _shouldDiscard = true;
};

}  // namespace Framework::Core
