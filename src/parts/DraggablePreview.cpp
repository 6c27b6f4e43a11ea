#include "parts/DraggablePreview.h"

#include "engine/core/Copy.h"
#include "engine/physics/Rigidbody2D.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void DraggablePreview::OnStart() {
    auto* handler = GetHandler();
    active = !(dynamic && handler && handler->InSocket());
}

bool DraggablePreview::IsWanted(SocketBase* base) const {
    const auto* socket = Cast<Socket>(base);
    return socketTags.empty() || (socket && socket->HasTag(socketTags));
}

void DraggablePreview::OnSocketEnter(SocketBase* socket, const ZoneEventData* zoneData,
                                     const DraggableEventData* draggableData) {
    if (active && GetOwner() && GetOwner()->WasDragged() && IsWanted(socket))
        CreatePreviews(socket, zoneData, draggableData, nullptr);
}

void DraggablePreview::OnSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    if (!IsWanted(socket)) return;
    DestroyPreviews();
    active = true;
}

void DraggablePreview::OnSocketReceived(Socket*) {
    if (dynamic) active = false;
}

// Making one ----------------------------------------------------------------------------------------------------------

void DraggablePreview::CreatePreviews(SocketBase* socket, const ZoneEventData* zoneData,
                                      const DraggableEventData* draggableData, SocketHandlerBase* handler) {
    if (!IsEnabled() || !previewGOs.empty() || !socket) return;
    if (!handler && previewType == PreviewType::Custom && customClone) {
        handler = customClone->GetComponent<DraggableSocketHandler>();
        if (!handler) return previewGOs.push_back(CreateGameObjectPreview(socket->GetTransform(), *customClone));
    }
    if (!handler) handler = GetHandler();
    if (!handler) return;
    if (Transform* preview = CreateDraggablePreview(Cast<Socket>(socket), zoneData, draggableData, *handler))
        previewGOs.push_back(preview);
}

Transform* DraggablePreview::CreateDraggablePreview(Socket* socket, const ZoneEventData* zoneData,
                                                    const DraggableEventData* draggableData,
                                                    SocketHandlerBase& handler) {
    if (!socket || !handler.GetTagData(socket) || !socket->CanReceive(&handler, zoneData, draggableData, nullptr))
        return nullptr;
    Transform* parent = GetOriginParent(*socket);
    SocketHandlerBase& copy = parent ? Copy(handler, *parent, Keep::WorldPlacement) : Copy(handler);
    PreviewSetup(copy.GetGameObject());
    ReceivingSetting setting = ReceivingSetting::IgnoreMaxLimit();
    if (instantSnap) setting.overrideTweenDuration = 0.01f;
    socket->TryToReceive(&copy, zoneData, draggableData, &setting);
    copy.GetTransform().SetLocalScale(Vector3::one);
    if (copy.GetCurrentSocket() == socket && socket->maxAcceptedItems > 0) {
        ++socket->maxAcceptedItems;
        _widened = socket;
    }
    if (hideOthers) socket->SetElementsActive(false, {&copy});
    return &copy.GetTransform();
}

Transform* DraggablePreview::CreateGameObjectPreview(Transform& parent, const Transform& preview) {
    Transform& copy = Copy(preview, parent);
    PreviewSetup(copy.GetGameObject());
    copy.SetLocalPosition({});
    copy.SetLocalAngle(0);
    return &copy;
}

void DraggablePreview::PreviewSetup(GameObject& copy) const {
    std::string name = copy.GetName();
    if (const size_t clone = name.find("(Clone)"); clone != std::string::npos) name.replace(clone, 7, "(Preview)");
    copy.SetName(name + (hideOthers ? "(HideOthers)" : ""));
    copy.hideFlags = HideFlags::DontSave;
    if (auto* body = copy.GetComponentInChildren<Rigidbody2D>(Include::Inactive)) body->SetSimulated(false);
    // The thing itself is in the hand, in front of everything.
    if (auto* group = copy.GetComponent<SortingGroup>()) group->SetSortingLayerId(SortingLayers::Interactive);
    copy.SetActive(true);
}

Transform* DraggablePreview::GetOriginParent(const Socket& socket) const {
    Transform& place = socket.GetTransform();
    if (selectParent == SelectParent::Unique) return &place;
    return place.GetAncestor(selectParent == SelectParent::NthParent ? std::max(nth, 1) : 1);
}

void DraggablePreview::DestroyPreviews() {
    if (Socket* socket = std::exchange(_widened, nullptr).Get()) --socket->maxAcceptedItems;
    for (const Ref<Transform>& preview : Live(std::exchange(previewGOs, {}))) {
        if (auto* handler = preview->GetComponent<SocketHandlerBase>()) {
            if (Socket* socket = handler->GetCurrentSocket(); socket && hideOthers) socket->SetElementsActive(true);
            handler->DiscardFromCurrentSocket(false);
        }
        preview->GetGameObject().SetActive(false);
        Destroy(&preview->GetGameObject());
    }
}

}  // namespace Framework::Custom
