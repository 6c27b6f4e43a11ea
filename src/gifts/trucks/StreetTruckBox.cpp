#include "gifts/trucks/StreetTruckBox.h"

#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/managers/DailyGiftManagerBase.h"

namespace Framework::Custom {

constexpr float kSecondsBeforeShake = 1.5f, kSecondsOfShake = 1;
constexpr float kAngleOfShake = 20;

void StreetTruckBox::OnStart() {
    draggable = GetComponent<Draggable>();
    const bool hasBody = draggable && draggable->draggableRigidbody2D;
    if (!hasBody)
        Debug::LogErrorCat("No ", draggable ? "Rigidbody2D" : "Draggable", " found on <b>", GetName(), "</b>!");
    SetEnabled(hasBody);
    // What is in it comes again.
    GetGameObject().hideFlags = HideFlags::DontSave;
    // It belongs to the truck, until that throws it off.
    if (draggable) draggable->SetEnabled(false);
    if (hasBody) draggable->draggableRigidbody2D->SetSimulated(false);
}

void StreetTruckBox::DropBoxFromTruck() {
    if (!IsEnabled()) return;
    GetTransform().SetParent(nullptr);
    draggable->SetEnabled(true);
    Rigidbody2D& body = *draggable->draggableRigidbody2D;
    body.SetSimulated(true);
    body.SetBodyType(BodyType::Dynamic);
    draggable->BeginFall();
    Random& random = World::Get().random;
    const float x = random.Between(throwVelocityMin.x, throwVelocityMax.x);
    body.AddForce(Vector2(x, random.Between(throwVelocityMin.y, throwVelocityMax.y)) * 0.5f);
    CallLater(&StreetTruckBox::Shake, kSecondsBeforeShake);
}

void StreetTruckBox::Shake() {
    if (tBody) ShakeRotation(*tBody, {0, 0, kAngleOfShake}, kSecondsOfShake);
    CallLater(&StreetTruckBox::OpenByItself, kSecondsOfShake);
}

void StreetTruckBox::OpenByItself() {
    // Looks take the child to their room: a game on the phone is played to its end.
    const auto* gifts = FindManager<DailyGiftManagerBase>();
    if (gifts && !gifts->enableDailyGifts) return Shake();
    Open();
}

void StreetTruckBox::Open() {
    OnOpen();
    Opened.Invoke();
}

}  // namespace Framework::Custom
