#pragma once

#include "engine/core/Copy.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/SoundManager.h"
#include "touch/Clickable.h"
#include "touch/TouchFixture.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A room for machines: with buttons, with slots that things fit into, and with something to sell.
class ShopFixture : public TouchFixture {
protected:
    ShopFixture() { AddManager<SoundManager>(); }

    Clickable& SpawnButton(Transform* parent = nullptr) {
        auto& button = world.Spawn<Clickable>("button", {}, parent);
        button.inputCoolDown = 0;
        button.clickableCollider = &button.GetGameObject().AddComponent<BoxCollider2D>();
        return button;
    }
    void Tap(const Ref<Clickable>& button) {
        if (button->IsEnabled() && button->clickableCollider->IsEnabled()) button->SimulateTap();
        world.StepFrames();  // until it takes notice again
    }
    /// Things stay in it where they are let go.
    Socket& SpawnSlot(const std::string& name, Vector2 place, Vector2 size = {1, 1}, Transform* parent = nullptr) {
        Zone& zone = SpawnZone(name, place, size);
        if (parent) zone.GetTransform().SetParent(parent);
        zone.GetGameObject().SetActive(false);
        auto& slot = zone.GetGameObject().AddComponent<Socket>();
        slot.zone = &zone;
        slot.tags = {&tag};
        slot.receiveData.snapTransform = &slot.GetTransform();
        zone.GetGameObject().SetActive(true);
        return slot;
    }
    GameObject& MakeTemplate(const std::string& name) {
        GameObject& thing = SpawnThing(name, {0, 0}, nullptr, &tag).GetGameObject();
        GameObject& copy = CopyAsTemplate(thing);
        copy.SetName(name);
        Object::DestroyNow(&thing);
        return copy;
    }
    /// The room is saved and entered again: only what is saved of the object is there.
    GameObject& Reenter(GameObject& object) {
        BringEverythingToRest();
        GameObject& again = Copy(object);
        Object::DestroyNow(&object);
        world.StepFrames(2);
        return again;
    }

    SocketTag& tag = DataAsset::Make<SocketTag>("thing");
};

}  // namespace Framework::Custom
