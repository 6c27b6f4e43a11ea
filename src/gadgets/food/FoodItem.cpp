#include "gadgets/food/FoodItem.h"

#include "engine/core/Transform.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "framework/sound/SoundManager.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightStatic.h"
#include "parts/CarriedThings.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "rules/conditions/ConditionWord.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

static const Actions::ConditionWord foodWords[] = {
    {"food_full", [](const FoodItem& food) { return food.IsFull(); }},
    {"food_cooked", [](const FoodItem& food) { return food.isCooked; }},
    {"food_burned", [](const FoodItem& food) { return food.isBurned; }},
    {"food_plated", [](const FoodItem& food) { return food.isPlated; }},
    {"food_condimented", [](const FoodItem& food) { return food.HasShownCondiment(); }},
    {"food_has_condiments", [](const FoodItem& food) { return !food.condiments.empty(); }},
    Actions::ConditionWord::Presence<FoodItem>("is_fooditem"),
};

static bool IsMouth(SocketBase* socket) {
    const auto* mouth = Cast<Socket>(socket);
    return mouth && mouth->HasTag(SocketTagValues::CHARACTER_MOUTH());
}

static void PlayParticles(ParticleSystemEntity* entity, ActionModules::ActionModuleParticleSystemControl& control) {
    if (entity) control.Execute(&entity->GetGeneratedParticleSystem().GetTransform(), FoodItem::cookingTime);
}

// Its life ------------------------------------------------------------------------------------------------------------

void FoodItem::OnCreate() {
    DraggableEventSubscriber::OnCreate();
    const auto find = [this]<class T>(Ref<T>& part, const char* name) {
        if (!part) part = GetComponent<T>();
        if (!part) Debug::LogError(GetType().fullName + " Requires " + name + "!", this);
        return static_cast<bool>(part);
    };
    if (!find(_socketHandler, "DraggableSocketHandler") || !find(_boxCollider, "BoxCollider2D")) return;
    _draggable = GetComponent<Draggable>();
    if (_draggable) {
        _draggable->onDestroyed.Add(this, &FoodItem::Draggable_OnDestroyed);
        _draggable->onBeforeRespawned.Add(this, &FoodItem::Draggable_onBeforeRespawned);
        _draggable->onRespawned.Add(this, &FoodItem::Draggable_OnRespawned);
    }
    _animator = GetComponent<Actions::ActionSpriteAnimator>();
    if (!_animator) _animator = GetComponent<Actions::ActionGameObjectAnimator>();
    if (!find(_animator, "ActionSpriteAnimator or ActionGameObjectAnimator")) return;
    _animator->OnAnimationEnd.Add(this, &FoodItem::Animator_OnAnimationEnd);
    for (size_t i = 0; i < condiments.size(); ++i) SetCondiment(condiments[i].keyTag.Get(), condiments[i].wasActivated);
}

void FoodItem::OnStart() {
    foodTintModule.executeValue = cookTint;
    foodTintModule.recursive = recursiveCookColoring;
    for (const Condiment& condiment : condiments)
        if (condiment.spriteRenderer) condiment.spriteRenderer->GetGameObject().SetActive(true);
}

void FoodItem::OnEnable() {
    // Others listen from their own start on.
    CallLater(&FoodItem::GoOnInMouth, 0);
}

void FoodItem::OnDisable() {
    CancelCalls(static_cast<void (FoodItem::*)()>(&FoodItem::Consume));
    StopRoutine(std::exchange(_eating, {}));
    _isOverSocket = false;
}

void FoodItem::OnDestroy() {
    StopCooking();
    DraggableEventSubscriber::OnDestroy();
}

void FoodItem::Draggable_OnDestroyed(Draggable*) {
    StopCooking();
    if (_animator) _animator->ResetAnimation(true);
}

void FoodItem::Draggable_onBeforeRespawned(Draggable*) {
    isCooked = isBurned = false;
    RevertSpritesTint();
}

void FoodItem::Draggable_OnRespawned(Draggable*) {
    // Those that follow the bites were lost with the last one.
    if (_animator && _animator->updateColliders) _animator->UpdateColliders();
    _ate = false;
    for (Condiment& condiment : condiments) {
        condiment.wasActivated = false;
        SetCondiment(condiment.keyTag.Get(), false);
    }
}

// Heat ----------------------------------------------------------------------------------------------------------------

