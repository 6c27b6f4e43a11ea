#pragma once

#include "FingerFixture.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/EdgeCollider2D.h"
#include "framework/input/InputManager.h"
#include "framework/managers/ManagerRunner.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"
#include "touch/Zone.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core {

/// A room with a floor at height 1, whose things fingers can touch.
class TouchFixture : public FingerFixture {
protected:
    TouchFixture() : FingerFixture({0, 3.84f, -10}) { AddManager(input); }
    void SetUp() override { runner.GetGameObject().SetActive(true); }

    /// To be called before the test begins.
    template <class T>
    T& AddManager(T& manager = DataAsset::Make<T>()) {
        runner.uniqueManagers.push_back(&manager);
        return manager;
    }

    /// An edge that falling things land on.
    PlacementCollider& SpawnEdge(const std::string& name, Vector2 middle, float width) {
        GameObject& object = world.Spawn(name, middle);
        object.SetLayer(Layers::NonFloor);
        object.AddComponent<EdgeCollider2D>().SetPoints({{-width / 2, 0}, {width / 2, 0}});
        return object.AddComponent<PlacementCollider>();
    }
    /// The same with a low area around it where things can be put down.
    PlacementCollider& SpawnTable(const std::string& name, Vector2 middle, float width) {
        PlacementCollider& table = SpawnEdge(name, middle, width);
        auto& area = table.GetGameObject().AddComponent<BoxCollider2D>();
        area.SetTrigger(true);
        area.SetSize({width, 0.2f});
        return table;
    }
    /// One unit wide and high, with its place at its foot. With a tag it fits into such sockets.
    Draggable& SpawnThing(const std::string& name, Vector2 place, Transform* parent = nullptr,
                          SocketTag* socketTag = nullptr) {
        GameObject& object = GameObject::Create(name, parent);
        object.SetActive(false);
        object.SetLayer(Layers::ObjectInteractive);
        object.GetTransform().SetPosition(place);
        auto& area = object.AddComponent<BoxCollider2D>();
        area.SetTrigger(true);
        area.SetOffset({0, 0.5f});
        auto& foot = object.AddComponent<BoxCollider2D>();
        foot.SetSize({0.4f, 0.1f});
        foot.SetOffset({0, 0.05f});
        object.AddComponent<SortingGroup>();
        object.AddComponent<Rigidbody2D>().SetBodyType(BodyType::Kinematic);
        auto& thing = object.AddComponent<Draggable>();
        thing.OnReset();
        if (socketTag) {
            auto& handler = object.AddComponent<Sockets::DraggableSocketHandler>();
            handler.draggable = &thing;
            handler.tagData.push_back({socketTag});
        }
        GameObject::Create("look", &object.GetTransform());
        object.SetActive(true);
        return thing;
    }
    Zone& SpawnZone(const std::string& name, Vector2 middle, Vector2 size, int order = 0) {
        GameObject& object = world.Spawn(name, middle);
        object.SetLayer(Layers::Zone);
        auto& area = object.AddComponent<BoxCollider2D>();
        area.SetTrigger(true);
        area.SetSize(size);
        object.AddComponent<SortingGroup>().SetSortingOrder(order);
        auto& zone = object.AddComponent<Zone>();
        zone.OnReset();
        return zone;
    }

    /// Takes the thing by its middle and brings it there. The finger stays on it.
    void Carry(Draggable& thing, Vector2 place, int finger = 0) {
        const Vector2 grip(0, 0.5f);
        Down(PlaceOf(thing) + grip, finger);
        Move(place + grip, finger);
        world.StepFrames(15);  // until it is no throw any more
    }
    /// The same, and lets go.
    void CarryAndDrop(Draggable& thing, Vector2 place, int finger = 0) {
        Carry(thing, place, finger);
        Lift(place, finger);
    }

    static Vector2 PlaceOf(const Component& component) { return component.GetTransform().GetPosition(); }

private:
    static ManagerRunner& MakeRunner() {
        GameObject& object = GameObject::Create("runner");
        object.SetActive(false);
        return object.AddComponent<ManagerRunner>();
    }

protected:
    InputManager& input = DataAsset::Make<InputManager>();
    ManagerRunner& runner = MakeRunner();
    PlacementCollider& floor = SpawnEdge("floor", {0, 1}, 20);
};

}  // namespace Framework::Core
