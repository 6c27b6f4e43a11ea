#pragma once

#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"
#include "parts/ParticleSystemEntity.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Looks at whoever is put onto its plate, and tells if they wear a certain kind of clothes.
class Karrow21ClothesScanner final : public Behaviour {
public:
    /// What the clothes have as their own tag.
    Ref<KeyTag> clothesKey;
    Ref<Sockets::Socket> characterSocket;
    Ref<ParticleSystemEntity> scanCharacterParticle;
    /// Once for each person, whatever else they wear.
    FrameworkEvent onAnyClothMatch;

    void OnStart() override;

private:
    void ScanCharacter(Sockets::SocketBase*, Sockets::SocketHandlerBase* character);
};

}  // namespace Framework::Custom
