#include "gadgets/food/StoveKettle.h"

#include "gadgets/food/Stove.h"
#include "gadgets/liquids/LiquidItem.h"
#include "rules/actions/ActionParticleSystemControl.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderString.h"

namespace Framework::Custom {

constexpr float kSecondsToWhistle = 3, kSecondsToSilence = 5;

void StoveKettle::OnStart() {
    auto* socket = GetComponent<Socket>();
    if (!socket) return;
    socket->onReceivedHandlerBase.Add(this, &StoveKettle::SocketReceive);
    socket->onRemovedHandlerBase.Add(this, &StoveKettle::SocketRemove);
    Play();  // the room may have been left before it boiled
}

bool StoveKettle::IsReady() const {
    auto* words = GetComponentInChildren<Actions::DataHolderString>();
    auto* heat = GetComponent<Actions::DataHolderBool>();
    const auto* water = GetComponentInChildren<LiquidItem>();
    return words && words->ValueExists(Stove::KettleDataHolderStringValue) && heat && heat->CheckAnyTrue() && water &&
           water->GetAmount() > amountValue;
}

void StoveKettle::Play() {
    CancelCalls(&StoveKettle::Whistle);
    if (!IsReady()) return;
    draggable = GetComponentInChildren<Draggable>();
    CancelCalls(&StoveKettle::FallSilent);
    CallLater(&StoveKettle::Whistle, kSecondsToWhistle);
}

void StoveKettle::Stop() {
    CancelCalls(&StoveKettle::Whistle);
    CancelCalls(&StoveKettle::FallSilent);
    if (draggable) CallLater(&StoveKettle::FallSilent, kSecondsToSilence);
}

void StoveKettle::Whistle() {
    auto* steam = draggable ? draggable->GetComponent<Actions::ActionParticleSystemControl>() : nullptr;
    if (steam) steam->Execute();
    if (whistleSound) whistleSound->Execute();
}

void StoveKettle::FallSilent() {
    auto* steam = draggable ? draggable->GetComponent<Actions::ActionParticleSystemControl>() : nullptr;
    // It may boil on another plate by now.
    const auto* other = draggable ? draggable->GetComponentInParent<StoveKettle>() : nullptr;
    if (steam && !(other && other != this && other->IsReady())) steam->Revert();
    if (whistleSound) whistleSound->Revert();
}

}  // namespace Framework::Custom
