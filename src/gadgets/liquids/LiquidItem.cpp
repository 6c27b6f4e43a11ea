/*
 * Keeps the amount and colour of a liquid, and turns being held over sockets into drinking or
 * pouring. Steps of filling, drinking and pouring go through `ChangeAmountInternal`, which cuts
 * them to what fits, mixes the colour and repaints. To pour, a socket gives the target and locks
 * the snap module, the end of the lock starts the tilt, and the end of the tilt starts the stream.
 * From then on each hold event moves a little liquid, until `StopPouring` takes all of that back.
 */
#include "gadgets/liquids/LiquidItem.h"

#include "engine/core/Time.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "lighting/FlatLightStatic.h"
#include "rules/conditions/ConditionWord.h"
#include "touch/sockets/DraggableSocketHandler.h"

#include <algorithm>

namespace Framework::Custom {

constexpr float kAmountTolerance = 0.001f;
constexpr float kTiltSeconds = 0.3f;

static const Actions::ConditionWord liquidWords[] = {
    {"liquid_percent", [](LiquidItem& liquid) { return liquid.GetPercent(); }},
    {"liquid_full", [](LiquidItem& liquid) { return ApproximatelyEqual(liquid.GetPercent(), 1); }},
    {"liquid_empty", [](LiquidItem& liquid) { return ApproximatelyEqual(liquid.GetPercent(), 0); }},
    Actions::ConditionWord::Presence<LiquidItem>("is_liquiditem"),
};

// Life ----------------------------------------------------------------------------------------------------------------

void LiquidItem::OnCreate() {
    // Must come before `OnStart`, where the amount is first cut to the volume. A volume that was
    // set by hand stays.
    if (maxVolume == 0) AutoSetContentVolume();
    _draggable = GetComponent<Draggable>();
    // What can't be dragged doesn't listen to a hand, but can still be filled or poured into.
    if (!_draggable) return;
    _firstChild = GetTransform().GetChild(0);
    _draggable->onPointerHold.Add(this, &LiquidItem::Draggable_OnPointerHold);
    _draggable->onPointerTap.Add(this, &LiquidItem::StopPouring);
    _draggable->onBeforeRespawned.Add(this, &LiquidItem::Draggable_OnBeforeRespawned);
    if (auto* handler = GetComponent<DraggableSocketHandler>()) {
        handler->onOverSocketEnter.Add(this, &LiquidItem::Handler_OnOverSocketEnter);
        handler->onOverSocketStay.Add(this, &LiquidItem::Handler_OnOverSocketStay);
        handler->onOverSocketExit.Add(this, &LiquidItem::Handler_OnOverSocketExit);
    }
}

/// The pictures that are seen whenever the object is.
static std::vector<Ref<SpriteRenderer>> FindPictures(const GameObject* object) {
    std::vector<Ref<SpriteRenderer>> found;
    if (!object) return found;
    // Inactive ones are included because the top object is switched off while the container isn't
    // full. Its own picture counts in any case, one further down only if it isn't switched off
    // itself.
    for (SpriteRenderer* renderer : object->GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
        if (&renderer->GetGameObject() == object || renderer->GetGameObject().IsActiveSelf()) found.push_back(renderer);
    return found;
}

void LiquidItem::OnStart() {
    if (!_firstChild) _firstChild = &GetTransform();
    _topRenderers = FindPictures(topObject.Get());
    _splashRenderers = FindPictures(splashObject.Get());
    _snapModule.OnLockEnd.Add(this, &LiquidItem::SnapModule_OnLockEnd);
    _snapModule.OnUnlock.Add(this, &LiquidItem::SnapModule_OnUnlock);
    // An alpha of 0 stands for "none", so the colour at the start becomes the one to come back
    // with.
    if (ApproximatelyEqual(originalColor.a, 0)) originalColor = currentColor;
    // A change of 0 passes both early returns and brings everything drawn up to date. It also cuts
    // an amount that is too large: 1 in a volume of 0.5 becomes 0.5, without telling that it
    // became full, as it wasn't below that before.
    ChangeAmountInternal(0, {}, true);
    _stream.Init(pouringParticleEntity.Get());
    if (pouringParticleEntity && !_stream.IsSorted())
        Debug::LogError("Please put a SortingGroup on your pouring psEntity in " + GetName(), this);
}

void LiquidItem::OnUpdate() {
    SnapAmount();
    // Ends by itself with the first step that changes nothing, which is when the container is full
    // or empty.
    if (shouldAutoChangeAmount)
        shouldAutoChangeAmount =
            !ApproximatelyEqual(ChangeAmountInternal(autoChangeAmountBy * Time::Delta(), {}, false), 0);
    if (splashObject) {
        const float size = GetPercent();
        splashObject->GetTransform().SetLocalScale({size, size, size});
    }
    if (const SpriteRenderer* level = GetLevelSprite())
        liqduiModuleLevels.Update(level->GetTransform().GetEulerAngles().z);
    liquidModuleTransform.Update();
}

void LiquidItem::ComeToRest() {
    if (!_draggable || !_firstChild) return;
    // Has to come first: it can set off the tilt back and puts off the return of the stream. Both
    // are then cancelled and done at once, so that nothing is left halfway.
    if (_targetLiquid) StopPouring();
    _snapModule.PutBack();
    _tilt.Kill();
    _firstChild->SetLocalAngle(0);
    _firstChild->SetLocalPosition({});
    CancelCalls(&LiquidItem::PutPsBackInSelf);
    PutPsBackInSelf();
}

void LiquidItem::Draggable_OnBeforeRespawned(Draggable*) {
    currentColor = originalColor;
    SetAmount(respawnFull ? maxVolume : 0);
    // `SetAmount` passes on only the level. The colour and the top picture need this step of 0.
    ChangeAmountInternal(0, {}, true);
}

// The amount ----------------------------------------------------------------------------------------------------------

bool LiquidItem::AproximateToZero(float f1, float f2) { return std::abs(f1 - f2) < kAmountTolerance; }

// `amount` is a public field and can be set without `SetAmount`, so it is rounded here too,
// without telling anybody.
void LiquidItem::SnapAmount() {
    if (AproximateToZero(amount, 0))
        amount = 0;
    else if (AproximateToZero(amount, maxVolume))
        amount = maxVolume;
}

// Values within 0.001 of empty or full become exactly that, and larger or smaller ones are cut.
// The events come last, so listeners find the new amount, and only when the limit is reached from
// elsewhere: setting a full one to full again tells nothing. A volume of 0 tells neither.
void LiquidItem::SetAmount(float value) {
    _unseen = 0;
    const float before = amount;
    if (value >= maxVolume - kAmountTolerance)
        value = maxVolume;
    else if (value <= kAmountTolerance)
        value = 0;
    amount = value;
    SetAmountsToPercent();
    if (value == maxVolume && before < maxVolume)
        DispatchBecameFullEvents();
    else if (value == 0 && before > 0 && maxVolume > 0)
        DispatchBecameEmptyEvents();
}

float LiquidItem::GetPercent() {
    SnapAmount();
    // Asking for 0 first also avoids dividing by a volume of 0.
    return amount == 0 ? 0 : amount / maxVolume;
}

float LiquidItem::ChangeAmount(float change, std::optional<Color> tint, bool force) {
    return ChangeAmountInternal(change * Time::Delta(), tint, force);
}

// Answers the change after it was cut to the room that is left: 0.2 added to 0.4 in a volume of
// 0.5 gives 0.1. Callers take 0 as the sign to stop. With `force` a full or empty one is still
// repainted, though its amount can't go past the limit.
float LiquidItem::ChangeAmountInternal(float change, std::optional<Color> tint, bool force) {
    SnapAmount();
    if (change > 0 && AproximateToZero(amount, maxVolume) && !force) return 0;
    if (change < 0 && AproximateToZero(amount, 0) && !force) return 0;

    const float held = amount + _unseen;
    change = change > 0 ? std::min(change, maxVolume - held) : std::max(change, -held);
    const float wanted = held + change;
    SetAmount(wanted);
    // `SetAmount` rounds tiny steps away and clears `_unseen`, so the rest is stored after it. At
    // 0.05 a second and 60 frames a second a step is about 0.0008, which is rounded to 0. With
    // that kept, the second step makes about 0.0017 and is seen. Without it, slow filling would
    // never begin.
    if (change > 0 ? amount == 0 : change < 0 && amount == maxVolume) _unseen = wanted - amount;

    if (!constantColor) {
        if (tint && maxVolume == 0) currentColor = *tint;
        // The weight is the share of the new liquid in the whole: 0.1 added to 0.3 counts 0.1 /
        // 0.4 = 0.25. In an empty one it is 1, so the old colour is gone.
        if (tint && change > 0) currentColor = Lerp(currentColor, *tint, change / wanted);
        ChangeColorAndTint(currentColor);
    }
    UpdateTopGameObject();
    TintPictures();
    return change;
}

void LiquidItem::StartAutoChange(float rate) {
    const float percent = GetPercent();
    // A rate of 0, or one that leads past the limit already reached, also ends a change that is
    // under way.
    shouldAutoChangeAmount =
        rate != 0 && !(rate < 0 && ApproximatelyEqual(percent, 0)) && !(rate > 0 && ApproximatelyEqual(percent, 1));
    if (shouldAutoChangeAmount) autoChangeAmountBy = rate;
}

// How it looks --------------------------------------------------------------------------------------------------------

SpriteRenderer* LiquidItem::GetLevelSprite() const {
    const Transform* target = liqduiModuleLevels.target.Get();
    return target ? target->GetComponent<SpriteRenderer>() : nullptr;
}

void LiquidItem::SetAmountsToPercent() {
    liqduiModuleLevels.amount = GetPercent();
    liquidModuleTransform.amount = GetPercent();
}

void LiquidItem::UpdateTopGameObject() {
    if (topObject) topObject->SetActive(AproximateToZero(GetPercent(), 1));
}

void LiquidItem::ChangeColor(Color newColor) {
    // With `constantColor` the new colour is dropped and the pictures get the present one again.
    // `originalColor` stays as it is, so coming back undoes this.
    if (!constantColor) {
        currentColor = newColor;
        ChangeColorAndTint(newColor);
    }
    TintPictures();
}

// Doesn't store the colour: the next change of the amount paints with `currentColor` again.
void LiquidItem::ChangeColorAndTint(Color color) {
    if (tintEntity && pouringParticleEntity) pouringParticleEntity->ChangeColor(color);
    if (tintLevels) liqduiModuleLevels.Tint(color);
    if (tintTransf) liquidModuleTransform.Tint(color);
}

void LiquidItem::TintPictures() {
    for (const auto* renderers : {&_topRenderers, &_splashRenderers})
        for (const Ref<SpriteRenderer>& renderer : *renderers)
            FlatLight::FlatLightSpriteRendererSetColor(renderer.Get(), currentColor);
}

void LiquidItem::PlaySound(AudioClip* clip) {
    // Reserved with the first sound and then kept for both pouring and drinking, so `StopSound`
    // ends whichever of them plays.
    if (!_audioController) _audioController = ReserveSoundAt(*this, clip, true);
    if (_audioController && clip) _audioController->Play(clip);
}

void LiquidItem::StopSound() {
    if (_audioController) _audioController->Stop();
}

// Drinking ------------------------------------------------------------------------------------------------------------

void LiquidItem::StartDrinking(bool silent) {
    isDrinking = true;
    if (!silent) PlaySound(drinkingSound.Get());
    DispatchOnDrinkStartEvents(_targetLiquid.Get());
}

void LiquidItem::StopDrinking() {
    // Leaving the mouth and running empty both lead here, and the end is told just once.
    if (!std::exchange(isDrinking, false)) return;
    StopSound();
    DispatchOnDrinkEndEvents(_targetLiquid.Get());
}

void LiquidItem::Draggable_OnPointerHold(HoldInputData) {
    if (isDrinking) {
        // Liquid goes only with hold events. At 0.25 a second, 0.5 lasts two seconds, and the
        // first step that finds nothing left ends the drinking.
        if (ApproximatelyEqual(ChangeAmountInternal(-DRINKING_SPEED * Time::Delta(), {}, false), 0)) StopDrinking();
        return;
    }
    if (!_targetLiquid) return;
    _snapModule.Update();
    // `Pour` also answers false while the container still moves or tilts. Without the other two
    // conditions that would break off each pouring before it began.
    if (!Pour() && _snapModule.isAnchored && isPouring) StopPouring();
}

// Pouring: it moves to the other one, tilts, and the liquid runs ------------------------------------------------------

void LiquidItem::Handler_OnOverSocketEnter(SocketBase* over, const ZoneEventData*, const DraggableEventData*) {
    auto* socket = Cast<Socket>(over);
    // An empty one neither drinks nor looks for a target.
    if (!socket || ApproximatelyEqual(GetPercent(), 0)) return;
    if (socket->HasTag(SocketTagValues::CHARACTER_MOUTH()))
        StartDrinking(false);
    else
        TryToPourInto(*socket);
}

/// It may have come over this one while it still poured into its neighbour.
void LiquidItem::Handler_OnOverSocketStay(SocketBase* over, const ZoneEventData*, const DraggableEventData*) {
    auto* socket = Cast<Socket>(over);
    // A target that is already set stays, even with several sockets below.
    if (!socket || _targetLiquid || ApproximatelyEqual(GetPercent(), 0)) return;
    if (!socket->HasTag(SocketTagValues::CHARACTER_MOUTH())) TryToPourInto(*socket);
}

void LiquidItem::TryToPourInto(Socket& socket) {
    if (_targetLiquid) return;
    _targetLiquid = socket.GetComponentInParent<LiquidItem>();
    if (_targetLiquid) _targetSocket = &socket;
    // A full one keeps it from looking for another.
    if (!_targetLiquid || ApproximatelyEqual(_targetLiquid->GetPercent(), 1)) return;
    _snapModule.Lock(*_firstChild, socket, pouringSocketTags, snapPoint * -1);
    // Set only where a start is told, so that `StopPouring` tells an end only for those. A full
    // target gets neither.
    _isBound = true;
    DispatchOnPourStartEvents(_targetLiquid.Get());
}

void LiquidItem::Handler_OnOverSocketExit(SocketBase* over, const ZoneEventData*, const DraggableEventData*) {
    auto* socket = Cast<Socket>(over);
    if (socket && socket->HasTag(SocketTagValues::CHARACTER_MOUTH()))
        StopDrinking();
    else if (!_targetLiquid || socket == _targetSocket.Get())
        StopPouring();
}

void LiquidItem::SnapModule_OnLockEnd(Transform*, Transform*) {
    // A tilt still on its way would turn the same child against the new one. The liquid waits for
    // the end of this one, 0.3 seconds after the lock.
    _tilt.Kill();
    _tilt = TweenLocalRotation(*_firstChild, {0, 0, rotation}, kTiltSeconds).OnComplete(this, &LiquidItem::BeginStream);
}

void LiquidItem::SnapModule_OnUnlock(Transform*, Transform*) {
    _tilt.Kill();
    _tilt = TweenLocalRotation(*_firstChild, {}, kTiltSeconds);
}

void LiquidItem::BeginStream() {
    isPouring = true;
    if (pouringParticleEntity) {
        // The stream may still be at the last target, with its return put off by `StopPouring`.
        // That call would otherwise pull it home in the middle of this pouring.
        CancelCalls(&LiquidItem::PutPsBackInSelf);
        PutPsBackInSelf();
        pouringParticleEntity->Play();
        if (_targetLiquid) _stream.PutInto(*_targetLiquid);
    }
    // A sound that is already playing goes on instead of starting over.
    if (!_audioController || !_audioController->IsPlaying()) PlaySound(pouringSound.Get());
}

bool LiquidItem::Pour() {
    if (!_targetLiquid || !_snapModule.isAnchored || !isPouring) return false;
    // The target is asked first, and only what it took is removed here. With room for 0.002 and a
    // step of 0.004, 0.002 leaves this one. A full target takes 0, which ends the pouring.
    const float got = _targetLiquid->ChangeAmountInternal(pourSpeed * Time::Delta(), currentColor, false);
    if (ApproximatelyEqual(got, 0)) return false;
    ChangeAmountInternal(-got, {}, false);
    return amount > 0;
}

// May be called at any time, and a tap does so even when nothing pours. The end is then not told.
void LiquidItem::StopPouring() {
    isPouring = false;
    _snapModule.Unlock();
    if (pouringParticleEntity && !_stream.IsAtHome()) {
        pouringParticleEntity->Stop();
        // The last drops still fall into the other one.
        const ParticleSystem& system = pouringParticleEntity->GetGeneratedParticleSystem();
        // The longest life of a drop, in real seconds: 2 at a simulation speed of 2 makes a wait
        // of 1.
        CallLater(&LiquidItem::PutPsBackInSelf, system.startLifetime.max / system.simulationSpeed);
    }
    // Cleared before the event, so listeners find it free for a new target and still learn where
    // it poured.
    const Ref<LiquidItem> target = std::exchange(_targetLiquid, {});
    if (!std::exchange(_isBound, false)) return;
    StopSound();
    DispatchOnPurEndEvents(target.Get());
}

}  // namespace Framework::Custom
