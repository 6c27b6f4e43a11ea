#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/ComeToRest.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Piles up with others of its kind: plates, boxes, pancakes. Let go over the top of a pile, the thing becomes the new
/// top; taken out of the middle, it brings along what lies on it.
///
/// It stands beside the thing's `Draggable`, with a `Zone` through which others notice it. Each thing of a pile hangs
/// below the picture of the one that it lies on, so a pile is saved, carried and tilted as one.
class DraggableStackable : public Behaviour, public IComeToRest {
public:
    /// Only things of one kind pile up.
    Ref<Core::KeyTag> KeyTag;
    /// It may lie on others, and others on it.
    bool canStack = true, canStackOnTopOfThis = true;
    /// How many things its pile may have, with itself. None for 0 and below, any number for -1.
    int32_t stackLimit = -1;
    Ref<AudioClip> stackingSound;
    /// How far above the one below it lies.
    float stackHeightOffset = 0.3f;
    /// Shows in a colour where it would land. Both things must want it.
    bool addTint = false;
    Color stackTopColor{0, 1, 0, 1};
    /// Holds what lies on it. Made when it is needed.
    Ref<GameObject> stack;
    /// A pile that begins as one, from the bottom up, this one first.
    std::vector<Ref<DraggableStackable>> editorStack;
    bool firstStart = true;

    FrameworkEventTransform ChildReceived, ChildRemoved;
    FrameworkEvent ReceivedInStack, RemovedFromStack;
    Event<DraggableStackable*> OnChildReceived, OnChildRemoved;
    Event<> OnReceivedInStack, OnRemovedFromStack;

    // What conditions ask ---------------------------------------------------------------------------------------------

    /// It lies on something, or something lies on it.
    bool IsInStack() const { return _inStack; }
    bool HasItemInStack() const { return GetItemInStack() != nullptr; }
    /// What lies directly on it, or none.
    DraggableStackable* GetItemInStack() const;
    /// What it lies on, or none.
    DraggableStackable* GetStackableParent() const { return _stackableParent.Get(); }
    /// Itself and all below it.
    std::vector<DraggableStackable*> GetItemsInStackFromTop() const;
    bool CanStackOnTopOfThis() const { return canStackOnTopOfThis; }
    bool HasDraggablesInSockets() const;
    Draggable* GetDraggable() const { return _draggable.Get(); }

    WIRED void SetCanStack(bool can) { canStack = can; }
    WIRED void SetCanStackOnTopOfThis(bool can) { canStackOnTopOfThis = can; }
    WIRED void SetStackLimit(int limit) { stackLimit = limit; }

    // Piling up -------------------------------------------------------------------------------------------------------

    bool ShouldGoIntoStack(const DraggableStackable& top) const;
    /// Puts it onto the other one, without asking.
    void AddToStack(DraggableStackable& parent);
    WIRED void PlaySound();

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override { ResetTints(); }
    void ComeToRest() override { ResetTints(); }

private:
    void BuildEditorStack();
    /// With what lies on it.
    void LeaveStack();
    /// It lies alone again.
    void ResetProperties();
    void ToggleChildrenSockets(bool enabled);
    void RemovedFirstChildFromStack(DraggableStackable& child);

    void TintSprite(Color color);
    void ResetTint();
    void ResetTints();

    void Draggable_OnZoneEnter(ZoneEventData& zone, DraggableEventData&);
    void Draggable_OnZoneExit(ZoneEventData& zone, DraggableEventData&);
    void Draggable_OnZoneDrop(ZoneEventData& zone, DraggableEventData&);
    void Draggable_onPointerUp(UpInputData) { _dragStarted = false; }
    void Draggable_onPointerDrag(DragInputData);
    void Draggable_OnBeginFall(DraggableBase*);
    void Draggable_OnRespawned(Draggable*);
    void Draggable_OnDestroyed(Draggable*);
    void Handler_onRemovedFromSocket(Socket*);
    /// What was let go onto a pile is not for what the pile stands in.
    bool Handler_ShouldBeReceived(Socket*, const ZoneEventData*, const DraggableEventData* finger) {
        return !finger || !_stackableParent;
    }

    SAVED Ref<DraggableStackable> _stackableParent;
    SAVED bool _inStack = false;

    Ref<Draggable> _draggable;
    Ref<DraggableSocketHandler> _handler;
    Ref<SortingGroup> _sortingGroup;
    bool _dragStarted = false;
    /// Of others, by this one while it is carried; and how many carried things tint this one.
    std::vector<Ref<DraggableStackable>> _tintedStackable;
    int _tintCount = 0;
    Color _originalSpriteColor;
};

}  // namespace Framework::Custom
