#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Core::Sockets {

/// A socket that shows one of the things that it holds. Once that is taken, the next one appears after a while.
class SocketQueueDisplay final : public Socket {
public:
    /// Which one is next: the last that came, the first, or any.
    enum class QueueType { LIFO, FIFO, Random };

    /// Seconds.
    float nextItemDelay = 10;
    QueueType type = QueueType::LIFO;
    /// Follows by itself what comes and goes.
    bool autoShowHide = true;

    Event<Draggable*> onQueueItemBecameVisible;
    Event<> onQueueEmpty;
    FrameworkEvent queueItemBecameVisible, queueEmpty;

    /// Shows the next thing now and answers it. None where there is nothing.
    Draggable* ShowNextInQueue(bool enableColliders);
    WIRED void ShowNextInQueue() { ShowNextInQueue(true); }
    /// Hides everything, and shows the next thing after the delay.
    WIRED void StartShowProcess();
    WIRED void HideQueueItems();
    /// The one that was shown last.
    Draggable* GetLastEnabledItem() const { return _lastEnabledItem.Get(); }

    void OnCreate() override;

private:
    void Queue_Received(SocketBase* from, SocketHandlerBase* handler);
    void Queue_Removed(SocketBase* from, SocketHandlerBase* handler);

    SAVED bool _showInvokeCalled = false;
    SAVED Ref<Draggable> _lastEnabledItem;
};

}  // namespace Framework::Core::Sockets