void FoodItem::StartCooking() {
    if (!IsEnabled()) return;
    if (isCooked) return EndCooking();
    OnCookingStarted();
    cookingStarted.Invoke();
    StartTintingRenderers(cookTint);
    // A second start doesn't take it longer.
    if (!IsCallPending(&FoodItem::EndCooking)) CallLater(&FoodItem::EndCooking, cookingTime);
}

void FoodItem::EndCooking() {
    if (!IsEnabled()) return;
    if (!isCooked) {
        OnCookingEnded();
        cookingEnded.Invoke();
    }
    StartTintingRenderers(overcookTint);
    PlayParticles(cookedPSEntity.Get(), _cookParticleSystem);
    CallLater(&FoodItem::Overcook, cookingTime);
    isCooked = true;
}

void FoodItem::Overcook() {
    CancelCalls(&FoodItem::Overcook);
    PlayParticles(overcookedPSEntity.Get(), _overcookParticleSystem);
    OnOvercooked();
    overcooked.Invoke();
    isBurned = true;
}

void FoodItem::StopCooking() {
    CancelCalls(&FoodItem::EndCooking);
    CancelCalls(&FoodItem::Overcook);
    foodTintModule.Halt(false);
    // Lit pictures fade by themselves.
    for (SpriteRenderer* renderer : GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
        if (auto* light =
                Cast<FlatLight::FlatLightReceiver>(FlatLight::FlatLightBase::GetReceiver(renderer->GetTransform())))
            light->StopFadeOriginalColorCoroutine(renderer);
}

template <class Act>
void FoodItem::ForEachTinted(const Act& act) {
    if (recursiveCookColoring) return act(&GetTransform());
    for (const Ref<Transform>& tinted : Live(colorWhenCookedTransforms)) act(tinted.Get());
}

void FoodItem::StartTintingRenderers(Color color) {
    foodTintModule.executeValue = color;
    ForEachTinted([this](Transform* target) { foodTintModule.Execute(target, cookingTime); });
}

void FoodItem::RevertSpritesTint() {
    ForEachTinted([this](Transform* target) { foodTintModule.Revert(target, 0); });
}

// At a mouth ----------------------------------------------------------------------------------------------------------

/// The room was left with it in a mouth, or the person was switched off.
void FoodItem::GoOnInMouth() {
    if (IsEnabled() && _socketHandler) ArriveAt(_socketHandler->GetCurrentSocket());
}

void FoodItem::ArriveAt(SocketBase* socket) {
    if ((isPlated && !_plateSocket) || _ate || _isOverSocket || !_animator || !IsMouth(socket)) return;
    PlayParticles(eatPSEntity.Get(), _eatParticleSystem);
    _isOverSocket = true;
    sendConsumeTarget.Invoke(&socket->GetTransform());
    OnSendConsumingTarget(&socket->GetTransform());
    CallLater(static_cast<void (FoodItem::*)()>(&FoodItem::Consume), IsFull() ? hoveringTime / 2 : hoveringTime);
}

void FoodItem::OnSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    // Let go over the mouth, it is in there.
    if (IsMouth(socket) && !socket->HasElement(_socketHandler.Get())) Leave(socket);
}

void FoodItem::Leave(SocketBase* socket) {
    CancelCalls(static_cast<void (FoodItem::*)()>(&FoodItem::Consume));
    sendConsumeTarget.Invoke(&socket->GetTransform());
    StopRoutine(std::exchange(_eating, {}));
    _isOverSocket = false;
}

void FoodItem::Consume() {
    if (_eating.IsRunning()) return;
    _isOverSocket = true;
    _eating = StartRoutine(Eat());
}

void FoodItem::Consume(bool) {
    if (_animator) _animator->Execute();
}

Routine FoodItem::Eat() {
    while (!_ate && _isOverSocket) {
        DispatchConsumingEvent();
        co_await Seconds{hoveringTime};
    }
}

void FoodItem::DispatchConsumingEvent() {
    if (!IsEnabled() || !_animator) return;
    const int state = _animator->GetCurrentIndex();
    SetEveryCondimentsState(state);
    if (stopOnLastState && state + 1 == _animator->GetAnimationStatesCount()) {
        _ate = true;
        return;
    }
    PlaySound();
    SetEveryCondimentsState(state + 1);
    OnConsuming();
    consuming.Invoke();
    PlayParticles(eatPSEntity.Get(), _eatParticleSystem);
}

