#pragma once

#include "framework/core/Tags.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Custom {

class CharacterController;

/// A drum kit with a seat. It sounds as long as whoever sits there holds a drumstick. Its sound runs all the time, beside
/// the seat's socket, and is only turned up and down.
class DrumsController final : public Behaviour {
public:
    UNSAVED Ref<RoomManager> roomManager;
    /// The drummer, and the hands.
    Ref<CharacterController> characterController;
    Ref<Socket> handRight, handLeft;
    /// Seen while it sounds.
    Ref<ParticleSystemEntity> psEntity;
    /// What makes a thing a drumstick.
    Ref<KeyTag> keyTag;
    FrameworkEvent OnMusicPlay, OnMusicStop;

    bool IsInHand();
    WIRED void CheckForDrumStick();
    WIRED void StopBehaviour();
    void TogglePs(bool play);

    void OnCreate() override;
    void OnStart() override;

private:
    void FindParts();
    void OnRoomLoad();
    void SocketReceive(SocketBase*, SocketHandlerBase* handler);
    void SocketRemove(SocketBase*, SocketHandlerBase* handler);
    void HandRemove(SocketBase*, SocketHandlerBase*);
    bool HoldsDrumstick(const Ref<Socket>& hand) const;
    /// A record has drums of its own, at another speed: whoever drums to it is heard again after it.
    void JoinMusic();
    /// One hand after the other, as long as it sounds.
    void Beat();
    void ReadHands();
    void ListenToHands(bool listen);

    Ref<Socket> socketDrum;
    Ref<Actions::ActionAudioControl> audioControl;
    bool _isRightHandNext = false;
};

}  // namespace Framework::Custom
