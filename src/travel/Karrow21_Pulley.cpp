#include "travel/Karrow21_Pulley.h"

#include "engine/tween/TransformTweens.h"
#include "rules/actions/BringBack.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void Karrow21_Pulley::OnStart() {
    if (lever) lever->onPointerTap.Add(this, &Karrow21_Pulley::Lever_onPointerTap);
}

Tween Karrow21_Pulley::MovePlatform(float height) {
    KillTweens(*transformToMove);  // pulled half-way, it turns round
    return TweenLocalY(*transformToMove, height, speed).SetSpeed(speed).SetEase(Ease::Linear);
}

void Karrow21_Pulley::Lever_onPointerTap() {
    if (!transformToMove) return;
    _isGoingDown = !_isGoingDown;
    if (_isGoingDown) {
        MovePlatform(YPositionToMove).OnComplete(this, &Karrow21_Pulley::TakeObjectsToStreet);
        if (leverAction) leverAction->Execute();
        onPulleyGoesDownStart.Invoke();
    } else {
        MovePlatform(0).OnComplete(this, &Karrow21_Pulley::TellUp);
        if (leverAction) leverAction->Revert();
        onPulleyGoesUpStart.Invoke();
    }
}

void Karrow21_Pulley::TakeObjectsToStreet() {
    onPulleyGoesDownEnd.Invoke();
    const auto isEmpty = [](const Ref<Socket>& socket) { return !socket || !socket->GetCount(); };
    if (isEmpty(characterSocket) && isEmpty(objectsSocket)) return;
    GameObject* object = streetNavigatorReference.GetGameObject();
    auto* navigator = object ? object->GetComponent<RoomNavigator>() : nullptr;
    if (!navigator) return;
    navigator->ClearItemsTransferList();
    AddTravellers(*navigator, characterSocket);
    AddTravellers(*navigator, objectsSocket);
    navigator->LoadRoom();
}

void Karrow21_Pulley::AddTravellers(RoomNavigator& navigator, const Ref<Socket>& socket) {
    if (!socket) return;
    for (Transform* child : socket->GetTransform().GetChildren())
        if (auto* traveller = child->GetComponent<Draggable>()) navigator.AddToTransferList(traveller);
}

void Karrow21_Pulley::ComeToRest() {
    BringBack(leverAction);
    if (leverAction) leverAction->GetTransform().SetLocalAngle(0);
    if (!transformToMove) return;
    KillTweens(*transformToMove);
    transformToMove->SetLocalY(0);
    onPulleyGoesUpEnd.Invoke();
}

bool Karrow21_Pulley::IsKeeping(const Draggable& thing) const {
    return transformToMove && transformToMove->GetLocalPosition().y < 0 &&
           thing.GetTransform().IsBelow(*transformToMove);
}

}  // namespace Framework::Custom
