#pragma once

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "touch/DraggableBase.h"
#include "touch/modules/DraggableCameraMovementModule.h"
#include "touch/modules/DraggableFallCollidersModule.h"
#include "touch/modules/DraggableLockToCursorModule.h"
#include "touch/modules/DraggablePlacementFallModule.h"
#include "touch/modules/DraggableRespawnModule.h"
#include "touch/modules/DraggableZonesModule.h"

namespace Framework::Core {

/// Something that a child picks up and carries: a cup, a ball, a character. It leaves its place at the first move,
/// follows the finger above everything else, and tells the zones that it passes. Let go, it is taken by a socket, set
/// down on what is under it, or falls until it lands.
class Draggable final : public DraggableBase, public IComeToRest {
public:
    // A finger -----------------------------------------------------------------------------------------------------

    void PointerDown(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) override;
    void PointerHold(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) override;
    void PointerUp(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex, bool discarded) override;
    /// A move that counts.
    void PointerDrag(Vector2 worldPosition, int32_t pointerIndex, Vector2 delta);

    // Zones --------------------------------------------------------------------------------------------------------

    const DraggableModules::DraggableZonesModule& GetZonesModule() const { return _zonesModule; }

    // Falling ------------------------------------------------------------------------------------------------------

    using DraggableBase::BeginFall;
    void BeginFall(const std::vector<Collider2D*>& collidersToIgnore) override;
    void EndFall();
    /// What it must fall through to land inside the zone: all but the last of what lies below it.
    std::vector<Collider2D*> GetCollidersToIgnore(const Zone* zone, float distance, std::string_view layerName) const;
    /// Without a volume it gets louder with the height of the fall.
    void PlayDropSound(Transform* droppedOn, float volume = -1, AudioClip* clip = nullptr, bool force = false);

    // Its shape ----------------------------------------------------------------------------------------------------

    /// Fits the touch area and the foot to the pictures.
    void CalculateColliders(bool draggable = true, bool support = true);
    /// Lets the physical world look at its contacts anew.
    WIRED void RefreshColliders();

    // Moves it to a place, an angle and a size relative to its parent, each in place of the last movement of its kind.

    Tween TransformOffset(Vector2 localPosition, float duration, float delay = 0, const AnimationCurve* curve = nullptr,
                          std::function<void()> onComplete = {});
    Tween TransformRotate(float angle, float duration, float delay = 0, const AnimationCurve* curve = nullptr,
                          std::function<void()> onComplete = {});
    Tween TransformScale(Vector3 scale, float duration, float delay = 0, const AnimationCurve* curve = nullptr,
                         std::function<void()> onComplete = {});
    Tween TransformScale(float scale, float duration, float delay = 0, const AnimationCurve* curve = nullptr,
                         std::function<void()> onComplete = {}) {
        return TransformScale(Vector3(scale, scale, 1), duration, delay, curve, std::move(onComplete));
    }
    /// Leaves it where it is.
    void CancelReceivingTransforms();
    /// Upright and in its full size at once.
    void CompleteTransforms();
    /// Some time after it was let go: whatever went wrong on its way, it must lie where children can take it.
    void EndUpInRoom();
    /// From beside the view.
    void BringIntoView() { _placementFallModule.BringIntoView(); }

    // Its life -----------------------------------------------------------------------------------------------------

    /// Takes it out of the town: for good, or until it comes back to where it belongs.
    WIRED void DestroyMe(bool forever = false, bool scaleDown = true, bool deactivate = true);
    /// With force at once, otherwise only a thing that was on its way back, after its interval.
    WIRED void TryToRespawn(bool force);

    /// Nothing is saved half grown, or on the way out from behind a button.
    void ComeToRest() override;

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnCollisionEnter(const Collision2D& collision) override;
    void OnCollisionExit(const Collision2D& collision) override;
    void OnReset() override;

private:
    friend class DraggableModules::DraggableRespawnModule;

    /// Whether a finger is to be listened to.
    bool IsHeldBy(int32_t pointerID) const { return IsEnabled() && _isInHand && pointerID == _pointerID; }
    /// The first real move: it leaves its place and comes to the front.
    void PointerMoved(Vector2 worldPosition, int32_t pointerIndex, Vector2 delta);
    /// What a finger carries meets nothing.
    void LeavePhysics();
    /// Also when the room was saved meanwhile, as if it fell.
    void StayInHand();
    /// What is still falling onto it, or rolls about on it, stays behind.
    void DropLooseThings();
    /// Weightless things stay where they are let go.
    void Float();
    void SetFalling(bool isFalling);
    /// A ball is moved by whatever it meets, as long as nothing holds it.
    void LetRoll();
    void EndInputCoolingDown() { _tapCoolingDown = false; }
    void PlayOwnSound(float volume, AudioClip* clip);

    // It is back: still in its holder, or put into one anew.
    void RespawnInCurrentParent();
    void RespawnInNewParent();
    void EnableAfterRespawn();
    Vector3 FindGrownSize() const;
    void EndGrowingBack() override;
    bool IsHeld() const;

    DraggableModules::DraggableZonesModule _zonesModule{*this};
    DraggableModules::DraggableLockToCursorModule _lockToCursorModule{*this};
    DraggableModules::DraggablePlacementFallModule _placementFallModule{*this};
    DraggableModules::DraggableFallCollidersModule _fallCollidersModule{*this};
    DraggableModules::DraggableRespawnModule _respawnModule{*this};
    DraggableModules::DraggableCameraMovementModule _cameraMovementModule{*this};

    int32_t _pointerID = 0;  // of the finger that took it last
    Vector2 _lastPointerPosition;
    float _pointerDownTime = 0;
    bool _tapCoolingDown = false;
    float _startFallPosition = 0;
    bool _hasFallen = false;
    bool _isGrowingBack = false;
    Vector3 _grownSize;  // at the end of that
    Tween _offsetTweener, _rotateTweener, _scaleTweener, _picturesTweener;
};

}  // namespace Framework::Core
