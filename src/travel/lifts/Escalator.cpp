#include "travel/lifts/Escalator.h"

#include "engine/core/Copy.h"
#include "engine/graphics/SortingGroup.h"
#include "rules/actions/ActionTransform.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

void Escalator::OnStart() {
    if (GameObject* stairs = animatorReference.GetGameObject())
        _animator = stairs->GetComponent<Actions::ActionBaseAnimator>();
    if (_animator) _animator->OnAnimationChange.Add(this, &Escalator::AnimatorOnAnimationChange);
    if (mainSocket) {
        mainSocket->onReceivedHandlerBase.Add(this, &Escalator::OnReceivedInMainSocket);
        mainSocket->onRemovedHandlerBase.Add(this, &Escalator::OnRemovedInMainSocket);
        SetOpen(mainSocket->GetCount() == 0);
    }
    // Those that were under way when the room was left go on.
    if (!socketsParent) return;
    for (Transform* step : std::vector(socketsParent->GetChildren()))
        if (auto* socket = step->GetComponent<Socket>()) ListenTo(*socket);
}

void Escalator::SetOpen(bool isOpen) {
    if (auto* area = mainSocket->GetComponent<Collider2D>()) area->SetEnabled(isOpen);
}

void Escalator::AnimatorOnAnimationChange(Actions::ActionBaseAnimator*, int index) {
    if (index != 0 || !mainSocket || !mainSocket->GetCount() || !socketToSpawn || !socketsParent) return;
    const Ref<SocketHandlerBase> rider = mainSocket->ElementAt(0);
    if (!rider || !rider->InSocket()) return;  // still on the way to its place
    GameObject& step = SpawnNewSocket();
    auto* socket = step.GetComponent<Socket>();
    mainSocket->TryToRemoveAll(false, false);
    if (!socket || !socket->TryToReceive(rider.Get(), nullptr, nullptr, nullptr)) {
        // It would belong to nobody.
        rider->DropInFront(mainSocket->zone.Get());
        return Object::Destroy(&step);
    }
    ListenTo(*socket);
    if (auto* way = step.GetComponent<Actions::ActionTransform>()) way->Execute();
}

GameObject& Escalator::SpawnNewSocket() {
    const auto steps = std::ranges::count_if(socketsParent->GetChildren(),
                                             [](const Transform* step) { return step->GetComponent<Socket>(); });
    GameObject& step = Copy(*socketToSpawn, spawnPosition, {}, socketsParent.Get());
    if (auto* group = step.GetComponent<SortingGroup>()) group->SetSortingOrder(static_cast<int32_t>(steps));
    return step;
}

void Escalator::ListenTo(Socket& step) {
    if (auto* way = step.GetComponent<Actions::ActionTransform>())
        way->m_transform.OnExecuteEnd.Add(this, [this, arrived = Ref<Socket>(&step)] {
            if (arrived) M_transform_OnExecuteEnd(*arrived);
        });
}

void Escalator::M_transform_OnExecuteEnd(Socket& step) {
    step.TryToRemoveAll(true, false);
    Object::Destroy(&step.GetGameObject());
}

}  // namespace Framework::Custom
