#include "characters/CharacterContextualObject.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

void CharacterContextualObject::Init() {
    if (inited) return;
    handler = GetComponentInParent<SocketHandlerBase>(Include::Inactive);
    if (!handler) {
        Debug::LogError(
            "CharacterContextualObject " + GetName() + " didn't find a SocketHandlerBase next to it or in parent.",
            this);
        return SetEnabled(false);
    }
    handler->onOverSocketEnter.Add(this, &CharacterContextualObject::Entered);
    handler->onOverSocketExit.Add(this, &CharacterContextualObject::Exited);
    handler->onReceivingBySocket.Add(this, &CharacterContextualObject::Receiving);
    handler->onReceivedBySocket.Add(this, &CharacterContextualObject::Received);
    handler->onRemovedFromSocket.Add(this, &CharacterContextualObject::Removed);
    inited = true;
}

void CharacterContextualObject::OnStart() {
    Init();
    if (handler && handler->InSocket()) SubscriptionToCharacter(true);
}

// The socket ----------------------------------------------------------------------------------------------------------

CharacterContextualObject::Module* CharacterContextualObject::GetFirstEligibleModule(const Socket* socket) {
    if (!IsActiveAndEnabled() || !socket) return nullptr;
    auto* person = socket->GetComponentInParent<CharacterBase>(Include::Inactive);
    if (!person) return nullptr;
    for (Module& module : modules) {
        if ((module.useAge && module.age != person->GetAge()) ||
            (module.useGender && module.gender != person->GetGender()) ||
            !module.conditions.Check(nullptr, &person->GetGameObject()))
            continue;
        module.sendTargetTransform.Invoke(&person->GetTransform());
        module.sendTargetCharacter.Invoke(person);
        return &module;
    }
    return nullptr;
}

void CharacterContextualObject::Tell(Socket* socket, Told told, Wired wired) {
    Module* module = GetFirstEligibleModule(socket);
    if (!module) return;
    (module->*told)(socket);
    (module->*wired).Invoke();
}

void CharacterContextualObject::Entered(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    Tell(Cast<Socket>(socket), &Module::OnEnter, &Module::SocketEnter);
}
void CharacterContextualObject::Exited(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    Tell(Cast<Socket>(socket), &Module::OnExit, &Module::SocketExit);
}
void CharacterContextualObject::Received(Socket* socket) {
    SubscriptionToCharacter(true);
    Tell(socket, &Module::OnReceived, &Module::SocketReceived);
}
void CharacterContextualObject::Removed(Socket* socket) {
    SubscriptionToCharacter(false);
    Tell(socket, &Module::OnRemoved, &Module::SocketRemoved);
}

// The person ----------------------------------------------------------------------------------------------------------

void CharacterContextualObject::SubscriptionToCharacter(bool subscribe) {
    if (CharacterBase* person = characterBase.Get()) {
        person->onBodyStateChanged.RemoveOwner(this);
        person->onHandsStateChanged.RemoveOwner(this);
        if (!subscribe) Unsubscribed.Invoke(&person->GetTransform());
    }
    characterBase = subscribe ? GetComponentInParent<CharacterBase>(Include::Inactive) : nullptr;
    CharacterBase* person = characterBase.Get();
    if (!person) return;
    person->onBodyStateChanged.Add(this, &CharacterContextualObject::BodyStateChanged);
    person->onHandsStateChanged.Add(this, &CharacterContextualObject::HandsStateChanged);
    handLeft = person->handLeftFull;
    handRight = person->handRightFull;
    Subscribed.Invoke(&person->GetTransform());
    BodyStateChanged(person, person->state);
}

void CharacterContextualObject::BodyStateChanged(CharacterBase* character, CharacterState state) {
    if (!character) return;
    const auto tell = [&](FrameworkEventTransform& wired, Event<>& told) {
        wired.Invoke(&character->GetTransform());
        told();
    };
    if (state == CharacterState::Sleeping) tell(BodyStateSleeping, OnBodyStateSleeping);
    if (state == CharacterState::Sitting) tell(BodyStateSitting, OnBodyStateSitting);
    if (state == CharacterState::Standing) tell(BodyStateStanding, OnBodyStateStanding);
}

void CharacterContextualObject::HandsStateChanged(CharacterBase* character, bool right, bool left) {
    if (!character) return;
    bool anyTold = false;
    const auto tell = [&](Event<>& told, Event<>& anyHand, FrameworkEventTransform& wired,
                          FrameworkEventTransform& wiredAny) {
        told();
        if (!anyTold) anyHand();
        wired.Invoke(&character->GetTransform());
        if (!anyTold) wiredAny.Invoke(&character->GetTransform());
    };
    if (left != handLeft) {
        if (left)
            tell(OnHandLeftRise, OnHandAnyRise, HandLeftRise, HandAnyRise);
        else
            tell(OnHandLeftLower, OnHandAnyLower, HandLeftLower, HandAnyLower);
        tell(OnHandLeftChange, OnHandAnyChange, HandLeftChange, HandAnyChange);
        anyTold = true;
    }
    if (right != handRight) {
        if (right)
            tell(OnHandRightRise, OnHandAnyRise, HandRightRise, HandAnyRise);
        else
            tell(OnHandRightLower, OnHandAnyLower, HandRightLower, HandAnyLower);
        tell(OnHandRightChange, OnHandAnyChange, HandRightChange, HandAnyChange);
    }
    handRight = right;
    handLeft = left;
}

}  // namespace Framework::Custom
