/*
 * Plays the particles for whoever the socket receives, then searches everything they carry for
 * clothesKey.
 */
#include "gadgets/shops/Karrow21ClothesScanner.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

void Karrow21ClothesScanner::OnStart() {
    if (characterSocket) characterSocket->onReceivedHandlerBase.Add(this, &Karrow21ClothesScanner::ScanCharacter);
}

void Karrow21ClothesScanner::ScanCharacter(Sockets::SocketBase*, Sockets::SocketHandlerBase* character) {
    if (scanCharacterParticle) scanCharacterParticle->Play();
    const auto things = character->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive);
    // An unset clothesKey matches nothing, since things without a tag are ruled out first. The
    // search includes inactive children.
    const auto matches = [this](const Draggable* thing) { return thing->keyTag && thing->keyTag == clothesKey; };
    if (std::ranges::any_of(things, matches)) onAnyClothMatch.Invoke();
}

}  // namespace Framework::Custom
