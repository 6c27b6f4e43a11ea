#include "touch/Draggable.h"

#include "engine/core/Time.h"
#include "engine/graphics/OrderByHeight.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/PhysicsQueries.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/input/InputManager.h"
#include "framework/sound/SoundManagerData.h"
#include "touch/ColliderMaterialEntity.h"
#include "touch/PlacementCollider.h"
#include "touch/Zone.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core {
namespace {
/// The finger must have moved this far before that counts as a move.
constexpr float kSmallestMove = 0.02f;
/// What is held is drawn in front of everything that stands in a room.
constexpr int kOrderInHand = 32000;
/// No fall in a room takes longer.
constexpr float kLongestFall = 4;
}  // namespace

// A finger -----------------------------------------------------------------------------------------------------------

void Draggable::PointerDown(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) {
    if (!IsAlive() || !IsEnabled()) return;
    _pointerID = pointerID;
    _isInHand = true;
    _wasDragged = false;
    _lastPointerPosition = worldPosition;
    _pointerDownTime = Time::Now();
    smoothedDelta = {};
    _zonesModule.SendZoneEvents(worldPosition, pointerID, pointerIndex, false, {});
    pointerDown.Invoke();
    onPointerDown({worldPosition, pointerIndex, this});
    cameraMovementTriggerOffset = GetPhysicsBounds(*this).extents.x;
}

void Draggable::PointerHold(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) {
    if (!IsHeldBy(pointerID)) return;
    StayInHand();
    _lockToCursorModule.HandlePositionLockPointerHold(worldPosition, pointerIndex);
    const Vector2 delta = worldPosition - _lastPointerPosition;
    smoothedDelta += (delta - smoothedDelta) * 0.4f;
    // Small moves add up until they count.
    const bool isDrag = delta.Length() > kSmallestMove;
    _zonesModule.SendZoneEvents(worldPosition, pointerID, pointerIndex, isDrag, isDrag ? delta : Vector2());
    if (!IsAlive()) return;
    if (isDrag) {
        PointerDrag(worldPosition, pointerIndex, delta);
        _lastPointerPosition = worldPosition;
    }
    if (_wasDragged && sortingGroup && shouldUpdateSortingOrderInHand.AllTrue())
        sortingGroup->SetSortingOrder(kOrderInHand + pointerIndex + bonusOrderWhenHeld());
    onPointerHold({worldPosition, pointerIndex, this});
    // A tap near the edge of the view stays a tap: if the view moved at once, the finger would seem to drag.
    if (_wasDragged || Time::Now() - _pointerDownTime >= TapBias) _cameraMovementModule.MoveCamera();
}

void Draggable::PointerDrag(Vector2 worldPosition, int32_t pointerIndex, Vector2 delta) {
    if (!IsAlive() || !IsEnabled()) return;
    if (!_wasDragged && delta != Vector2()) PointerMoved(worldPosition, pointerIndex, delta);
    onPointerDrag({worldPosition, delta, pointerIndex, this});
}

void Draggable::PointerMoved(Vector2 worldPosition, int32_t pointerIndex, Vector2 delta) {
    EndGrowingBack();
    // Where the finger took hold of it, not where a fast finger already is.
    _lockToCursorModule.HandlePositionLockPointerDown(_lastPointerPosition, pointerIndex);
    LeavePhysics();
    muteNextDropsound = false;
    SetFalling(false);
    _placementFallModule.StopStep();
    const auto* sounds = FindManager<SoundManager>();
    if (sounds && sounds->soundManagerData) PlayEverywhere(sounds->soundManagerData->pickUpSound);
    GetTransform().SetParent(nullptr);
    DropLooseThings();
    if (sortingGroup && shouldUpdateSortingOrderInHand.AllTrue())
        sortingGroup->SetSortingLayerId(SortingLayers::Draggable);
    if (resetScaleAndRotationOnDrag) {
        TransformRotate(0, resetScaleAndRotationDuration);
        TransformScale(1, resetScaleAndRotationDuration);
    }
    onPointerMoved({worldPosition, delta, pointerIndex, this});
    _wasDragged = true;
}

