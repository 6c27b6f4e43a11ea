#pragma once

#include "framework/core/ComeToRest.h"
#include "touch/DraggableEventSubscriber.h"

namespace Framework::Custom {

/// Shows beforehand what a thing looks like in the socket that it is carried over: a copy sits there until the thing is
/// let go or moves on.
class DraggablePreview : public DraggableEventSubscriber, public IComeToRest {
public:
    enum class PreviewType { Clone = 0, Custom = 1 };
    /// Kept for saves; has no effect.
    enum class PreviewDistribution { Single = 0, Multiple = 1 };
    /// Where the copy is made, seen from the socket.
    enum class SelectParent { SocketParent = 0, NthParent = 1, Unique = 2 };

    PreviewType previewType = PreviewType::Clone;
    Ref<Transform> customClone;
    PreviewDistribution distribution = PreviewDistribution::Single;
    SelectParent selectParent = SelectParent::SocketParent;
    int32_t nth = 0;
    /// The kinds of sockets that show one; none means any.
    std::vector<Ref<SocketTag>> socketTags;
    /// Nothing is shown while the thing itself sits in a socket.
    bool dynamic = true;
    bool instantSnap = true;
    /// What the socket holds is hidden meanwhile.
    bool hideOthers = true;
    bool active = true;
    UNSAVED std::vector<Ref<Transform>> previewGOs;

    void CreatePreviews(SocketBase* socket, const ZoneEventData* zoneData, const DraggableEventData* draggableData,
                        SocketHandlerBase* handler);
    WIRED void DestroyPreviews();

    void OnStart() override;
    void OnDisable() override { DestroyPreviews(); }
    void ComeToRest() override { DestroyPreviews(); }

protected:
    void OnSocketEnter(SocketBase* socket, const ZoneEventData* zoneData,
                       const DraggableEventData* draggableData) override;
    void OnSocketExit(SocketBase* socket, const ZoneEventData* zoneData,
                      const DraggableEventData* draggableData) override;
    void OnSocketReceived(Socket* socket) override;

private:
    bool IsWanted(SocketBase* socket) const;
    Transform* CreateDraggablePreview(Socket* socket, const ZoneEventData* zoneData,
                                      const DraggableEventData* draggableData, SocketHandlerBase& handler);
    Transform* CreateGameObjectPreview(Transform& parent, const Transform& preview);
    void PreviewSetup(GameObject& copy) const;
    Transform* GetOriginParent(const Socket& socket) const;

    /// Takes one thing more for as long as the preview sits in it: the thing itself must still fit.
    Ref<Socket> _widened;
};

}  // namespace Framework::Custom
