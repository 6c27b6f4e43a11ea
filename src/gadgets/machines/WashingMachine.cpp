/*
 * Runs a washing machine whose visible parts belong to an object reached through a cross-scene
 * reference, while the clothes lie in a socket of its own. OnStart finds the parts, listens to
 * them and rebuilds the drum's picture from what the socket holds. Clothes coming and going change
 * colorsClothesFromMachine, from which the cloth sprites are drawn. The button closes the door and
 * begins a wash after a short wait, or ends a running one; a timer that ticks each second ends it
 * otherwise. StopWashing puts everything back for the next wash.
 */
#include "gadgets/machines/WashingMachine.h"

#include "characters/Outfit.h"
#include "framework/core/Debug.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightStatic.h"
#include "parts/DraggablePreview.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "touch/Draggable.h"

namespace Framework::Custom {
namespace {

constexpr const char* kWiperTowel = "WiperTowel";
constexpr float kSecondsToClose = 0.4f;

// Only the collider is switched, so the part stays visible. A missing part, Clickable or collider
// is passed over.
void SetPartTouchable(const Component* part, bool isTouchable) {
    const auto* clickable = part ? part->GetComponent<Clickable>() : nullptr;
    if (clickable && clickable->clickableCollider) clickable->clickableCollider->SetEnabled(isTouchable);
}

/// Stops it where it began.
void StandStill(const Ref<Actions::ActionTransform>& action) {
    if (!action) return;
    // Halted first, so that the action does not turn the part again after its angle is set to 0.
    action->Halt(false);
    action->GetTransform().SetLocalAngle(0);
}

}  // namespace

void WashingMachine::OnStart() {
    // One more than the first number shown, because DecrementTimer counts down before it writes.
    _timerTime = timerStartsX0Minutes + 1;
    GameObject* machine = staticGO ? staticGO->crossSceneReference.GetGameObject() : nullptr;
    // Without the machine or the socket nothing is listened to, and the callbacks below rely on
    // the socket being there.
    if (!machine || !socket) return;
    FindParts(*machine);
    Listen();
    // It may have been left in the middle of a wash, with its door open.
    if (workingSound) workingSound->Revert();
    LetClothesIn(_door && _door->IsOn());
    // The colours are built anew from the socket. SocketReceive adds one for each element, so what
    // was in the list before would be counted twice.
    colorsClothesFromMachine.clear();
    // The loop runs over a copy of the elements, because SocketReceive works on the socket itself.
    for (const Ref<SocketHandlerBase>& item : std::vector(socket->GetElements())) SocketReceive(nullptr, item.Get());
    // Needed for an empty drum, where the loop above never ran: it hides the cloths and makes the
    // way out untouchable.
    ShowClothSpritesFromMachine();
}

void WashingMachine::FindParts(GameObject& machine) {
    const Transform& parts = machine.GetTransform();
    // Takes the type to look for from the Ref it fills. An index out of range or a child without
    // that component logs an error and goes on, so the parts are tested for null wherever they are
    // used.
    const auto find = [&]<class T>(Ref<T>& found, int index) {
        const Transform* part = index >= 0 && index < parts.GetChildCount() ? parts.GetChild(index) : nullptr;
        if (part) found = part->GetComponentInChildren<T>(Include::Inactive);
        if (!found) Debug::LogError("The washing machine has no such part: " + std::to_string(index), this);
    };
    find(_drum, rotatingThingyIndex);
    find(_button, buttonIndex);
    find(_tray, trayIndex);
    find(_timer, timerIndex);
    find(_getClothesOut, getClothesOutIndex);
    find(_onOffLight, onOffLightIndex);
    _shakeMachine = machine.GetComponent<Actions::ActionTransform>();
    _door = machine.GetComponentInChildren<Actions::ActionSpriteAnimator>();
    if (_tray) _shouldBubble = _tray->GetComponentInChildren<Actions::DataHolderBool>(Include::Inactive);
    if (!_drum) return;
    const Transform& drum = _drum->GetTransform();
    // The cloths are the children of the drum's first child. Their order there decides which one
    // takes which colour.
    if (drum.GetChildCount() > 0)
        for (const Transform* cloth : drum.GetChild(0)->GetChildren())
            if (auto* picture = cloth->GetComponent<SpriteRenderer>()) _clothSprites.push_back(picture);
    _water = drum.GetComponentInChildren<ParticleSystem>(Include::Inactive);
    if (_water && _water->GetTransform().GetChildCount() > 0)
        _bubbles = &_water->GetTransform().GetChild(0)->GetGameObject();
}

void WashingMachine::Listen() {
    socket->onReceivedHandlerBase.Add(this, &WashingMachine::SocketReceive);
    socket->onRemovedHandlerBase.Add(this, &WashingMachine::SocketRemove);
    socket->shouldReceiveSocketHandler.Add(this, &WashingMachine::SocketShouldReceive);
    socket->onEnteringOverSocket.Add(this, &WashingMachine::OnDraggableEnter);
    socket->onExitingFromSocket.Add(this, &WashingMachine::OnDraggableExit);
    if (_button) _button->onPointerDown.Add(this, &WashingMachine::ButtonClicked);
    if (_getClothesOut) _getClothesOut->onPointerDown.Add(this, &WashingMachine::GetClothesOutClicked);
    if (_door) {
        _door->OnAnimationExecute.Add(this, &WashingMachine::DoorExecute);
        _door->OnAnimationRevert.Add(this, &WashingMachine::DoorRevert);
    }
    // A newly loaded room stops only the clothes' animation; the wash and its timer go on.
    if (auto* rooms = FindManager<Managers::RoomManager>())
        rooms->OnRoomLoaded.Add(this, [this](Room*) { StopWashingClothesAnimation(); });
}

// The drum ------------------------------------------------------------------------------------------------------------

bool WashingMachine::IsKeeping(const Draggable& thing) const {
    return socket && socket->HasElement(thing.GetComponent<SocketHandlerBase>());
}

bool WashingMachine::SocketShouldReceive(SocketHandlerBase* item, const ZoneEventData*, const DraggableEventData*) {
    // Any outfit may go in. Of the other things, only one whose key has the towel's name may.
    if (item->GetComponent<Outfit>()) return true;
    const auto* thing = item->GetComponent<Draggable>();
    return thing && thing->keyTag && thing->keyTag->GetName() == kWiperTowel;
}

void WashingMachine::OnDraggableEnter(SocketBase*, SocketHandlerBase* item, const ZoneEventData*,
                                      const DraggableEventData*) {
    if (auto* preview = item->GetComponent<DraggablePreview>()) preview->SetEnabled(false);
}
void WashingMachine::OnDraggableExit(SocketBase*, SocketHandlerBase* item, const ZoneEventData*,
                                     const DraggableEventData*) {
    if (auto* preview = item->GetComponent<DraggablePreview>()) preview->SetEnabled(true);
}

void WashingMachine::SocketReceive(SocketBase*, SocketHandlerBase* item) {
    socket->DeactivateAllElements();
    // Added at the end, so that the colours keep the order in which things came in.
    colorsClothesFromMachine.push_back(GetColorOf(*item));
    ShowClothSpritesFromMachine();
}

void WashingMachine::SocketRemove(SocketBase*, SocketHandlerBase*) {
    // Drops the newest colour without looking at which item left. That agrees with
    // GetClothesOutClicked, which takes the last element of the socket.
    if (!colorsClothesFromMachine.empty()) colorsClothesFromMachine.pop_back();
    ShowClothSpritesFromMachine();
}

// An outfit gives the tint of its first folded part, if that names a valid channel. Otherwise the
// first tint with a hue above 0 is taken, which passes over greys, and white if there is none.
// Other things give the first original colour of their light receiver, or white.
Color WashingMachine::GetColorOf(const SocketHandlerBase& item) {
    if (const auto* outfit = item.GetComponent<Outfit>()) {
        const std::vector<Color>& tints = outfit->tintChannels;
        const int channel = outfit->folded.empty() ? -1 : outfit->folded[0].channel;
        if (channel >= 0 && channel < static_cast<int>(tints.size())) return tints[channel];
        const auto isColored = [](Color tint) { return ToHueSaturationValue(tint).hue > 0; };
        const auto tint = std::ranges::find_if(tints, isColored);
        return tint == tints.end() ? Color::white : *tint;
    }
    const auto* light = item.GetComponentInChildren<FlatLight::FlatLightReceiver>(Include::Inactive);
    return light && !light->originals.empty() ? light->originals[0] : Color::white;
}

/// There may be more in the drum than can be seen.
void WashingMachine::ShowClothSpritesFromMachine() {
    for (size_t i = 0; i < _clothSprites.size(); ++i) {
        // With three sprites and five colours, the first three colours are seen. With one colour,
        // the second and third sprites are hidden and turned white.
        const bool isShown = i < colorsClothesFromMachine.size();
        _clothSprites[i]->GetGameObject().SetActive(isShown);
        SetDayColor(*_clothSprites[i], isShown ? colorsClothesFromMachine[i] : Color::white);
    }
    // Depends on the colours and not on the sprites, so clothes beyond the last sprite can still
    // be taken out.
    SetPartTouchable(_getClothesOut.Get(), !colorsClothesFromMachine.empty());
}

void WashingMachine::GetClothesOutClicked(DownInputData) {
    if (socket->GetCount() == 0) return;
    SocketHandlerBase* last = socket->ElementAt(socket->GetCount() - 1);
    // Nothing falls while it is hidden.
    last->GetGameObject().SetActive(true);
    // If the socket does not let go, the item stays inside and is hidden again.
    if (!socket->TryToRemove(last, true, false)) return last->GetGameObject().SetActive(false);
    // OnDraggableEnter may have switched the preview off on the way in, so it is switched on again
    // for a thing that leaves by this way.
    if (auto* preview = last->GetComponent<DraggablePreview>()) preview->SetEnabled(true);
}

// The door ------------------------------------------------------------------------------------------------------------

void WashingMachine::DoorExecute(Actions::ActionBaseAnimator*, int, int) {
    StopWashingClothesAnimation();
    LetClothesIn(true);
}
void WashingMachine::DoorRevert(Actions::ActionBaseAnimator*, int, int) { LetClothesIn(false); }

void WashingMachine::LetClothesIn(bool isOpen) {
    // The zone's collider is what lets the socket notice things, so a closed door keeps clothes
    // out by switching it off.
    if (socket->zone && socket->zone->zoneCollider) socket->zone->zoneCollider->SetEnabled(isOpen);
}

void WashingMachine::SetTouchable(bool isTouchable) {
    SetPartTouchable(_door.Get(), isTouchable);
    SetPartTouchable(_tray.Get(), isTouchable);
}

// A wash --------------------------------------------------------------------------------------------------------------

void WashingMachine::ButtonClicked(DownInputData) {
    // Door and tray stay untouchable during the wash. StopWashing gives them back, whether the
    // button or the timer called it.
    SetTouchable(false);
    // The way back of a closed door would begin with an open one.
    if (_door && _door->IsOn()) _door->Revert();
    if (auto* swap = _tray ? _tray->GetComponent<Actions::ActionGameObjectSwap>() : nullptr) swap->Revert();
    if (_isWashing)
        StopWashing();
    else
        StartRoutine(WashSoon());
}

Routine WashingMachine::WashSoon() {
    // Leaves the door time to close before anything turns.
    co_await RealSeconds{kSecondsToClose};
    Wash();
}

// Points at the flag itself and not at a copy, so that StopWashing can clear it. Null without a
// holder or when that has no values.
Flag* WashingMachine::GetSoap() const {
    return _shouldBubble && !_shouldBubble->values.empty() ? &_shouldBubble->values[0] : nullptr;
}

void WashingMachine::Wash() {
    // An empty drum is washed as well, only without the clothes' animation.
    if (washingClothesAnimation && socket->GetCount() > 0) {
        washingClothesAnimation->GetGameObject().SetActive(true);
        washingClothesAnimation->ResetAnimation(true);
        washingClothesAnimation->Execute();
    }
    if (_shakeMachine) _shakeMachine->Execute();
    if (_drum) _drum->Execute();
    _isWashing = true;
    if (workingSound) workingSound->Execute();
    if (_onOffLight) _onOffLight->SetSprite(onSprite);
    const Flag* soap = GetSoap();
    // The soap is read once, at the start, so a flag that changes during the wash does not change
    // the bubbles.
    if (_bubbles) _bubbles->SetActive(soap && *soap);
    if (_water) _water->Play();
    CallRepeatedly(&WashingMachine::DecrementTimer, 1, 1);
}

void WashingMachine::DecrementTimer() {
    // If timerStartsX0Minutes is 2, _timerTime starts at 3 and the ticks write "20:00", "10:00"
    // and "00:00". The fourth tick finds 0 and ends the wash.
    if (_timerTime < 1) return StopWashing();
    --_timerTime;
    if (_timer) _timer->SetText(std::to_string(_timerTime) + "0:00");
}

void WashingMachine::StopWashing() {
    if (_timer) _timer->SetText("");
    CancelCalls(&WashingMachine::DecrementTimer);
    // The same start value as in OnStart, so the next wash counts from the top even if this one
    // was cut short.
    _timerTime = timerStartsX0Minutes + 1;
    StopWashingClothesAnimation();
    if (_water) _water->Stop();
    if (workingSound) workingSound->Revert();
    if (dingSound) dingSound->Execute();
    if (_onOffLight) _onOffLight->SetSprite(offSprite);
    // The soap is used up, so the next wash has bubbles only if the flag is set again.
    if (Flag* soap = GetSoap()) *soap = false;
    StandStill(_drum);
    StandStill(_shakeMachine);
    SetTouchable(true);
    _isWashing = false;
}

void WashingMachine::StopWashingClothesAnimation() {
    if (!washingClothesAnimation || socket->GetCount() == 0) return;
    // The reverse order of Wash: there the object is switched on before the animation starts, here
    // the animation is reverted before the object is switched off.
    washingClothesAnimation->Revert();
    washingClothesAnimation->GetGameObject().SetActive(false);
}

}  // namespace Framework::Custom