void Draggable::LeavePhysics() {
    if (!draggableRigidbody2D) return;
    draggableRigidbody2D->SetBodyType(BodyType::Kinematic);
    draggableRigidbody2D->SetVelocity({});
    draggableRigidbody2D->SetSimulated(false);
}

void Draggable::StayInHand() {
    if (!_wasDragged || !_isFalling || IsHeld()) return;  // a socket may have caught it
    GetTransform().SetParent(nullptr);  // not on what it would have landed on
    EndFall();
    LeavePhysics();
}

void Draggable::DropLooseThings() {
    for (Draggable* thing : GetGameObject().GetComponentsInChildren<Draggable>()) {
        const Rigidbody2D* body = thing->draggableRigidbody2D.Get();
        if (thing == this || !body || body->GetBodyType() != BodyType::Dynamic) continue;
        thing->GetTransform().SetParent(nullptr);
        thing->BeginFall();
    }
}

void Draggable::PointerUp(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex, bool discarded) {
    // Two fingers may rest on one thing: it belongs to the later one. But when they are taken away, it is let go.
    if (!IsAlive() || !IsHeldBy(discarded ? _pointerID : pointerID)) return;
    const bool isSkipped = std::exchange(skipNextTap, false);
    const bool isTap = !isSkipped && !_wasDragged && Time::Now() - _pointerDownTime < TapBias;
    if (isTap && !_tapCoolingDown) {
        _tapCoolingDown = true;  // a thing that hides itself for a moment is let go again meanwhile
        pointerTap.Invoke();
        CallAnew(&Draggable::EndInputCoolingDown, inputCoolDown);
        onPointerTap({worldPosition, pointerIndex, true, false, this});
    }
    if (_wasDragged) {
        StayInHand();
        if (draggableRigidbody2D) draggableRigidbody2D->SetSimulated(true);
        if (sortingGroup) sortingGroup->SetSortingLayerId(SortingLayers::Interactive);
        _lockToCursorModule.HandlePositionLocPointerkUp();
        TransformScale(1, 0.1f);
    }
    // What was only tapped is not dropped anywhere.
    _zonesModule.LeaveAll(worldPosition, discarded || !_wasDragged);
    pointerUp.Invoke();
    onPointerUp({worldPosition, pointerIndex, isTap, discarded, this});
    _isInHand = false;
    // A thing that was destroyed in the hand is not put anywhere.
    const bool isThere = IsAlive() && GetGameObject().IsActiveInHierarchy() && !isRespawning;
    if (!isThere || isTap || !shouldTryToDoPlacement.AllTrue(worldPosition, pointerIndex, discarded)) return;
    // What was not moved stays as it is, unless it has just been handed out and hangs in the air.
    if (!_wasDragged && GetTransform().GetParent()) return;
    _placementFallModule.BringIntoView();
    if (ignoreGravity) {
        Float();
        if (sortingGroup) sortingGroup->SetSortingOrder(OrderByHeight::GetOrder(GetTransform().GetPosition().y));
        _placementFallModule.StepOutFromBehindButtons();
    } else if (draggableRigidbody2D) {
        _placementFallModule.TryToPlace(worldPosition, pointerID, pointerIndex, isTap);
    }
}

void Draggable::Float() {
    CallAnew(&Draggable::EndUpInRoom, kLongestFall);
    if (!draggableRigidbody2D) return;
    draggableRigidbody2D->SetBodyType(BodyType::Kinematic);
    draggableRigidbody2D->SetVelocity({});
}

// Falling ------------------------------------------------------------------------------------------------------------

void Draggable::BeginFall(const std::vector<Collider2D*>& collidersToIgnore) {
    _startFallPosition = GetTransform().GetPosition().y;
    if (ignoreGravity) return Float();
    if (!IsActiveAndEnabled() || !draggableRigidbody2D) return;
    _hasFallen = true;
    SetFalling(true);
    _fallCollidersModule.DetermineFallCollider(collidersToIgnore);
    CallAnew(&Draggable::EndUpInRoom, kLongestFall);
    OnBeginFall(this);
}

