#pragma once

#include "framework/sound/AudioController.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A place to sleep on the same object: whoever lies there snores now and then, each in the own voice.
class CharactersSnoring : public Behaviour {
public:
    /// Of men, of boys, of women and girls, and of babies.
    Ref<AudioClip> adultMaleClip, malesClip, femalesClip, babyClip;

    /// Of whoever sleeps here.
    WIRED void PlaySounds();
    /// Half the time it is yes.
    WIRED bool DoPlaySound();

    void OnStart() override;
    void OnDisable() override { Remove(nullptr, nullptr); }

private:
    Routine Prepare();
    void Receive(SocketBase* place, SocketHandlerBase* item);
    void Remove(SocketBase* place, SocketHandlerBase* item);
    Routine Snore();
    void StopSounds();

    Ref<AudioController> _adultMale, _males, _females, _baby;
    Ref<Socket> _socket;
    RoutineHandle _snoring;
};

}  // namespace Framework::Custom
