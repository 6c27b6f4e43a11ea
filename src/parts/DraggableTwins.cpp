#include "parts/DraggableTwins.h"

#include "engine/core/Copy.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Debug.h"
#include "framework/input/InputManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

// Previews are named by these, and so are the twins of previews.
static bool IsPreviewTwin(const DraggableTwins& twin) { return twin.GetName().find("Preview") != std::string::npos; }
static bool HidesOthers(const DraggableTwins& twin) { return twin.GetName().find("HideOthers") != std::string::npos; }

void DraggableTwins::OnCreate() {
    if (!socketHandlerBase) socketHandlerBase = GetComponent<SocketHandlerBase>();
    if (!socketHandlerBase) {
        Debug::LogError(GetName() + " missing SocketHandlerBase component!", this);
        return;
    }
    if (clones.empty()) ListenToReceived();
    socketHandlerBase->onRemovedFromSocket.Add(this, &DraggableTwins::Draggable_RemovedFromSocket);
}

void DraggableTwins::ListenToReceived() {
    socketHandlerBase->onReceivedBySocket.Remove(this, &DraggableTwins::Draggable_ReceivedBySocket);
    socketHandlerBase->onReceivedBySocket.Add(this, &DraggableTwins::Draggable_ReceivedBySocket);
}

// Coming in -----------------------------------------------------------------------------------------------------------

void DraggableTwins::Draggable_ReceivedBySocket(Socket* socket) {
    if (!IsEnabled() || !socket) return;
    if (original) {
        if (HidesOthers(*this)) socket->SetElementsActive(false, {socketHandlerBase.Get()});
    } else if (originalSocketTags.empty() || socket->HasTag(originalSocketTags)) {
        FindSocketAndInstantiate(socket);
    }
}

void DraggableTwins::FindSocketAndInstantiate(Socket* socket) {
    const Transform* root = socket->GetTransform().GetAncestor(std::max(nthSocketParent, 1));
    if (!root) {
        Debug::LogError(GetName() + " socket has no parent", this);
        return;
    }
    DestroyClones(true);
    for (Socket* other : root->GetGameObject().GetComponentsInChildren<Socket>(Include::Inactive))
        if (other != socket && other->HasTag(cloneSockets) && !InstantiateTwinInSocket(other))
            Debug::LogWarning(ToText() + " unable to add clone to " + socket->GetName(), this);
}

bool DraggableTwins::InstantiateTwinInSocket(Socket* socket) {
    if (!socket) return false;
    // Its picture may still be on the way back from the preview, and the twin's would stay there.
    if (auto* moving = dynamic_cast<IComeToRest*>(socketHandlerBase.Get())) moving->ComeToRest();
    DraggableTwins& twin = Copy(*this, socket->GetTransform());
    GameObject& object = twin.GetGameObject();
    object.hideFlags = GetGameObject().hideFlags;
    twin.GetTransform().SetLocalScale(Vector3::one);
    twin.original = this;
    twin.clones.clear();
    // It has inherited the original's place.
    twin.socketHandlerBase->SetCurrentSocket(nullptr);
    socketHandlerBase->onReceivedBySocket.Remove(this, &DraggableTwins::Draggable_ReceivedBySocket);

    ReceivingSetting setting = ReceivingSetting::DisableTweens();
    setting.ignoreMaxLimit = IsPreviewTwin(*this);
    const bool isReceived = socket->TryToReceive(twin.socketHandlerBase.Get(), nullptr, nullptr, &setting);
    if (isReceived)
        clones.push_back(&twin);
    else
        DestroyNow(&object);
    return isReceived;
}

void DraggableTwins::InstantiateClones() {
    if (!IsEnabled()) return;
    for (const Ref<DraggableTwins>& twin : clones)
        if (Socket* socket = twin ? twin->socketHandlerBase->GetCurrentSocket() : nullptr)
            Copy(*twin, socket->GetTransform());
}

// Going out -----------------------------------------------------------------------------------------------------------

void DraggableTwins::DestroyClones(bool silent) {
    for (const Ref<DraggableTwins>& twin : Live(std::exchange(clones, {}))) {
        twin->SetEnabled(false);  // what follows is not the child's doing
        SocketHandlerBase* handler = twin->socketHandlerBase.Get();
        Socket* socket = handler ? handler->GetCurrentSocket() : nullptr;
        if (socket && HidesOthers(*twin)) socket->SetElementsActive(true);
        if (socket && silent)
            socket->ForceRemoveFromElements(handler);
        else if (socket)
            handler->DiscardFromCurrentSocket(true);
        twin->GetGameObject().SetActive(false);
        Destroy(&twin->GetGameObject());
    }
}

void DraggableTwins::Draggable_RemovedFromSocket(Socket*) {
    if (!IsEnabled()) return;
    if (original) return TakeOriginalOut();
    DestroyClones(false);
    ListenToReceived();
}

void DraggableTwins::TakeOriginalOut() {
    Transform& place = original->GetTransform();
    place.SetPosition(GetTransform().GetPosition());
    if (IsPreviewTwin(*this)) return;
    auto *own = GetComponent<Draggable>(), *thing = original->GetComponent<Draggable>();
    auto* input = FindManager<InputManager>();
    if (own && thing && input && input->GetInputsCount() > 0) {
        const Vector2 finger = Vector2(place.GetPosition()) - own->pointerDownOffset;
        // It counts as moved already: a finger that stops right here still lets it fall.
        if (input->SwitchInput(own, thing, finger)) thing->PointerDrag(finger, 0, {0, 0.001f});
    }
    original->socketHandlerBase->DiscardFromCurrentSocket(true);
}

}  // namespace Framework::Custom
