#pragma once

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Rigidbody2D.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "touch/sockets/ItemTraits.h"

// Places that hold things, and things that a finger can bring there.

namespace Framework::Core::Sockets {

// What a thing may be judged by.

class Someone : public Behaviour, public ICharacterAge {
public:
    CharacterAge GetAge() const override { return CharacterAge::Baby; }
};
class Number : public Behaviour, public IValueHolder {
public:
    const Type& GetValueType() const override { return TypeOf<int32_t>(); }
    bool HoldsValue(const Value& value) const override { return value.As<int32_t>() == 7; }
};

/// A kind of socket by name.
inline SocketTag* Kind(const std::string& name) { return &DataAsset::Make<SocketTag>(name); }

/// A socket of the kind "SHELF", with a zone around it that is two units wide and high. It wakes up when it is switched
/// on, so that its settings can be changed before.
template <class T = Socket>
T& MakeSocket(std::string name = "shelf", Vector3 position = {}, Transform* parent = nullptr) {
    GameObject& object = GameObject::Create(std::move(name), parent);
    object.SetActive(false);
    object.GetTransform().SetLocalPosition(position);
    object.SetLayer(Layers::Find("L_ZONE"));
    auto& area = object.AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    area.SetSize({2, 2});
    auto& zone = object.AddComponent<Zone>();
    zone.zoneCollider = &area;
    auto& socket = object.AddComponent<T>();
    socket.zone = &zone;
    socket.tags = {Kind("SHELF")};
    socket.receiveData.snapTransform = &object.GetTransform();
    socket.receiveData.snapAxisX = socket.receiveData.snapAxisY = ReceiveData::SnapAxisMode::PivotToSocket;
    return socket;
}
template <class T>
T& Awake(T& component) {
    component.GetGameObject().SetActive(true);
    return component;
}

/// A thing one unit wide and high that fits into sockets of the kind "SHELF".
inline DraggableSocketHandler& MakeThing(std::string name = "cup", Vector3 position = {5, 0, 0},
                                         Transform* parent = nullptr) {
    GameObject& object = GameObject::Create(std::move(name), parent);
    object.SetActive(false);
    object.GetTransform().SetLocalPosition(position);
    auto& area = object.AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    auto& foot = object.AddComponent<BoxCollider2D>();
    foot.SetSize({0.5f, 0.1f});
    foot.SetOffset({0, -0.45f});
    auto& body = object.AddComponent<Rigidbody2D>();
    body.SetBodyType(BodyType::Kinematic);
    auto& draggable = object.AddComponent<Draggable>();
    draggable.draggableCollider = &area;
    draggable.supportCollider = &foot;
    draggable.draggableRigidbody2D = &body;
    draggable.sortingGroup = &object.AddComponent<SortingGroup>();
    draggable.ignoreGravity = true;
    GameObject::Create("look", &object.GetTransform());
    auto& handler = object.AddComponent<DraggableSocketHandler>();
    handler.tagData.push_back({Kind("SHELF")});
    object.SetActive(true);
    return handler;
}

/// Carries a thing by its middle, a step each frame, and lets it go.
inline void Carry(TestWorld& world, DraggableSocketHandler& thing, std::vector<Vector2> way) {
    Draggable& draggable = *thing.draggable;
    const Vector3 start = thing.GetTransform().GetPosition();
    draggable.PointerDown({start.x, start.y}, 0, 0);
    world.StepFrames(6);  // longer than a tap
    for (Vector2 place : way) {
        draggable.PointerHold(place, 0, 0);
        world.StepFrames();
    }
    draggable.PointerUp(way.back(), 0, 0, false);
}

inline Vector2 PlaceOf(const Component& component) {
    const Vector3 position = component.GetTransform().GetPosition();
    return {position.x, position.y};
}

}  // namespace Framework::Core::Sockets