void Draggable::SetFalling(bool isFalling) {
    if (std::exchange(_isFalling, isFalling) == isFalling) return;
    // Only the foot lands. A seat would catch on the things on a table.
    if (draggableRigidbody2D) draggableRigidbody2D->SetPartsSolid(!isFalling);
    const Transform* parent = GetTransform().GetParent();
    if (auto* surface = parent && !isFalling ? parent->GetComponent<PlacementCollider>() : nullptr)
        surface->UpdateOrder(*this);
}

/// Who was thrown out of a socket may still lie below it.
bool Draggable::IsHeld() const {
    const Transform* parent = GetTransform().GetParent();
    const auto* holder = parent ? parent->GetComponent<Sockets::Socket>() : nullptr;
    if (holder && !holder->HasElement(GetComponent<Sockets::SocketHandlerBase>())) return false;
    return GetComponentInParent<Sockets::Socket>(Include::Inactive);
}

void Draggable::EndUpInRoom() {
    // A finger may rest on it while it goes on falling.
    if (_isInHand) return CallLater(&Draggable::EndUpInRoom, 1);
    if (isRespawning || !IsActiveAndEnabled() || !draggableCollider) return;
    if (IsHeld()) return;
    if (_placementFallModule.BringBack(_isFalling)) return BeginFall();
    // A ball may still be rolling, and the view may only be here on a journey.
    const bool isRolling = draggableRigidbody2D && draggableRigidbody2D->GetVelocity().Length() > 0.05f;
    if (isRolling || _placementFallModule.FloatsOutOfReach()) return CallLater(&Draggable::EndUpInRoom, 1);
    _placementFallModule.StepOutFromBehindButtons();
}

void Draggable::EndFall() {
    if (!_hasFallen) return;
    _fallCollidersModule.StopIgnoring();
    SetFalling(false);
    OnEndFall(this);
}

void Draggable::OnCollisionEnter(const Collision2D& collision) {
    if (!IsEnabled() || !collision.collider || (_isInHand && _wasDragged)) return;
    // It may only have been hit.
    if (draggableRigidbody2D && draggableRigidbody2D->GetBodyType() != BodyType::Dynamic) return;
    // What somebody wears or holds stays there, whatever falls on it.
    const Transform* holder = GetTransform().GetParent();
    if (holder && holder->GetComponent<Sockets::Socket>()) return;
    PlayDropSound(&collision.gameObject->GetTransform());
    if (!_fallCollidersModule.HasLandedOn(*collision.collider)) return;
    _hasFallen = true;
    _fallCollidersModule.SetYPositionOnCollider(collision);
    EndFall();
    if (kinematicWhenDown && draggableRigidbody2D) {
        draggableRigidbody2D->SetBodyType(BodyType::Kinematic);
        draggableRigidbody2D->SetVelocity({});
        _fallCollidersModule.RideOn(*collision.collider);
        _placementFallModule.StepOutFromBehindButtons();
    }
    OnFellDown(collision, this);
}

void Draggable::OnCollisionExit(const Collision2D&) { LetRoll(); }

void Draggable::LetRoll() {
    if (!kinematicWhenDown && draggableRigidbody2D && !GetComponentInParent<Sockets::Socket>(Include::Inactive))
        draggableRigidbody2D->SetBodyType(BodyType::Dynamic);
}

std::vector<Collider2D*> Draggable::GetCollidersToIgnore(const Zone* zone, float distance,
                                                         std::string_view layerName) const {
    float floor = 0;
    if (zone) floor = zone->zoneCollider ? GetPhysicsBounds(*zone).Min().y : CalculateBoundsFromRenderers(*zone).y;
    std::vector<Collider2D*> colliders;
    if (!supportCollider) return colliders;
    for (const PhysicsHit& hit : Physics::CastBox(supportCollider->GetTransform().GetPosition(), {0.5f, 0.5f}, 0,
                                                  {0, -1}, distance, LayerMask::OfNames({layerName})))
        if (hit.point.y >= floor) colliders.push_back(hit.collider);
    // The farthest is what it lands on: a floor has two colliders.
    if (!colliders.empty())
        std::erase_if(colliders, [&own = colliders.back()->GetGameObject()](const Collider2D* c) {
            return &c->GetGameObject() == &own;
        });
    return colliders;
}

