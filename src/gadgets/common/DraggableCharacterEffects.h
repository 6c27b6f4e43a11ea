#pragma once

#include "engine/Marks.h"
#include "engine/core/Component.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Tags.h"
#include "touch/sockets/SocketBase.h"

namespace Framework::Custom {

class CharacterController;

/// Changes a person while a thing is on it, or over it: the hair goes flat under a hat, both arms rise for a trophy.
/// All is undone when the thing leaves.
class DraggableCharacterEffects : public Behaviour, public IComeToRest {
public:
    enum class TriggerType { OnEnter = 0, OnReceiving = 1, OnReceived = 2 };
    enum class EffectType {
        SetSafeHair = 0,
        DeactivateEmotionMenu = 1,
        FreezeLimbs = 2,
        RaiseLeftHand = 3,
        RaiseRightHand = 4,
        DisableLeftHand = 5,
        DisableRightHand = 6,
        DiscardLeftHand = 7,
        DiscardRightHand = 8
    };
    struct RECORD EffectModule {
        EffectType effectType = EffectType::SetSafeHair;
        /// It also comes and goes with this component.
        bool triggerAlsoOnEnable = false;

        void DoEffect(CharacterController* character) const;
        void RedoEffect(CharacterController* character) const;
    };

    TriggerType triggerType = TriggerType::OnEnter;
    /// The kinds of sockets that count. Without any nothing ever happens.
    std::vector<Ref<SocketTag>> triggeringTags;
    /// One after another: a hand is emptied before it is switched off.
    std::vector<EffectModule> effectModules;

    void DoEffects();
    void RedoEffects();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    /// A thing that only hovers is not there in the save.
    void ComeToRest() override;

private:
    void Begin(SocketBase* socket, TriggerType type);
    void End(SocketBase* socket, bool isHovering);

    SAVED Ref<CharacterController> character;
};

}  // namespace Framework::Custom
