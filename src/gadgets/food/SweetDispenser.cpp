#include "gadgets/food/SweetDispenser.h"

#include "engine/core/Time.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/food/FoodItem.h"
#include "gadgets/liquids/MixColors.h"
#include "rules/holders/DataHolderColor.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

constexpr Color kMagenta{1, 0, 1};
constexpr float kButtonRest = 1.5f;
constexpr int kShortestWork = 2;

void SweetDispenser::OnStart() {
    if (auto* rooms = FindManager<Managers::RoomManager>())
        rooms->OnRoomLoaded.Add(this, &SweetDispenser::HandleRoomLoaded);
    if (isLiquid) {
        _liquidPM = GetComponentInChildren<LiquidPouringMachine>();
        if (const auto* tap = GetTap()) FillSocket = tap->socket;
    } else {
        _spriteTint = GetComponent<Actions::ActionSpriteTint>();
        _simpleSP = GetComponentInChildren<SimpleSpawner>();
    }
    if (FoodSocket) {
        FoodSocket->onReceivedHandlerBase.Add(this, &SweetDispenser::FoodReceived);
        FoodSocket->onRemovedHandlerBase.Add(this, &SweetDispenser::FoodRemoved);
        // The room was left in the middle of its work.
        SetBowlOpen(true);
    }
    if (FillSocket) {
        FillSocket->onReceivedHandlerBase.Add(this, &SweetDispenser::ContainerReceived);
        FillSocket->onRemovedHandlerBase.Add(this, &SweetDispenser::ContainerRemoved);
    }
    if (!StartProcess) return;
    EnableButton();
    if (isHoldToMake) {
        StartProcess->onPointerDown.Add(this, &SweetDispenser::StartJuicerPointerDown);
        StartProcess->onPointerUp.Add(this, &SweetDispenser::StopCount);
    } else {
        StartProcess->onPointerTap.Add(this, &SweetDispenser::StartJuicerTap);
    }
}

void SweetDispenser::HandleRoomLoaded(Room*) {
    if (!FoodSocketTransform) return;
    FoodSocketTransform->Revert();
    FoodSocketTransform->Halt(false);
}

// The bowl and the container ------------------------------------------------------------------------------------------

LiquidPouringMachine::JuiceTap* SweetDispenser::GetTap() {
    return _liquidPM && !_liquidPM->juiceTaps.empty() ? &_liquidPM->juiceTaps[0] : nullptr;
}

Color SweetDispenser::GetAllColors() {
    gotJuce = FoodSocket->GetCount() > 0;
    if (!gotJuce) return {0, 0, 1};
    std::vector<Color> colors;
    for (const auto& food : FoodSocket->GetElements()) {
        auto* holder = food ? food->GetComponentInChildren<Actions::DataHolderColor>() : nullptr;
        colors.push_back(holder ? holder->GetValue() : kMagenta);
    }
    const int more = colors.size() > 1 ? static_cast<int>(colors.size()) : 0;
    defDuration = kShortestWork + more;
    return MixColors(colors);
}

void SweetDispenser::Setup() {
    if (NotificationLight) NotificationLight->Execute();
    currentColor = GetAllColors();
    if (!GetTap()) return;
    _liquidPM->workDuration = static_cast<float>(defDuration);
    _liquidPM->fillingSpeed = fillSpeed;
    _liquidPM->SetJuiceTapColor(0, currentColor);
}

void SweetDispenser::FoodReceived(SocketBase*, SocketHandlerBase*) {
    Setup();
    StartJuicerTap();
    StartJuicerPointerDown();
}

void SweetDispenser::FoodRemoved(SocketBase*, SocketHandlerBase*) {
    const int left = FoodSocket->GetCount();
    if (left > 0)
        Setup();
    else
        gotJuce = false;
    if (left < 2 && NotificationLight) NotificationLight->Revert();
}

Socket* SweetDispenser::FindContainerSocket() {
    SocketHandlerBase* container = FillSocket && FillSocket->GetCount() > 0 ? FillSocket->ElementAt(0) : nullptr;
    return container ? container->GetComponentInChildren<Socket>() : nullptr;
}

