#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/sound/SoundManager.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "rules/modules/ActionModuleParticleSystemControl.h"
#include "rules/modules/ActionModuleSpriteTint.h"
#include "touch/Draggable.h"
#include "touch/DraggableEventSubscriber.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Something to eat. Held at somebody's mouth, or put into it, it is eaten bite by bite, and grows again where it came
/// from. Ovens, stoves and grills brown it until it is cooked, and burn it if nobody takes care.
///
/// What it looks like after each bite are the states of the animator beside it. `consuming` tells of each bite and has to
/// step that: `"consuming": ".:ActionSpriteAnimator.Execute"`. In its last state the food is gone.
class FoodItem : public DraggableEventSubscriber {
public:
    /// Where a topping is drawn after so many bites.
    struct RECORD CondimentTransformHandler {
        Vector2 localPosition;
        Vector2 localScale{1, 1};
    };
    /// A topping that is poured or strewn over the food.
    struct RECORD Condiment {
        Ref<KeyTag> keyTag;
        Ref<SpriteRenderer> spriteRenderer;
        Color color = Color::white;
        /// One for each state of the animator.
        std::vector<CondimentTransformHandler> positionAndScale;
        bool wasActivated = false;

        void Colorize();
        void SetPosition(int foodItemState);
        void SetScale(int foodItemState);
    };

    /// Seconds until it is cooked, and from then on until it is burnt.
    static constexpr float cookingTime = 4;
    /// So long the last state is seen.
    static constexpr float destroyDelay = 0.5f;

    /// It belongs on a plate: it is eaten only there, and carried with it.
    bool isPlated = false;
    /// Seconds from one bite to the next. The first one of whole food comes after half of it.
    float hoveringTime = 0.5f;
    /// Comes back whole.
    bool respawnFull = true;
    /// Nobody eats the last state: a bone, a stone.
    bool stopOnLastState = false;
    /// Heat colours all that is drawn below it, otherwise only these.
    bool recursiveCookColoring = true;
    std::vector<Ref<Transform>> colorWhenCookedTransforms;
    std::vector<Condiment> condiments;
    /// Its `revertValue` is the colour of raw food.
    ActionModules::ActionModuleSpriteTint foodTintModule;
    /// At each bite, when it is cooked, and when it is burnt.
    Ref<ParticleSystemEntity> eatPSEntity, cookedPSEntity, overcookedPSEntity;
    SoundManager::DefaultConsumeSounds consumeSound = SoundManager::DefaultConsumeSounds::Default;
    Ref<AudioClip> customConsumeSound;
    Color cookTint{210 / 255.f, 125 / 255.f, 108 / 255.f, 1};
    Color overcookTint{104 / 255.f, 47 / 255.f, 36 / 255.f, 1};
    bool isCooked = false;
    bool isBurned = false;

    // Each is told in code first, except for the mouth that it comes to. Only designers hear that it leaves one.
    Event<> OnCookingStarted, OnCookingEnded, OnOvercooked, OnConsuming, OnConsumed;
    Event<Transform*> OnSendConsumingTarget;
    FrameworkEvent cookingStarted, cookingEnded, overcooked, consuming, consumed;
    FrameworkEventTransform sendConsumeTarget;

    // Heat. Disabled food stays as it is. ----------------------------------------------------------------------------

    /// Food that is cooked already goes on towards burning.
    WIRED void StartCooking();
    /// It is cooked.
    WIRED void EndCooking();
    /// It is burnt.
    WIRED void Overcook();
    /// It stays as brown as it is.
    WIRED void StopCooking();

    // Eating ---------------------------------------------------------------------------------------------------------

    /// Takes bites for as long as it is at the mouth.
    WIRED void Consume();
    /// Only shows the next state.
    WIRED void Consume(bool automatic);
    /// Lets it fall from its plate, unless it belongs there.
    WIRED void Discard();
    bool IsFull() const { return _animator && _animator->GetCurrentIndex() == 0; }

    WIRED void EnableCondiment(KeyTag* keyTag) { SetCondiment(keyTag, true); }
    WIRED void DisableCondiment(KeyTag* keyTag) { SetCondiment(keyTag, false); }
    WIRED void EnableAllCondiments();
    bool HasShownCondiment() const;

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

protected:
    void OnSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) override {
        ArriveAt(socket);
    }
    void OnSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) override;
    void OnSocketReceived(Socket* socket) override;
    void OnSocketRemove(Socket* socket) override;

private:
    void ArriveAt(SocketBase* socket);
    void Leave(SocketBase* socket);
    void GoOnInMouth();
    Routine Eat();
    void DispatchConsumingEvent();
    void DestroyDraggable();
    void PlaySound();

    void StartTintingRenderers(Color color);
    void RevertSpritesTint();
    template <class Act>
    void ForEachTinted(const Act& act);

    void SetCondiment(const KeyTag* keyTag, bool enable);
    void SetEveryCondimentsState(int index);
    static void SetCondimentState(Condiment& condiment, int index);

    void Draggable_OnDestroyed(Draggable*);
    void Draggable_onBeforeRespawned(Draggable*);
    void Draggable_OnRespawned(Draggable*);
    void Animator_OnAnimationEnd(Actions::ActionBaseAnimator*, int, int);

    SAVED Ref<Socket> _plateSocket;
    Ref<DraggableSocketHandler> _socketHandler;
    Ref<BoxCollider2D> _boxCollider;
    Ref<Actions::ActionBaseAnimator> _animator;
    Ref<Draggable> _draggable;
    bool _isOverSocket = false;  // at a mouth
    bool _ate = false;
    RoutineHandle _eating;
    ActionModules::ActionModuleParticleSystemControl _eatParticleSystem, _cookParticleSystem, _overcookParticleSystem;
};

}  // namespace Framework::Custom
