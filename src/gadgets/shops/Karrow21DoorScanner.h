#pragma once

#include "framework/core/Tags.h"
#include "framework/sound/AudioController.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionTransform.h"
#include "touch/Zone.h"

namespace Framework::Custom {

/// Reads the cards that are held against it. A red one lifts the bars of one door, a blue one opens another door. It
/// never closes them: scenes wire that.
class Karrow21DoorScanner final : public Behaviour {
public:
    Ref<Zone> CardZone;
    std::vector<Ref<Actions::ActionTransform>> barsAnimations;
    Ref<Actions::ActionBase> doorAnimation;
    /// For so many seconds after a card it takes no notice of others.
    float zoneCoolDown = 1;
    /// From the card to the open door.
    float delayerToOpenDoors = 1;
    /// What the cards have as their own tag.
    Ref<KeyTag> redCardKey, blueCardKey;
    Ref<AudioClip> cardIsOk;
    /// Whatever was held against it.
    Ref<ParticleSystemEntity> cardScanned;
    // Kept for content; nobody is told.
    FrameworkEvent onBlueCardEnter, onRlueCardEnter;

    WIRED void OpenDoorWithBars();
    WIRED void CloseDoorWithBars();
    WIRED void CloseRedCardDoor() { CloseDoorWithBars(); }
    WIRED void OpenSimpleDoor();
    WIRED void CloseSimpleDoor();
    WIRED void CloseBlueCardDoor() { CloseSimpleDoor(); }
    WIRED bool HasKeyTag(Draggable* draggable, KeyTag* key);

    void OnStart() override;
    void OnDestroy() override;

private:
    void CardEnter(ZoneEventData&, DraggableEventData& draggableData);
    void ResetCoolDown() { _isZoneCooling = false; }

    Ref<AudioController> _cardIsOkController;
    bool _isZoneCooling = false;
};

}  // namespace Framework::Custom
