#include "gifts/trucks/DraggablesTruckBox.h"

#include "engine/core/Copy.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "gifts/trucks/StreetTrucksManager.h"
#include "touch/PlacementCollider.h"

namespace Framework::Custom {
namespace {

constexpr float kSecondsOpen = 1, kSecondsToVanish = 0.25f;
constexpr float kHop = 3.5f, kSpread = 2.4f;  // units a second: up, and from one to the next

/// Where things are at home that come out of a parcel: on what it stands on, or else on the floor.
Transform* FindHome(const Transform& parcel) {
    if (parcel.GetParent() && parcel.GetParent()->GetComponent<PlacementCollider>()) return parcel.GetParent();
    for (const PlacementCollider* surface : FindComponentsIterator<PlacementCollider>(parcel.GetScene()))
        if (surface->GetGameObject().GetLayer() == Layers::Floor) return &surface->GetTransform();
    return nullptr;
}

}  // namespace

void DraggablesTruckBox::Open() {
    StreetTruckBox::Open();
    CallLater(&DraggablesTruckBox::InstantiateUpdateStatusAndDestroy, kSecondsOpen);
}

void DraggablesTruckBox::InstantiateUpdateStatusAndDestroy() {
    auto* trucks = FindManager<StreetTrucksManager>();
    Transform* home = FindHome(GetTransform());
    if (!trucks || !home) return;
    const std::vector<Ref<GameObject>> items = std::exchange(_draggablesToInstantiate, {});
    float speed = -kSpread * static_cast<float>(items.size() - 1) / 2;
    for (const Ref<GameObject>& item : items) {
        GameObject& thing = Copy(*item, GetTransform().GetPosition() + Vector3(0, 0.3f, 0), {}, home);
        auto* itsDraggable = thing.GetComponent<Draggable>();
        Rigidbody2D& body = *itsDraggable->draggableRigidbody2D;
        body.SetBodyType(BodyType::Dynamic);
        itsDraggable->BeginFall();
        body.SetVelocity({speed, kHop});
        speed += kSpread;
        trucks->ItemDelivered(thing, *itsDraggable->keyTag);
    }
    draggable->SetEnabled(false);
    TweenScale(GetTransform(), 0, kSecondsToVanish).OnComplete(this, [this] { Object::Destroy(&GetGameObject()); });
}

}  // namespace Framework::Custom
