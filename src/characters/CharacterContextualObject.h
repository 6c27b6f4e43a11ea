#pragma once

#include "characters/CharacterBase.h"
#include "rules/conditions/RawConditions.h"

namespace Framework::Custom {

/// Lets a thing react to whoever wears or holds it: a whistle that only children blow. The first module that fits the
/// person tells how the thing fares in that person's sockets; while the thing is there, it also follows how the person
/// sits and moves its hands. Each event for designers comes right after the one for code.
class CharacterContextualObject : public Behaviour {
public:
    struct RECORD FrameworkEventCharacter : FrameworkEventOf<CharacterBase*> {};

    struct RECORD Module {
        // Whom it fits. Without the flag any will do.
        bool useAge = false;
        CharacterAge age = CharacterAge::Adult;
        bool useGender = false;
        CharacterGender gender = CharacterGender::Male;
        /// Asked with the person as target.
        Actions::RawConditions::Block conditions;

        Event<Socket*> OnEnter, OnExit, OnReceiving, OnReceived, OnRemoved;
        FrameworkEvent SocketEnter, SocketExit, SocketReceiving, SocketReceived, SocketRemoved;
        // Whenever the module is chosen.
        FrameworkEventTransform sendTargetTransform;
        FrameworkEventCharacter sendTargetCharacter;
    };

    Event<> OnBodyStateStanding, OnBodyStateSitting, OnBodyStateSleeping;
    // A hand rises when it is given something, and lowers when that is gone. Of two that move at once only one counts
    // for "any".
    Event<> OnHandLeftRise, OnHandLeftLower, OnHandLeftChange, OnHandRightRise, OnHandRightLower, OnHandRightChange,
        OnHandAnyRise, OnHandAnyLower, OnHandAnyChange;
    /// Begins and ends to follow somebody.
    FrameworkEventTransform Subscribed, Unsubscribed;
    FrameworkEventTransform BodyStateStanding, BodyStateSitting, BodyStateSleeping;
    FrameworkEventTransform HandLeftRise, HandLeftLower, HandLeftChange, HandRightRise, HandRightLower, HandRightChange,
        HandAnyRise, HandAnyLower, HandAnyChange;
    /// Tried in their order.
    std::vector<Module> modules;
    // The hands of the person that it follows, as last seen.
    bool handLeft = false, handRight = false;

    /// None where nobody has that socket, or nobody fits.
    Module* GetFirstEligibleModule(const Socket* socket);
    /// Whom it follows, or none.
    CharacterBase* GetCharacter() const { return characterBase.Get(); }

    void OnStart() override;
    void OnDestroy() override { SubscriptionToCharacter(false); }

private:
    using Told = Event<Socket*> Module::*;
    using Wired = FrameworkEvent Module::*;

    void Init();
    void SubscriptionToCharacter(bool subscribe);
    void Tell(Socket* socket, Told told, Wired wired);
    void Entered(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);
    void Exited(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);
    void Receiving(Socket* socket) { Tell(socket, &Module::OnReceiving, &Module::SocketReceiving); }
    void Received(Socket* socket);
    void Removed(Socket* socket);
    void BodyStateChanged(CharacterBase* character, CharacterState state);
    void HandsStateChanged(CharacterBase* character, bool right, bool left);

    Ref<SocketHandlerBase> handler;
    Ref<CharacterBase> characterBase;
    bool inited = false;
};

}  // namespace Framework::Custom