void Draggable::PlayDropSound(Transform* droppedOn, float volume, AudioClip* clip, bool force) {
    const bool isMuted = std::exchange(muteNextDropsound, false);
    if (isMuted && !force) return;
    if (volume < 0) {
        const float height = std::clamp((_startFallPosition - GetTransform().GetPosition().y) * 0.5f, 0.f, 1.f);
        volume = height * height;
    }
    volume = std::max(volume, minDropSoundVolume);
    if (auto* material = droppedOn ? droppedOn->GetComponent<ColliderMaterialEntity>() : nullptr)
        material->TriggerDropped(GetTransform(), this, volume);
    // The surface may have sounded in its place.
    const bool hasSurfaceSounded = std::exchange(muteNextDropsound, false);
    if (hasSurfaceSounded && !force) return;
    if (!clip || !droppedOn) return PlayOwnSound(volume, clip);
    // A coin or rubbish is gone as soon as it is in: its sound stays with the place.
    PlaySoundAt(*droppedOn, clip, volume);
}

void Draggable::PlayOwnSound(float volume, AudioClip* clip) {
    auto* sounds = FindManager<SoundManager>();
    if (!sounds || (!clip && dropSound == SoundManager::DefaultDropSounds::None)) return;
    AudioController* controller = nullptr;
    if (clip || dropSound == SoundManager::DefaultDropSounds::Custom)
        controller = PlaySoundAt(*this, clip ? clip : customDropSound, volume);
    else
        controller = sounds->Play(dropSound, volume, 0, false, true, &GetTransform());
    if (!controller) return;
    if (!clip) controller->SetPitch(dropSoundPitch);
    controller->DestroyWhenFinished = true;
}

// Its shape ----------------------------------------------------------------------------------------------------------

void Draggable::CalculateColliders(bool draggable, bool support) {
    auto* box = Cast<BoxCollider2D>(draggableCollider.Get());
    auto* circle = Cast<CircleCollider2D>(draggableCollider.Get());
    const Rect pictures = CalculateBoundsFromRenderers(*this);
    if (draggable && draggableCollider && !std::isnan(pictures.x) && !std::isnan(pictures.y)) {
        draggableCollider->SetOffset(Vector2(pictures.x, pictures.y) - Vector2(GetTransform().GetPosition()));
        if (box) box->SetSize(pictures.Size());
        if (circle) circle->SetRadius((pictures.width + pictures.height) / 4);
    }
    if (!support || !supportCollider) return;
    auto* foot = Cast<BoxCollider2D>(supportCollider.Get());
    if (!foot) return Debug::LogError("Only Boxcollider2D is supported as SupportCollider for Draggables.", this);
    const Vector2 middle = draggableCollider ? draggableCollider->GetOffset() : Vector2();
    const float half = box ? box->GetSize().y / 2 : circle ? circle->GetRadius() : -1;
    foot->SetSize({0.05f, 0.1f});
    foot->SetOffset({middle.x, middle.y - half + 0.05f});
}

void Draggable::RefreshColliders() {
    for (Collider2D* collider : {draggableCollider.Get(), supportCollider.Get()}) {
        if (!collider) continue;
        const bool isEnabled = collider->IsEnabled();
        collider->SetEnabled(!isEnabled);
        collider->SetEnabled(isEnabled);
    }
}

// Movements ----------------------------------------------------------------------------------------------------------

static Tween Configure(Draggable& owner, Tween tween, float delay, const AnimationCurve* curve,
                       std::function<void()> onComplete) {
    tween.SetDelay(delay).SetEase(curve ? *curve : AnimationCurve::EaseInOut());
    if (onComplete) tween.OnComplete(&owner, std::move(onComplete));
    return tween;
}

