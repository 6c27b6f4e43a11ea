#include "gadgets/creatures/Kr20InsectSpawner.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

void Kr20InsectSpawner::OnStart() {
    if (std::exchange(firstStart, false)) availableInsects = insectsToSpawn;
    const auto listen = [this](auto& forward, auto& back) {
        (triggerOnExecute ? forward : back).Add(this, &Kr20InsectSpawner::SpawnInsect);
    };
    if (actionTransform) listen(actionTransform->m_transform.OnExecuteEnd, actionTransform->m_transform.OnRevertEnd);
    if (animator) listen(animator->OnAnimationExecuteEnd, animator->OnAnimationRevertEnd);
    if (auto* socket = parentTransform ? parentTransform->GetComponent<Socket>() : nullptr) {
        socket->onReceivedHandlerBase.Add(this, &Kr20InsectSpawner::ShowWhoIsIn);
        socket->onRemovedHandlerBase.Add(this, &Kr20InsectSpawner::ShowWhoIsIn);
    }
    ShowWhoIsIn();
}

void Kr20InsectSpawner::ShowWhoIsIn() {
    auto* socket = parentTransform ? parentTransform->GetComponent<Socket>() : nullptr;
    bool isSomebodyCaught = false;
    for (int i = 0; socket && i < socket->GetCount(); ++i)
        isSomebodyCaught |= socket->ElementAt(i)->GetGameObject().IsActiveSelf();
    for (size_t i = 0; i < std::min(insectsInside.size(), insectsToSpawn.size()); ++i)
        if (insectsInside[i])
            insectsInside[i]->SetActive(!isSomebodyCaught && std::ranges::find(availableInsects, insectsToSpawn[i]) !=
                                                                 availableInsects.end());
}

void Kr20InsectSpawner::TakeBack(Kr20Insect& kind) {
    availableInsects.push_back(&kind);
    ShowWhoIsIn();
}

Kr20Insect* Kr20InsectSpawner::GetRandomInsect() const {
    return availableInsects.empty() ? nullptr : World::Get().random.Pick(availableInsects).Get();
}

void Kr20InsectSpawner::SpawnInsect() {
    Kr20Insect* kind = GetRandomInsect();
    if (!kind || !parentTransform) return;
    // Where the template stands, seen from the place that it comes out of.
    Kr20Insect& insect = Copy(*kind, *parentTransform);
    insect.GetTransform().SetRotation({});
    insect.prefab = kind;
    std::erase(availableInsects, kind);
    ShowWhoIsIn();
    insect.InitializeInsect(*this);
}

}  // namespace Framework::Custom
