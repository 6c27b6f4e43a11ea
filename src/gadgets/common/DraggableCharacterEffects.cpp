#include "gadgets/common/DraggableCharacterEffects.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "characters/CharacterHair.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

// One effect ----------------------------------------------------------------------------------------------------------

static void SetSafeHairOf(const CharacterController& character, bool isSafe) {
    if (auto* hair = character.GetComponentInChildren<CharacterHair>()) hair->SetSafeHair(isSafe);
}
static void SetFreezeOf(const CharacterController& character, bool isFrozen) {
    if (auto* limbs = character.GetComponentInChildren<Limbs>()) limbs->SetFreeze(isFrozen);
}
static bool IsHandEmpty(const Ref<Socket>& hand) { return !hand || hand->GetCount() == 0; }

static void EmptyHand(CharacterController& character, bool isLeft) {
    const Ref<Socket>& hand = isLeft ? character.socketData.handLeft : character.socketData.handRight;
    if (hand && hand->IsEnabled())
        character.DiscardElementsFromHands(isLeft, !isLeft);
    else
        Debug::LogWarning(
            "You are trying to discard something from a disabled socket. First try discarding, then disabling");
}

void DraggableCharacterEffects::EffectModule::DoEffect(CharacterController* character) const {
    if (!character) return;
    switch (effectType) {
        case EffectType::SetSafeHair:
            return SetSafeHairOf(*character, true);
        case EffectType::DeactivateEmotionMenu:
            return character->SetMenuActive(false);
        case EffectType::FreezeLimbs:
            return SetFreezeOf(*character, true);
        case EffectType::RaiseLeftHand:
            return character->ChangeLeftHandState(true);
        case EffectType::RaiseRightHand:
            return character->ChangeRightHandState(true);
        case EffectType::DisableLeftHand:
            return character->DisableHandSockets(true, false);
        case EffectType::DisableRightHand:
            return character->DisableHandSockets(false, true);
        case EffectType::DiscardLeftHand:
            return EmptyHand(*character, true);
        case EffectType::DiscardRightHand:
            return EmptyHand(*character, false);
    }
}

void DraggableCharacterEffects::EffectModule::RedoEffect(CharacterController* character) const {
    if (!character) return;
    switch (effectType) {
        case EffectType::SetSafeHair:
            return SetSafeHairOf(*character, false);
        case EffectType::DeactivateEmotionMenu:
            return character->SetMenuActive(true);
        case EffectType::FreezeLimbs:
            return SetFreezeOf(*character, false);
        case EffectType::RaiseLeftHand:
            if (IsHandEmpty(character->socketData.handLeft)) character->ChangeLeftHandState(false);
            return;
        case EffectType::RaiseRightHand:
            if (IsHandEmpty(character->socketData.handRight)) character->ChangeRightHandState(false);
            return;
        case EffectType::DisableLeftHand:
            return character->EnableHandSockets(true, false);
        case EffectType::DisableRightHand:
            return character->EnableHandSockets(false, true);
        default:
            return;
    }
}

// When ----------------------------------------------------------------------------------------------------------------

void DraggableCharacterEffects::OnCreate() {
    auto* handler = GetComponent<DraggableSocketHandler>();
    if (!handler) {
        Debug::LogError("DraggableCharacterEffects needs to be put next to a DraggableSocketHandler to function on " +
                            GetName() + "!",
                        this);
        return;
    }
    handler->onOverSocketEnter.Add(this, [this](SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
        Begin(socket, TriggerType::OnEnter);
    });
    handler->onOverSocketExit.Add(
        this, [this](SocketBase* socket, const ZoneEventData*, const DraggableEventData*) { End(socket, true); });
    handler->onReceivingBySocket.Add(this, [this](Socket* socket) { Begin(socket, TriggerType::OnReceiving); });
    handler->onReceivedBySocket.Add(this, [this](Socket* socket) { Begin(socket, TriggerType::OnReceived); });
    handler->onRemovedFromSocket.Add(this, [this](Socket* socket) { End(socket, false); });

    const Socket* socket = handler->GetCurrentSocket();
    if (!character && socket && socket->HasTag(triggeringTags))
        character = socket->GetComponentInParent<CharacterController>(Include::Inactive);
}

void DraggableCharacterEffects::OnEnable() {
    for (const EffectModule& module : effectModules)
        if (module.triggerAlsoOnEnable) module.DoEffect(character.Get());
}

void DraggableCharacterEffects::OnDisable() {
    for (const EffectModule& module : effectModules)
        if (module.triggerAlsoOnEnable) module.RedoEffect(character.Get());
}

void DraggableCharacterEffects::ComeToRest() {
    if (!character || triggerType != TriggerType::OnEnter) return;
    RedoEffects();
    character = nullptr;
}

void DraggableCharacterEffects::DoEffects() {
    for (const EffectModule& module : effectModules) module.DoEffect(character.Get());
}
void DraggableCharacterEffects::RedoEffects() {
    for (const EffectModule& module : effectModules) module.RedoEffect(character.Get());
}

void DraggableCharacterEffects::Begin(SocketBase* base, TriggerType type) {
    const auto* socket = Cast<Socket>(base);
    if (type != triggerType || !socket || !socket->HasTag(triggeringTags)) return;
    character = socket->GetComponentInParent<CharacterController>(Include::Inactive);
    DoEffects();
}

void DraggableCharacterEffects::End(SocketBase* base, bool isHovering) {
    const auto* socket = Cast<Socket>(base);
    if (isHovering != (triggerType == TriggerType::OnEnter) || !socket || !socket->HasTag(triggeringTags)) return;
    RedoEffects();
    character = nullptr;
}

}  // namespace Framework::Custom