void FoodItem::PlaySound() {
    if (consumeSound == SoundManager::DefaultConsumeSounds::Custom)
        PlaySoundAt(*this, customConsumeSound);
    else if (auto* sounds = FindManager<SoundManager>())
        sounds->Play(consumeSound, -1, 0, false, true, &GetTransform());
}

void FoodItem::Animator_OnAnimationEnd(Actions::ActionBaseAnimator*, int, int) {
    if (std::exchange(_ate, true) || stopOnLastState) return;
    CallLater(&FoodItem::DestroyDraggable, destroyDelay);
}

void FoodItem::DestroyDraggable() {
    OnConsumed();
    consumed.Invoke();
    LetGoOfCarriedThings(GetGameObject());
    // The mouth is free for the next one, also when this one was still on its way into it.
    if (const Ref<Socket> mouth = _socketHandler->GetCurrentSocket(); IsMouth(mouth.Get()))
        mouth->TryToRemove(_socketHandler.Get(), false, true);
    if (_draggable) _draggable->DestroyMe(!GetGameObject().IsSaved());
    if (respawnFull && IsAlive()) _animator->Display(0, 1);
}

// On a plate ----------------------------------------------------------------------------------------------------------

void FoodItem::OnSocketReceived(Socket* socket) {
    ArriveAt(socket);
    if (!socket->HasTag(SocketTagValues::KITCHEN_PLATE())) return;
    if (isPlated && _draggable) _draggable->SetEnabled(false);
    _plateSocket = socket;
}

void FoodItem::OnSocketRemove(Socket* socket) {
    if (IsMouth(socket) && _isOverSocket) Leave(socket);
    if (isPlated && _plateSocket && _draggable) _draggable->SetEnabled(true);
    _plateSocket = nullptr;
    if (socket->HasTag(SocketTagValues::KITCHEN_OVEN())) CancelCalls(&FoodItem::Overcook);
}

void FoodItem::Discard() {
    if (isPlated) return;
    if (_boxCollider) _boxCollider->SetEnabled(true);
    if (_plateSocket) _plateSocket->TryToRemove(_socketHandler.Get(), true, false);
}

// Toppings ------------------------------------------------------------------------------------------------------------

void FoodItem::Condiment::Colorize() {
    if (spriteRenderer) FlatLight::SetDayColor(*spriteRenderer, color);
}

void FoodItem::Condiment::SetPosition(int foodItemState) {
    if (spriteRenderer) spriteRenderer->GetTransform().SetLocalPosition(positionAndScale[foodItemState].localPosition);
}

void FoodItem::Condiment::SetScale(int foodItemState) {
    const Vector2 scale = positionAndScale[foodItemState].localScale;
    if (spriteRenderer) spriteRenderer->GetTransform().SetLocalScale({scale.x, scale.y, 1});
}

void FoodItem::SetCondimentState(Condiment& condiment, int index) {
    if (index < 0 || index >= static_cast<int>(condiment.positionAndScale.size())) return;
    condiment.SetPosition(index);
    condiment.SetScale(index);
}

void FoodItem::SetEveryCondimentsState(int index) {
    for (Condiment& condiment : condiments)
        if (condiment.wasActivated) SetCondimentState(condiment, index);
}

void FoodItem::SetCondiment(const KeyTag* keyTag, bool enable) {
    for (Condiment& condiment : condiments) {
        SpriteRenderer* renderer = condiment.spriteRenderer.Get();
        if (!renderer || !IsSameTag(condiment.keyTag.Get(), keyTag) || renderer->IsEnabled() == enable) continue;
        if (enable && _animator) SetCondimentState(condiment, _animator->GetCurrentIndex());
        condiment.Colorize();
        renderer->SetEnabled(enable);
        condiment.wasActivated = enable;
    }
}

void FoodItem::EnableAllCondiments() {
    for (size_t i = 0; i < condiments.size(); ++i) SetCondiment(condiments[i].keyTag.Get(), true);
}

bool FoodItem::HasShownCondiment() const {
    return std::any_of(condiments.begin(), condiments.end(), [](const Condiment& condiment) {
        return condiment.spriteRenderer && condiment.spriteRenderer->IsEnabled();
    });
}

}  // namespace Framework::Custom
