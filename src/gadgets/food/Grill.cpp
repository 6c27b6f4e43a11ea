#include "gadgets/food/Grill.h"

#include "framework/sound/SoundManager.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

void Grill::OnStart() {
    _fire = ReserveSoundAt(*this, fireAudioClip, true);
    if (grillSwitch) grillSwitch->onPointerTap.Add(this, &Grill::ToggleGrill);
    if (foodSocket) {
        foodSocket->onReceivedHandlerBase.Add(this, &Grill::FoodReceived);
        foodSocket->onRemovedHandlerBase.Add(this, &Grill::FoodRemoved);
        for (const Ref<SocketHandlerBase>& item : foodSocket->GetElements())
            if (auto* food = item ? item->GetComponent<FoodItem>() : nullptr) _foodItems.push_back(food);
    }
    if (!isGrillOn) return;
    CookAll();
    if (_fire) _fire->Play();
}

void Grill::CookAll() {
    const std::vector<Ref<FoodItem>> all = _foodItems;
    for (const Ref<FoodItem>& food : Live(all)) food->StartCooking();
}

void Grill::FoodReceived(SocketBase*, SocketHandlerBase* item) {
    if (auto* food = item->GetComponent<FoodItem>()) {
        std::erase(_foodItems, food);
        _foodItems.push_back(food);
    }
    TellWhetherEmpty();
    StartGrill();
}

void Grill::FoodRemoved(SocketBase*, SocketHandlerBase* item) {
    auto* food = item->GetComponent<FoodItem>();
    if (food && std::erase(_foodItems, food)) food->StopCooking();
    TellWhetherEmpty();
}

void Grill::StartGrill() {
    OnStartGrill.Invoke();
    isGrillOn = true;
    CookAll();
    TellWhetherEmpty();
    if (_fire) _fire->Play();
}

void Grill::StopGrill() {
    OnStopGrill.Invoke();
    isGrillOn = false;
    for (const Ref<FoodItem>& food : Live(_foodItems)) food->StopCooking();
    TellWhetherEmpty();
    if (_fire) _fire->Stop();
}

void Grill::ToggleGrill() {
    if (isGrillOn)
        StopGrill();
    else
        StartGrill();
}

void Grill::TellWhetherEmpty() {
    const bool isCooking = isGrillOn && foodSocket && foodSocket->GetCount() > 0;
    (isCooking ? OnGrillNotEmpty : OnGrillEmpty).Invoke();
}

}  // namespace Framework::Custom
