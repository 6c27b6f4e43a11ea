#include "gadgets/food/Stove.h"

#include "framework/core/Debug.h"
#include "rules/holders/DataHolderString.h"
#include "touch/sockets/Socket.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

void Stove::OnCreate() {
    if (!stoveSocket) return Debug::LogWarning(GetType().fullName + " without a socket the stove will not work", this);
    stoveSocket->onReceivedHandlerBase.Add(this, &Stove::SocketReceived);
    stoveSocket->onRemovedHandlerBase.Add(this, &Stove::SocketRemoved);
    ListenToPan(fryingPanSocket.Get());
    if (foodItem || stoveSocket->GetCount() == 0) return;
    if (auto* thing = stoveSocket->GetComponentInChildren<SocketHandlerBase>()) FindAndStartKettle(*thing);
}

void Stove::ListenToPan(Socket* pan) {
    if (fryingPanSocket) {
        fryingPanSocket->onReceivedHandlerBase.Remove(this, &Stove::PanReceived);
        fryingPanSocket->onRemovedHandlerBase.Remove(this, &Stove::PanRemoved);
    }
    fryingPanSocket = pan;
    if (!pan) return;
    pan->onReceivedHandlerBase.Add(this, &Stove::PanReceived);
    pan->onRemovedHandlerBase.Add(this, &Stove::PanRemoved);
}

void Stove::SocketReceived(SocketBase*, SocketHandlerBase* item) {
    auto* pan = item->GetComponentInChildren<Socket>();
    if (!pan) return Debug::LogWarning(GetType().fullName + " The Frying Pan doesn't have a socket", this);
    ListenToPan(pan);
    foodItem = pan->GetComponentInChildren<FoodItem>();
    if (!foodItem)
        FindAndStartKettle(*item);
    else if (isOn)
        StartCook();
}

void Stove::SocketRemoved(SocketBase*, SocketHandlerBase*) {
    ListenToPan(nullptr);
    if (foodItem && isOn) StopCook();
    foodItem = nullptr;
    StopBoilingWater();
    _kettleParticleControl = nullptr;
}

void Stove::PanReceived(SocketBase*, SocketHandlerBase* item) {
    foodItem = item->GetComponent<FoodItem>();
    if (foodItem && isOn) StartCook();
}

void Stove::PanRemoved(SocketBase*, SocketHandlerBase*) {
    if (foodItem && isOn) StopCook();
    foodItem = nullptr;
}

void Stove::StartStove() {
    isOn = true;
    if (foodItem)
        StartCook();
    else
        StartBoilingWater();
}

void Stove::StopStove() {
    isOn = false;
    if (foodItem)
        StopCook();
    else
        StopBoilingWater();
}

void Stove::StartCook() {
    // All that is in the pan browns.
    foodItem->foodTintModule.recursive = true;
    foodItem->StartCooking();
    BeginCook.Invoke();
    OnBeginCook();
}

void Stove::StopCook() {
    foodItem->StopCooking();
    EndCook.Invoke();
    OnEndCook();
}

void Stove::FindAndStartKettle(const Component& thing) {
    auto* words = thing.GetComponent<Actions::DataHolderString>();
    if (!words || !words->ValueExists(KettleDataHolderStringValue)) return;
    _kettleParticleControl = thing.GetComponent<Actions::ActionParticleSystemControl>();
    if (isOn) StartBoilingWater();
}

void Stove::StartBoilingWater() {
    StopBoilingWater();
    if (_kettleParticleControl) CallLater(&Stove::Steam, KettleBoilDelay);
}

void Stove::Steam() {
    if (_kettleParticleControl) _kettleParticleControl->Execute();
}

}  // namespace Framework::Custom