void SweetDispenser::ContainerReceived(SocketBase*, SocketHandlerBase*) {
    _fillSocket = FindContainerSocket();
    StartJuicerTap();
    StartJuicerPointerDown();
}

// Its work ------------------------------------------------------------------------------------------------------------

void SweetDispenser::StartIfReady() {
    if (!gotJuce || !FillSocket || FillSocket->GetCount() == 0) return;
    StartCount();
    SetBowlOpen(false);
}

/// While it works nothing can be put in or taken out.
void SweetDispenser::SetBowlOpen(bool isOpen) {
    if (isOpen)
        FoodSocket->EnableAllElements();
    else
        FoodSocket->DisableAllElements();
    auto* opening = FoodSocket->zone ? FoodSocket->zone->GetComponent<BoxCollider2D>() : nullptr;
    if (opening) opening->SetEnabled(isOpen);
}

void SweetDispenser::StartCount() {
    if (FoodSocketTransform) FoodSocketTransform->Execute();
    if (GetTap()) _liquidPM->StartTap(0);
    if (_pace++ == 0) _counting = StartRoutine(TimeCounter());
    if (FoodMakingAnimation) FoodMakingAnimation->Execute();
    if (ActionAudioStart) ActionAudioStart->Execute();
    OnActionStart.Invoke();
}

Routine SweetDispenser::TimeCounter() {
    for (; count < defDuration; count += Time::Delta() * static_cast<float>(_pace)) co_await NextFrame{};
    _counting = {};
    StopCount();
    Done();
}

void SweetDispenser::StopCount() {
    if (std::exchange(_pace, 0) == 0) return;
    StopRoutine(std::exchange(_counting, {}));
    SetBowlOpen(true);
    if (isLiquid) {
        if (FoodSocketTransform) FoodSocketTransform->Halt(false);
        if (GetTap()) _liquidPM->StopTap(0);
    } else {
        StopFood();
    }
    if (FoodMakingAnimation) FoodMakingAnimation->Pause();
    if (ActionAudioStop) {
        if (ActionAudioStart) ActionAudioStart->Revert();
        ActionAudioStop->Execute();
    }
    OnActionStop.Invoke();
}

/// The sweet appears in the container, if that is still empty.
void SweetDispenser::StopFood() {
    if (!_fillSocket) _fillSocket = FindContainerSocket();
    if (!_fillSocket || FillSocket->GetCount() == 0 || _fillSocket->GetCount() > 0 || !_spriteTint || !_simpleSP)
        return;
    _simpleSP->SpawnItem();
    GameObject* sweet = _simpleSP->GetLastSpawned();
    auto* handler = sweet ? sweet->GetComponent<DraggableSocketHandler>() : nullptr;
    if (!handler) return;
    if (auto* renderer = sweet->GetComponentInChildren<SpriteRenderer>()) {
        _spriteTint->SetTarget(&renderer->GetTransform());
        _spriteTint->SetExecuteColor(currentColor);
        _spriteTint->Execute();
        _spriteTint->SetTarget(nullptr);
    }
    _fillSocket->TryToReceive(handler, nullptr, nullptr, nullptr);
    if (auto* container = _fillSocket->GetComponentInParent<FoodItem>()) container->SetEnabled(false);
}

void SweetDispenser::Done() {
    const auto used = FoodSocket->GetElements();
    for (const auto& food : used) {
        auto* thing = food ? food->GetComponent<Draggable>() : nullptr;
        if (food) food->DiscardFromCurrentSocket(true);
        if (thing) thing->DestroyMe(false, true, true);
    }
    gotJuce = false;
    count = 0;
    if (FoodSocketTransform) FoodSocketTransform->Revert();
    if (NotificationLight) NotificationLight->Revert();
    if (!StartProcess) return;
    StartProcess->SetEnabled(false);
    CallLater(&SweetDispenser::EnableButton, kButtonRest);
}

void SweetDispenser::EnableButton() { StartProcess->SetEnabled(true); }

}  // namespace Framework::Custom
