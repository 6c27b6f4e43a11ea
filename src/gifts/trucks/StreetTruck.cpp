#include "gifts/trucks/StreetTruck.h"

#include "engine/core/Copy.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/sound/SoundManager.h"
#include "gifts/trucks/StreetTruckBox.h"
#include "gifts/trucks/StreetTrucksManager.h"
#include "phone/PhoneSystemManager.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {
namespace {

constexpr float kViewBefore = 4;  // the view stops so far to the left of the truck
constexpr float kSecondsOfView = 1, kSecondsOfBrakes = 1, kPause = 1;
constexpr float kLowestWindow = -0.66f;
constexpr float kShake = 0.05f;
constexpr float kWayBeyond = 20;  // until nothing of it is seen
constexpr float kHalfLength = 3, kHalfLengthOfBus = 4, kIntervalOfLooks = 0.25f;

MainCameraController& GetView() { return GetManager<RoomManager>().GetGameCameraController(); }
const Room& GetStreet() { return *GetManager<RoomManager>().GetCurrentRoom(); }

}  // namespace

void StreetTruck::OnStart() {
    LoadBoxes();
    CallLater(&StreetTruck::MoveCameraToArrivalPosition, delay);
}

void StreetTruck::LoadBoxes() {
    if (!tBoxParent)
        return Debug::LogWarning(GetType().fullName + " No default transform defined for trukc loads!", this);
    for (StreetTruckLoad* load : GetTruckLoads()) {
        if (!load->gameId.empty() && load->box)
            load->box = &Copy(*load->box, *tBoxParent);
        else
            load->box = nullptr;
        if (load->box) load->box->GetTransform().SetLocalPosition({});
    }
}

void StreetTruck::MoveCameraToArrivalPosition() {
    // Whoever is choosing people, plays on the phone or has called a taxi is left to it. The drawer also holds the view.
    if (GetView().isMenuCharacterOpen || !GetManager<StreetTrucksManager>().IsStreetFree())
        return CallLater(&StreetTruck::MoveCameraToArrivalPosition, kPause);
    if (auto* phone = FindManager<PhoneSystemManager>()) phone->SetRoadFree(false);
    _cameraTween =
        GetView().TweenCamera(targetXPosition - kViewBefore, MainCameraController::Events::Send, kSecondsOfView);
    // Whatever else may move the view meanwhile.
    CallLater(&StreetTruck::StartMoving, kSecondsOfView);
}

void StreetTruck::StartMoving() {
    GetTransform().SetX(GetStreet().LeftLimit);
    if (tWindow) tWindow->SetLocalPosition({0, World::Get().random.Between(kLowestWindow, 0), 0});
    DriveTo(targetXPosition).OnComplete(this, &StreetTruck::StopMoving);
    PlaySoundAt(*this, truckHorn1);
    const float seconds = (targetXPosition - GetTransform().GetPosition().x) / SPEED;
    CallLater(&StreetTruck::PlayBreakSound, seconds - kSecondsOfBrakes);
}

Tween StreetTruck::DriveTo(float x) {
    const auto part = [](const Ref<Transform>& transform) { return transform ? &transform->GetGameObject() : nullptr; };
    _motion.Start(part(tBody), kShake, {part(tWheelFront), part(tWheelBack)});
    auto* sounds = FindManager<SoundManager>();
    if (sounds && truckEngine) _engine = sounds->Play(truckEngine.Get(), 1, 0, true, true, &GetTransform());
    return TweenX(GetTransform(), x, (x - GetTransform().GetPosition().x) / SPEED);
}

void StreetTruck::StopMoving() {
    _motion.Stop();
    StopEngineSound(1);
    CallLater(&StreetTruck::UnloadAndLeave, kPause);
}

void StreetTruck::UnloadAndLeave() {
    Unload();
    CallLater(&StreetTruck::MoveOutOfSceneAndDestroy, kPause);
}

void StreetTruck::MoveOutOfSceneAndDestroy() {
    DriveTo(GetStreet().RightLimit + kWayBeyond).SetEase(Ease::SineIn).OnComplete(this, [this] {
        Object::Destroy(&GetGameObject());
    });
    PlaySoundAt(*this, truckHorn2);
    LeaveRoad();
}

void StreetTruck::LeaveRoad() {
    // Others stop in the view, the bus where this truck has stopped.
    const float others = std::max(CalculateMainCameraBounds().Max().x, targetXPosition + kHalfLengthOfBus);
    if (GetTransform().GetPosition().x < others + kHalfLength)
        return CallLater(&StreetTruck::LeaveRoad, kIntervalOfLooks);
    if (auto* phone = FindManager<PhoneSystemManager>()) phone->SetRoadFree(true);
}

void StreetTruck::PlayBreakSound() { PlaySoundAt(*this, truckBreak); }

void StreetTruck::StopEngineSound(float fadeDuration) {
    if (_engine && fadeDuration > 0)
        _engine->FadeOut(fadeDuration);
    else if (_engine)
        _engine->Stop();
    _engine = nullptr;
}

void StreetTruck::OnDestroy() {
    StopEngineSound(0);
    // Only its own pan: the menus come back with the end of it.
    if (_cameraTween.IsActive() && FindManager<RoomManager>()) GetView().StopTweenCamera();
}

}  // namespace Framework::Custom
