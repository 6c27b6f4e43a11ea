#pragma once

#include <unordered_map>

#include "framework/managers/RoomManagerBase.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core::Sockets {

/// What becomes of the sockets of a thing that comes into another socket: a tray with cups, a character with hands.
struct RECORD SocketElementsHandlerModule {
    /// Empties them, or hides what they hold.
    enum class EffectType { Discard, Hide };

    /// The inner sockets that it is about.
    std::vector<Ref<SocketTag>> tags;
    EffectType effectType = EffectType::Discard;
    /// They take and give nothing meanwhile.
    bool disableSocket = true;

    bool HasValidTags(const Socket& inner) const { return inner.HasTag(tags); }
    void Execute(Socket& inner) const;
    /// What was emptied stays empty.
    void Revert(Socket& inner) const;
};

/// Empties or hides what things hold while they are over this socket or in it.
class SocketElementsHandler final : public Behaviour {
public:
    enum class ContextType { OnEnter, OnReceiving, OnReceived };

    ContextType context = ContextType::OnEnter;
    /// Only things that fit into sockets of these kinds.
    std::vector<Ref<SocketTag>> activatingTags;
    /// The first that fits an inner socket counts.
    std::vector<SocketElementsHandlerModule> modules;

    void OnCreate() override;
    void OnStart() override;

private:
    void Socket_Entering(SocketBase* from, SocketHandlerBase* item, const ZoneEventData* zoneData,
                         const DraggableEventData* draggableData);
    void Socket_Exiting(SocketBase* from, SocketHandlerBase* item, const ZoneEventData* zoneData,
                        const DraggableEventData* draggableData);
    void Socket_Receiving(SocketBase* from, SocketHandlerBase* item, ReceiveData* data);
    void Socket_Received(SocketBase* from, SocketHandlerBase* item);
    void Socket_Removed(SocketBase* from, SocketHandlerBase* item);
    void RoomManager_OnRoomBeforeSave();
    void ActivateModules();

    void Receive(SocketBase* from, SocketHandlerBase* item);
    void Remove(SocketHandlerBase* item);
    bool Concerns(SocketHandlerBase* item) const;
    void Apply(Socket& inner);

    std::unordered_map<Ref<Socket>, SocketElementsHandlerModule> affectedModules;
    Ref<Socket> _socket;
    Ref<RoomManagerBase> _roomManager;
};

}  // namespace Framework::Core::Sockets
