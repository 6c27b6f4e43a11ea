#pragma once

#include "engine/graphics/SortingGroup.h"
#include "engine/physics/Collision2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/core/Interogation.h"
#include "framework/core/RComponent.h"
#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/input/IBlockerExtensions.h"
#include "framework/input/IInput.h"
#include "framework/sound/SoundManager.h"
#include "touch/InputData.h"
#include "touch/RoomsOfDraggables.h"
#include "touch/ZoneEventData.h"

namespace Framework::Core {

class PlacementCollider;

/// What every carried thing has: its settings, where it belongs, what it tells, and who has a say in how it behaves.
class DraggableBase : public Behaviour, public IInput, public IBlocker {
public:
    /// A finger that leaves sooner than this after it came has tapped.
    static constexpr float TapBias = 0.15f;
    static constexpr float minDropSoundVolume = 0.15f;
    static constexpr float respawnScaleDuration = 0.5f;

    // Its parts --------------------------------------------------------------------------------------------------

    /// Where fingers take hold of it, and what notices zones: a trigger.
    Ref<Collider2D> draggableCollider;
    /// The small foot that it stands on: a solid box.
    Ref<Collider2D> supportCollider;
    Ref<Rigidbody2D> draggableRigidbody2D;
    Ref<SortingGroup> sortingGroup;
    /// What kind of thing it is.
    Ref<KeyTag> keyTag;

    // In the hand ------------------------------------------------------------------------------------------------

    // Lifts it away from the finger that carries it.
    float xOffsetInHand = 0;
    float yOffsetInHand = 0;
    bool resetScaleAndRotationOnDrag = true;
    float resetScaleAndRotationDuration = 0.1f;
    /// After a tap, further ones don't count for this long.
    float inputCoolDown = 0.2f;
    /// The next time it is let go is no tap, however short the touch: the finger pulled it out of a menu.
    UNSAVED bool skipNextTap = false;

    // Falling and landing ------------------------------------------------------------------------------------------

    /// It stays where it is let go.
    bool ignoreGravity = false;
    float gravityScale = 2;
    /// Once it has landed nothing pushes it.
    bool kinematicWhenDown = true;
    SoundManager::DefaultDropSounds dropSound = SoundManager::DefaultDropSounds::Default;
    float dropSoundPitch = 1;
    Ref<AudioClip> customDropSound;
    UNSAVED bool muteNextDropsound = true;

    // Being destroyed and coming back ------------------------------------------------------------------------------

    float respawnInterval = 30;
    bool destroyForever = false;
    /// A thing that is switched off stays as it is.
    bool destroyOnlyIfActive = false;
    /// The holder and the room that it belongs to, and where it sat there.
    RComponent originalParent;
    std::string originalRoom;
    Vector3 initialLocalPosition;
    Quaternion initialRotation;
    /// Holders that take it when the original one can't.
    std::vector<RComponent> alternateParentsIdentifiers;
    bool isRespawning = false;

    // What it tells --------------------------------------------------------------------------------------------------

    Event<DownInputData> onPointerDown;
    Event<UpInputData> onPointerUp, onPointerTap;
    Event<HoldInputData> onPointerHold;
    /// The first move of a carry, and every one of them.
    Event<DragInputData> onPointerMoved, onPointerDrag;
    Event<ZoneEventData&, DraggableEventData&> onZoneEnter, onZoneExit, onZoneDrag, onZoneStay, onZoneDrop;
    Event<PlacementCollider*> OnPlacedOnGround;
    Event<const Collision2D&, DraggableBase*> OnFellDown;
    Event<DraggableBase*> OnDroppedInAir, OnBeginFall, OnEndFall;
    Event<Draggable*> onDestroyed, onBeforeRespawned, onRespawned;
    FrameworkEvent pointerDown, pointerUp, pointerTap;

    // Who has a say --------------------------------------------------------------------------------------------------

