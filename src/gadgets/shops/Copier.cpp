/*
 * Filters what the glass accepts and, on CopyObject, has the spawner clone the first paper there,
 * then offers the clone to the tray or lets it fall.
 */
#include "gadgets/shops/Copier.h"

#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void Copier::OnStart() {
    if (socket) socket->shouldReceiveSocketHandler.Add(this, &Copier::TakesPaper);
}

bool Copier::IsPaper(Sockets::SocketHandlerBase* handler) {
    auto* tags = handler ? handler->GetComponent<Actions::DataHolderKeyTag>() : nullptr;
    const KeyTag* tag = tags ? tags->GetValue() : nullptr;
    return tag && tag->GetName().find("PaperKey") != std::string::npos;
}

void Copier::CopyObject() {
    if (!socket || !spawner || socket->GetCount() == 0) return;
    Sockets::SocketHandlerBase* paper = socket->ElementAt(0);
    if (!IsPaper(paper)) return;
    // Remembered because SpawnItem may make nothing: the last spawned object is then still the
    // earlier copy, which must not be handled again.
    const Ref<GameObject> before = spawner->GetLastSpawned();
    spawner->SetItem(&paper->GetGameObject());
    spawner->SpawnItem();
    GameObject* copy = spawner->GetLastSpawned();
    if (!copy || copy == before) return;
    auto* handler = copy->GetComponent<Sockets::SocketHandlerBase>();
    handler->RemovedFromSocket(socket.Get(), true);
    // A tray that is unset or refuses the copy leads to the fall below.
    if (spawnInSocket && spawnInSocket->TryToReceive(copy)) return;
    if (auto* thing = copy->GetComponent<Draggable>()) thing->BeginFall();
}

}  // namespace Framework::Custom
