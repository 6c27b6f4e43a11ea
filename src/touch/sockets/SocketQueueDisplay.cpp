/*
 * Keeps the items of a socket hidden except for one chosen by the queue type. An arrival shows the
 * next item at once, while a removal hides all and schedules the next by name after nextItemDelay.
 * _showInvokeCalled is saved and marks such a wait.
 */
#include "touch/sockets/SocketQueueDisplay.h"

#include "engine/core/World.h"
#include "engine/physics/Rigidbody2D.h"
#include "touch/Draggable.h"

namespace Framework::Core::Sockets {

void SocketQueueDisplay::OnCreate() {
    Socket::OnCreate();
    if (autoShowHide) {
        onReceivedHandlerBase.Add(this, &SocketQueueDisplay::Queue_Received);
        onRemovedHandlerBase.Add(this, &SocketQueueDisplay::Queue_Removed);
    }
    // A wait that was pending when the state was saved starts again with the full delay.
    if (_showInvokeCalled) StartShowProcess();
}

void SocketQueueDisplay::StartShowProcess() {
    HideQueueItems();
    CallLater("ShowNextInQueue", nextItemDelay);
    _showInvokeCalled = true;
}

void SocketQueueDisplay::HideQueueItems() {
    for (const auto& element : Live(elements)) {
        ToggleElement(element.Get(), false);
        // The zero scale hides the item in addition to the toggle; ShowNextInQueue has to undo
        // both.
        element->GetTransform().SetLocalScale({});
    }
}

Draggable* SocketQueueDisplay::ShowNextInQueue(bool enableColliders) {
    if (GetCount() == 0) return nullptr;
    // The last index is the LIFO choice and stays unless one of the other types replaces it.
    int index = GetCount() - 1;
    if (type == QueueType::FIFO) index = 0;
    if (type == QueueType::Random) index = World::Get().random.Integer(0, GetCount());
    _showInvokeCalled = false;
    SocketHandlerBase* next = elements[index].Get();
    if (!next) return nullptr;
    next->GetTransform().SetLocalScale(Vector3::one);
    ToggleElement(next, enableColliders);
    _lastEnabledItem = next->GetComponent<Draggable>();
    onQueueItemBecameVisible(_lastEnabledItem.Get());
    queueItemBecameVisible.Invoke();
    return _lastEnabledItem.Get();
}

void SocketQueueDisplay::Queue_Received(SocketBase*, SocketHandlerBase*) {
    HideQueueItems();
    ShowNextInQueue(true);
    // A wait begun by an earlier removal would otherwise show another item on top of this one.
    CancelCalls("ShowNextInQueue");
}

void SocketQueueDisplay::Queue_Removed(SocketBase*, SocketHandlerBase*) {
    if (autoShowHide) StartShowProcess();
    if (GetCount() > 0) return;
    onQueueEmpty();
    queueEmpty.Invoke();
}

}  // namespace Framework::Core::Sockets
