#include "touch/sockets/SocketBase.h"

#include <algorithm>

#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/core/Debug.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core::Sockets {

SocketHandlerBase* SocketBase::ElementAt(int index) {
    if (index >= 0 && index < GetCount()) return elements[index].Get();
    Debug::LogWarning(
        std::string(GetType().fullName) + " No element found @ " + std::to_string(index) + " in socket " + GetName(),
        this);
    return nullptr;
}

bool SocketBase::HasElement(const SocketHandlerBase* handler) const {
    return handler && std::find(elements.begin(), elements.end(), handler) != elements.end();
}

// Physics and visibility ------------------------------------------------------------------------------------------

void SocketBase::ToggleElement(SocketHandlerBase* handler, bool enable) {
    auto* body = handler->GetComponent<Rigidbody2D>();
    if (body && body->IsSimulated() != enable) body->SetSimulated(enable);
}

void SocketBase::EnableAllElements() {
    disableElements = false;
    for (const auto& element : Live(elements)) ToggleElement(element.Get(), true);
}

void SocketBase::DisableAllElements() {
    disableElements = true;
    for (const auto& element : Live(elements)) ToggleElement(element.Get(), false);
}

void SocketBase::ToggleElements() {
    if (disableElements)
        EnableAllElements();
    else
        DisableAllElements();
}

void SocketBase::SetElementsActive(bool active, const std::vector<SocketHandlerBase*>& ignore) {
    const auto held = elements;  // what wakes up may change the list
    for (const auto& element : held) {
        SocketHandlerBase* handler = element.Get();
        if (!handler || std::find(ignore.begin(), ignore.end(), handler) != ignore.end()) continue;
        handler->GetGameObject().SetActive(active);
    }
}

void SocketBase::SetSpritesActive(bool active) {
    for (SpriteRenderer* sprite : GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
        sprite->GetGameObject().SetActive(active);
}

void SocketBase::ShowSprites() {
    SetSpritesActive(true);
    showContent.Invoke();
}

void SocketBase::HideSprites() {
    SetSpritesActive(false);
    hideContent.Invoke();
}

void SocketBase::OnEnable() {
    for (const auto& body : Live(std::exchange(nonsimulatedElements, {}))) body->SetSimulated(true);
    OnEnabled(this);
}

void SocketBase::OnDisable() {
    for (const auto& element : elements) {
        auto* body = element ? element->GetComponent<Rigidbody2D>() : nullptr;
        if (!body || !body->IsSimulated()) continue;
        nonsimulatedElements.push_back(body);
        body->SetSimulated(false);
    }
    OnDisabled(this);
}

// Zone --------------------------------------------------------------------------------------------------------------

void SocketBase::OnReset() {
    zone = GetComponentInParent<Zone>(Include::Inactive);
    receiveData.snapTransform = &GetTransform();
}

Zone* SocketBase::SwapZone(Zone* newZone) {
    StopListeningToZone();
    zone = newZone;
    ListenToZone();
    return newZone;
}

void SocketBase::ListenToZone() {
    Zone* heard = zone.Get();
    if (!heard) return;
    heard->onDraggableEnter.Add(this, &SocketBase::OnDraggableEnter);
    heard->onDraggableExit.Add(this, &SocketBase::OnDraggableExit);
    heard->onDraggableStay.Add(this, &SocketBase::OnDraggableStay);
    heard->onDraggableDrag.Add(this, &SocketBase::OnDraggableDrag);
    heard->onDraggableDrop.Add(this, &SocketBase::OnDraggableDrop);
}

void SocketBase::StopListeningToZone() {
    Zone* heard = zone.Get();
    if (!heard) return;
    heard->onDraggableEnter.Remove(this, &SocketBase::OnDraggableEnter);
    heard->onDraggableExit.Remove(this, &SocketBase::OnDraggableExit);
    heard->onDraggableStay.Remove(this, &SocketBase::OnDraggableStay);
    heard->onDraggableDrag.Remove(this, &SocketBase::OnDraggableDrag);
    heard->onDraggableDrop.Remove(this, &SocketBase::OnDraggableDrop);
}

// Drawing order -------------------------------------------------------------------------------------------------------

void SocketBase::UpdateSorting(const std::vector<Ref<SocketHandlerBase>>& list) {
    for (size_t i = 0; i < list.size(); ++i)
        if (auto* group = list[i] ? list[i]->GetComponent<SortingGroup>() : nullptr)
            group->SetSortingOrder(static_cast<int32_t>(i));
}

void SocketBase::UpdateSortingByYPosition() {
    std::vector<std::pair<float, SortingGroup*>> held;
    for (const auto& element : elements)
        if (auto* draggable = element ? element->GetComponent<Draggable>() : nullptr)
            held.emplace_back(draggable->GetLowestPoint(), draggable->sortingGroup.Get());
    std::stable_sort(held.begin(), held.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    for (size_t i = 0; i < held.size(); ++i)
        if (held[i].second) held[i].second->SetSortingOrder(static_cast<int32_t>(i));
}

}  // namespace Framework::Core::Sockets
