#include "ambience/magic/CharactersSnoring.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "engine/core/World.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

constexpr float kSnoringSeconds = 5, kSilentSeconds = 5;

void CharactersSnoring::OnStart() { StartRoutine(Prepare()); }

Routine CharactersSnoring::Prepare() {
    co_await Seconds{0.3f};
    _adultMale = ReserveSoundAt(*this, adultMaleClip, true);
    _males = ReserveSoundAt(*this, malesClip, true);
    _females = ReserveSoundAt(*this, femalesClip, true);
    _baby = ReserveSoundAt(*this, babyClip, true);
    _socket = GetComponent<Socket>();
    if (!_socket) co_return;
    _socket->onReceivedHandlerBase.Add(this, &CharactersSnoring::Receive);
    _socket->onRemovedHandlerBase.Add(this, &CharactersSnoring::Remove);
    Receive(nullptr, nullptr);  // somebody may have slept here all along
}

void CharactersSnoring::Receive(SocketBase*, SocketHandlerBase*) {
    if (!_socket->GetComponentInChildren<CharacterController>()) return;
    StopRoutine(_snoring);
    _snoring = StartRoutine(Snore());
}

void CharactersSnoring::Remove(SocketBase*, SocketHandlerBase*) {
    StopRoutine(_snoring);
    StopSounds();
}

Routine CharactersSnoring::Snore() {
    while (true) {
        if (DoPlaySound()) {
            PlaySounds();
            co_await Seconds{kSnoringSeconds};
        }
        StopSounds();
        co_await Seconds{kSilentSeconds};
    }
}

bool CharactersSnoring::DoPlaySound() { return World::Get().random.Integer(0, 2) == 1; }

void CharactersSnoring::PlaySounds() {
    const auto* character = _socket ? _socket->GetComponentInChildren<CharacterController>() : nullptr;
    if (!character) return;
    const bool isMale = character->GetGender() == CharacterGender::Male;
    const Ref<AudioController>& voice = character->GetAge() == CharacterAge::Baby    ? _baby
                                        : !isMale                                    ? _females
                                        : character->GetAge() == CharacterAge::Adult ? _adultMale
                                                                                     : _males;
    if (voice) voice->Play();
}

void CharactersSnoring::StopSounds() {
    for (const Ref<AudioController>& voice : Live(_adultMale, _males, _females, _baby)) voice->Stop();
}

}  // namespace Framework::Custom
