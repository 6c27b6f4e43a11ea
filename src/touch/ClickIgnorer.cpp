#include "touch/ClickIgnorer.h"

#include "framework/input/InputManager.h"
#include "framework/managers/ManagerRunner.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core {

void ClickIgnorer::OnStart() {
    if (auto* input = FindManager<InputManager>())
        input->shouldIgnoreIInput.Add(this, &ClickIgnorer::ShouldIgnoreInput);
    if (!parent) parent = &GetTransform();
}

bool ClickIgnorer::ShouldIgnoreInput(IInput* input, Vector2 worldPosition) {
    if (!IsEnabled()) return false;
    UpdateInputs();
    return std::find(inputs.begin(), inputs.end(), input) != inputs.end() &&
           std::any_of(colliders.begin(), colliders.end(), [&](const Ref<Collider2D>& collider) {
               return collider && collider->ContainsPoint(worldPosition);
           });
}

void ClickIgnorer::UpdateInputsFromChildren() {
    if (!parent) parent = &GetTransform();
    CollectInputs(GetGameObject());
}

void ClickIgnorer::CollectInputs(const GameObject& root) {
    const std::vector<IInput*> found = root.GetComponentsInChildren<IInput>();
    inputs.assign(found.begin(), found.end());
}

void ClickIgnorer::UpdateInputs() {
    if (operationMode == OperationMode::Children) {
        if (parent) CollectInputs(parent->GetGameObject());
        return;
    }
    std::vector<Ref<Sockets::Socket>> holders = sockets;
    if (holders.empty()) {
        if (!socket && parent) socket = parent->GetComponent<Sockets::Socket>();
        holders = {socket};
    }
    std::erase_if(holders, [](const Ref<Sockets::Socket>& holder) { return !holder; });
    if (holders.empty()) return;
    inputs.clear();
    for (const Ref<Sockets::Socket>& holder : holders)
        for (const Ref<Sockets::SocketHandlerBase>& element : holder->GetElements())
            if (auto* handler = Cast<Sockets::DraggableSocketHandler>(element.Get()); handler && handler->draggable)
                inputs.push_back(handler->draggable.Get());
}

}  // namespace Framework::Core