Tween Draggable::TransformOffset(Vector2 localPosition, float duration, float delay, const AnimationCurve* curve,
                                 std::function<void()> onComplete) {
    _placementFallModule.StopStep();
    _offsetTweener.Kill();
    return _offsetTweener = Configure(*this, TweenLocalPosition(GetTransform(), localPosition, duration), delay, curve,
                                      std::move(onComplete));
}

Tween Draggable::TransformRotate(float angle, float duration, float delay, const AnimationCurve* curve,
                                 std::function<void()> onComplete) {
    _rotateTweener.Kill();
    return _rotateTweener = Configure(*this, TweenLocalRotation(GetTransform(), {0, 0, angle}, duration), delay, curve,
                                      std::move(onComplete));
}

Tween Draggable::TransformScale(Vector3 scale, float duration, float delay, const AnimationCurve* curve,
                                std::function<void()> onComplete) {
    _scaleTweener.Kill();
    return _scaleTweener = Configure(*this, TweenScale(GetTransform(), {scale.x, scale.y, 1}, duration), delay, curve,
                                     std::move(onComplete));
}

void Draggable::CompleteTransforms() {
    _rotateTweener.Kill(KillMode::Complete);
    _scaleTweener.Kill(KillMode::Complete);
}

void Draggable::CancelReceivingTransforms() {
    EndGrowingBack();
    _placementFallModule.StopStep();
    _offsetTweener.Kill();
    _rotateTweener.Kill();
    _scaleTweener.Kill();
}

// Its life -----------------------------------------------------------------------------------------------------------

void Draggable::OnCreate() {
    DraggableBase::OnCreate();
    // Where it was placed when the town was built is where it belongs.
    if (originalParent.GetRuntimeIdentifier()) return;
    std::vector<IHoldGameObject*> holders;
    GetGameObject().GetComponentsInParent(holders, Include::Inactive);
    for (IHoldGameObject* holder : holders) {
        if (!holder->CanHold(&GetGameObject())) continue;
        SetOriginalParent(dynamic_cast<Component*>(holder));
        initialLocalPosition = GetTransform().GetLocalPosition();
        initialRotation = GetTransform().GetLocalRotation();
        return;
    }
}

void Draggable::OnStart() {
    DraggableBase::OnStart();
    _placementFallModule.SetInitialPlacement();
    // The room has ordered it by its own point, which may be far above its foot.
    const Transform* parent = GetTransform().GetParent();
    auto* surface = parent ? parent->GetComponent<PlacementCollider>() : nullptr;
    const Collider2D* area = surface ? surface->GetEventCollider() : nullptr;
    if (area && area->IsTrigger()) surface->UpdateOrder(*this);
}

void Draggable::OnEnable() {
    // The finger may have left while it took no notice.
    if (!_isInHand) return;
    const auto* input = FindManager<InputManager>();
    if (!input) return;
    const std::vector<IInput*> held = input->GetInputs();
    if (std::find(held.begin(), held.end(), this) == held.end()) PointerUp({}, _pointerID, 0, true);
}

void Draggable::OnDisable() { EndFall(); }

void Draggable::OnDestroy() {
    DraggableBase::OnDestroy();
    _respawnModule.StopRespawnProcess();
}

void Draggable::ComeToRest() {
    EndGrowingBack();
    _placementFallModule.EndStep();
}

void Draggable::OnReset() {
    std::vector<Collider2D*> colliders;
    GetGameObject().GetComponents(colliders);
    for (Collider2D* collider : colliders) {
        Ref<Collider2D>& part = collider->IsTrigger() ? draggableCollider : supportCollider;
        if (!part) part = collider;
    }
    if (!sortingGroup) sortingGroup = GetComponent<SortingGroup>();
    if (draggableRigidbody2D) return;
    draggableRigidbody2D = GetComponent<Rigidbody2D>();
    if (!draggableRigidbody2D) return;
    draggableRigidbody2D->SetConstraints(draggableRigidbody2D->GetConstraints() | BodyConstraints::FreezeRotation);
    draggableRigidbody2D->SetDetection(BodyDetection::Continuous);
}

}  // namespace Framework::Core
