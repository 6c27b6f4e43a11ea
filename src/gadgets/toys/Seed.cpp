/*
 * Ties a seed to the plant whose socket receives it: it passes on what grows, hides if told to,
 * and waits for the plant to be cleared. It listens to one plant at a time, and seedPlant marks
 * that link. When the plant is cleared, the seed leaves its socket and has its draggable
 * destroyed.
 */
#include "gadgets/toys/Seed.h"

#include "framework/core/SocketTagValues.h"
#include "gadgets/toys/SeedPlant.h"

namespace Framework::Custom {

void Seed::OnStart() {
    SeedBase::OnStart();
    auto* handler = draggable ? draggable->GetComponent<DraggableSocketHandler>() : nullptr;
    if (handler) handler->onReceivedBySocket.Add(this, &Seed::SocketHandler_onReceivedBySocket);
    // A seed that already has its plant at the start has to listen to it anew.
    if (draggable && seedPlant) seedPlant->OnDestroyed.Add(this, &Seed::SeedPlant_OnDestroyed);
}

void Seed::SocketHandler_onReceivedBySocket(Socket* socket) {
    if (!socket->HasTag(SocketTagValues::MISC_SEED())) return;
    auto* plant = socket->GetComponent<SeedPlant>();
    if (!plant) return;
    if (plant->isGrowing || plant->grown) {
        socket->TryToRemove(&GetGameObject(), true, true);
        return;
    }
    LeavePlant();
    seedPlant = plant;
    SetupPlant();
    if (draggable->draggableRigidbody2D) draggable->draggableRigidbody2D->SetSimulated(canTakeOut);
    if (hideOnReceive) GetGameObject().SetActive(false);
    plant->OnDestroyed.Add(this, &Seed::SeedPlant_OnDestroyed);
    OnPlanted();
    Planted.Invoke();
}

void Seed::LeavePlant() {
    if (seedPlant) seedPlant->OnDestroyed.Remove(this, &Seed::SeedPlant_OnDestroyed);
    seedPlant = nullptr;
}

// It may still be asleep since the room was opened.
void Seed::SeedPlant_OnDestroyed() {
    // ResetPlant can reach a seed twice, through the event and by a direct call. LeavePlant clears
    // the field, so the second call ends here.
    if (!seedPlant) return;
    LeavePlant();
    auto* handler = GetComponent<DraggableSocketHandler>();
    if (Socket* socket = handler ? handler->GetCurrentSocket() : nullptr) socket->TryToRemoveAll(false, true);
    GetTransform().SetParent(nullptr);
    if (auto* thing = GetComponent<Draggable>()) thing->DestroyMe();
    OnPlantDestroyed();
    PlantDestroyed.Invoke();
}

}  // namespace Framework::Custom
