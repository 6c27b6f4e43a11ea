/*
 * Turns a thing entering CardZone into a delayed door opening. CardEnter starts the cooldown and
 * the particles for whatever came, then compares its tag with both keys and schedules the matching
 * door. The sound object reserved in OnStart is destroyed together with the scanner.
 */
#include "gadgets/shops/Karrow21DoorScanner.h"

#include "framework/sound/SoundManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void Karrow21DoorScanner::OnStart() {
    if (CardZone) CardZone->onDraggableEnter.Add(this, &Karrow21DoorScanner::CardEnter);
    _cardIsOkController = ReserveSoundAt(*this, cardIsOk);
}

void Karrow21DoorScanner::OnDestroy() {
    if (_cardIsOkController) Destroy(&_cardIsOkController->GetGameObject());
}

bool Karrow21DoorScanner::HasKeyTag(Draggable* draggable, KeyTag* key) {
    // An unset key matches nothing, so things without a tag cannot open a door through it.
    return draggable && key && draggable->keyTag == key;
}

void Karrow21DoorScanner::CardEnter(ZoneEventData&, DraggableEventData& draggableData) {
    if (_isZoneCooling) return;
    _isZoneCooling = true;
    // Starts for things that are no card, too: with a zoneCoolDown of 1, a red card entering 0.5
    // seconds later is ignored.
    CallLater(&Karrow21DoorScanner::ResetCoolDown, zoneCoolDown);
    if (cardScanned) cardScanned->Play();
    Draggable* card = draggableData.draggable.Get();
    // Tested separately, so a card opens both doors if both keys are the same tag.
    const bool isRed = HasKeyTag(card, redCardKey.Get()), isBlue = HasKeyTag(card, blueCardKey.Get());
    if (isRed) CallLater(&Karrow21DoorScanner::OpenDoorWithBars, delayerToOpenDoors);
    if (isBlue) CallLater(&Karrow21DoorScanner::OpenSimpleDoor, delayerToOpenDoors);
    if ((isRed || isBlue) && _cardIsOkController) _cardIsOkController->Play();
}

// Doors --------------------------------------------------------------------------------------------------------------

void Karrow21DoorScanner::OpenDoorWithBars() {
    for (const Ref<Actions::ActionTransform>& bar : Live(barsAnimations)) bar->Execute();
}

void Karrow21DoorScanner::CloseDoorWithBars() {
    for (const Ref<Actions::ActionTransform>& bar : Live(barsAnimations)) bar->Revert();
}

void Karrow21DoorScanner::OpenSimpleDoor() {
    if (doorAnimation) doorAnimation->Execute();
}

void Karrow21DoorScanner::CloseSimpleDoor() {
    if (doorAnimation) doorAnimation->Revert();
}

}  // namespace Framework::Custom