    // Everyone must agree. They get the finger's position and index.
    Interogation<Vector2, int> shouldIgnoreBackground, shouldFollowPointer;
    /// Whether it is set down or falls when it is let go; also told whether the finger was taken away.
    Interogation<Vector2, int, bool> shouldTryToDoPlacement;
    Interogation<> shouldUpdateSortingOrderInHand;
    Interogation<IBlocker*> shouldBlockInputBehind;
    Interogation<const std::vector<IBlocker*>&> canBeBlocked;
    /// Raises it above other carried things.
    Callback<int()> bonusOrderWhenHeld;
    /// Looks for zones elsewhere than under the thing. It gets the finger's position, identity and index, whether it is
    /// a move, the way that it made, and the layers to look at.
    Callback<BlockerHits(Vector2, int, int, bool, Vector2, LayerMask)> zoneCastOverride;

    // Questions ------------------------------------------------------------------------------------------------------

    bool IsInHand() const { return _isInHand; }
    /// On its way down to a surface.
    bool IsFalling() const { return _isFalling; }
    /// Whether the finger that holds it, or held it last, has moved it.
    bool WasDragged() const { return _wasDragged; }
    /// The height of its foot's lower edge.
    float GetLowestPoint() const;
    float GetHighestPoint() const;
    /// Whether the room that is shown is the one it belongs to, with its holder in place.
    bool IsOriginallyFromThisRoom();

    void SetOriginalParent(Component* holder) {
        if (holder) originalParent.SetStoredComponent(holder);
    }
    /// Switches the old touch collider off and the new one on.
    void SwapCollider(Collider2D* collider);
    // All pictures below it.
    WIRED void ShowSprites() { SetSpritesActive(true); }
    WIRED void HideSprites() { SetSpritesActive(false); }

    WIRED void BeginFall() { BeginFall({}); }
    /// Falls through these, and lands on what is below them.
    virtual void BeginFall(const std::vector<Collider2D*>& collidersToIgnore) = 0;

    bool ShouldIgnoreBackground(Vector2 worldPosition, int32_t, int32_t pointerIndex) override {
        return shouldIgnoreBackground.AllTrue(worldPosition, pointerIndex);
    }
    SortingGroup* GetSortingGroup() override { return sortingGroup.Get(); }
    Collider2D* GetCollider() override { return draggableCollider.Get(); }
    bool CanBlock(IBlocker* toBlock) override { return shouldBlockInputBehind.AllTrue(toBlock); }
    bool CanBeBlockedBy(const std::vector<IBlocker*>& blockers) override { return canBeBlocked.AllTrue(blockers); }
    bool IsValidBlocker() override { return IsEnabled(); }

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    // How it follows the finger; kept up by its modules ------------------------------------------------------------

    /// From the finger to the thing, and the additional way to where it is carried.
    UNSAVED Vector2 pointerDownOffset, pointerHoldOffset;
    /// How much of the additional way has been made.
    UNSAVED float offsetAnimationProgress = 0;
    /// The finger's recent move a frame: how it is thrown.
    UNSAVED Vector2 smoothedDelta;
    /// What it falls through at the moment.
    UNSAVED std::vector<Ref<Collider2D>> ignoredColliders;
    /// Half its width when it was taken.
    UNSAVED float cameraMovementTriggerOffset = 0;

    /// None while there is nobody who shows rooms.
    RoomsOfDraggables* GetRoomManager();
    /// What a stored reference to a holder points to, or none.
    Component* FindHolder(RComponent& holder);

protected:
    /// It has come back, and is as large as ever at once: before it is saved, or something else moves it.
    virtual void EndGrowingBack() = 0;
    /// Sends a thing from another room back there.
    void GoHomeWithNextSave();

    bool _isInHand = false;
    bool _wasDragged = false;
    bool _isFalling = false;

private:
    void RoomManager_OnRoomBeforeSave();
    void SetSpritesActive(bool active);

    Ref<RoomsOfDraggables> _roomManager;
};

}  // namespace Framework::Core
