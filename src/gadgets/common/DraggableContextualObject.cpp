#include "gadgets/common/DraggableContextualObject.h"

#include "engine/physics/Collision2D.h"
#include "engine/physics/Layers.h"
#include "framework/sound/SoundManager.h"
#include "rules/conditions/ConditionWord.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"

namespace Framework::Custom {

static const auto isContextual = Actions::ConditionWord::Presence<DraggableContextualObject>(
    "is_contextual", Actions::ConditionSearch::ObjectAndChildren);

using ContextType = DraggableContextualObject::Module::Type;

void DraggableContextualObject::OnCreate() {
    DraggableEventSubscriber::OnCreate();
    if (Draggable* owner = GetOwner()) owner->onRespawned.Add(this, &DraggableContextualObject::HandleRespawned);
}

// Where it is ---------------------------------------------------------------------------------------------------------

void DraggableContextualObject::OnPointerDrag(DragInputData) {
    if (!std::exchange(_isDragged, true)) RefreshModules(ContextType::InHand, nullptr);
}
void DraggableContextualObject::OnSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    RefreshModules(ContextType::OverSocket, socket);
}
void DraggableContextualObject::OnSocketReceived(Socket* socket) { RefreshModules(ContextType::InSocket, socket); }
void DraggableContextualObject::OnTryBeforeReceiving(Socket* socket) {
    if (GetHandler() && !GetHandler()->InSocket()) RefreshModules(ContextType::InSocket, socket);
}
void DraggableContextualObject::OnDroppedInAir() { RefreshModules(ContextType::InAir, nullptr); }

void DraggableContextualObject::RefreshLoose() {
    RefreshModules(GetOwner() && GetOwner()->IsInHand() ? ContextType::InHand : ContextType::InAir, nullptr);
}

void DraggableContextualObject::OnGroundDropped(const Collision2D& collision) {
    if (collision.gameObject) RefreshGround(*collision.gameObject);
}
void DraggableContextualObject::OnGroundPlaced(PlacementCollider* placement) {
    if (placement) RefreshGround(placement->GetGameObject());
}
void DraggableContextualObject::RefreshGround(const GameObject& ground) {
    if (ground.GetLayer() == Layers::Floor) RefreshModules(ContextType::OnFloor, nullptr);
    if (ground.GetLayer() == Layers::NonFloor) RefreshModules(ContextType::OnNonFloor, nullptr);
}

void DraggableContextualObject::HandleRespawned(Draggable*) {
    Socket* socket = GetHandler() ? GetHandler()->GetCurrentSocket() : nullptr;
    if (IsEnabled() && socket) RefreshModules(ContextType::InSocket, socket);
}

void DraggableContextualObject::RefreshModules() {
    RefreshModules(ContextType::Special, GetHandler() ? GetHandler()->GetCurrentSocket() : nullptr);
}

// What counts there ---------------------------------------------------------------------------------------------------

int DraggableContextualObject::GetDefault() {
    const auto find = [this](ContextType type) {
        const auto found =
            std::find_if(modules.begin(), modules.end(), [=](const Module& m) { return m.type == type; });
        return found == modules.end() ? -1 : static_cast<int>(found - modules.begin());
    };
    const int inHand = GetOwner() && GetOwner()->IsInHand() ? find(ContextType::InHand) : -1;
    return inHand >= 0 ? inHand : find(ContextType::Default);
}

void DraggableContextualObject::RefreshModules(Module::Type type, SocketBase* base) {
    const auto* socket = Cast<Socket>(base);
    GameObject* target = socket ? &socket->GetGameObject() : nullptr;
    std::vector<int> counting;
    std::vector<Ref<Component>> taken;
    for (int i = 0; i < static_cast<int>(modules.size()); ++i) {
        const Module& module = modules[i];
        if (module.type != type || (socket && !module.socketTags.empty() && !socket->HasTag(module.socketTags)) ||
            !module.conditions.Check(&GetGameObject(), target))
            continue;
        const bool isTaken = std::all_of(module.target.begin(), module.target.end(), [&](const auto& t) {
            return std::find(taken.begin(), taken.end(), t) != taken.end();
        });
        if (isTaken && !module.target.empty()) continue;
        counting.push_back(i);
        taken.insert(taken.end(), module.target.begin(), module.target.end());
    }
    if (const int other = counting.empty() ? GetDefault() : -1; other >= 0) counting = {other};
    Switch(counting, false);
}

void DraggableContextualObject::SetContext(int index, bool force) {
    if (index >= 0 && index < static_cast<int>(modules.size())) Switch({index}, force);
}

static void SetTargetActive(Component& target, bool active) {
    if (Cast<Transform>(&target)) {
        if (target.GetGameObject().IsActiveSelf() != active) target.GetGameObject().SetActive(active);
    } else if (auto* behaviour = Cast<Behaviour>(&target)) {
        behaviour->SetEnabled(active);
    }
}

void DraggableContextualObject::Switch(const std::vector<int>& counting, bool force) {
    // What counts elsewhere goes first, unless it is wanted here too.
    std::vector<Ref<Component>> wanted;
    for (const int index : counting)
        wanted.insert(wanted.end(), modules[index].target.begin(), modules[index].target.end());
    for (const Module& module : modules)
        for (const Ref<Component>& target : Live(module.target))
            if (std::find(wanted.begin(), wanted.end(), target) == wanted.end()) SetTargetActive(*target, false);
    for (const Ref<Component>& target : Live(wanted)) SetTargetActive(*target, true);
    const std::vector<int> before = std::exchange(_current, counting);
    for (const int index : counting) {
        const Module& module = modules[index];
        if (module.draggableCollider && GetOwner()) GetOwner()->draggableCollider = module.draggableCollider;
        if (!force && std::find(before.begin(), before.end(), index) != before.end()) continue;
        const bool isSilent = std::exchange(_firstAct, false);
        const Ref<AudioClip> audio = module.audio;
        module.events.Invoke();
        if (!isSilent) PlaySoundAt(*this, audio);
    }
}

}  // namespace Framework::Custom
