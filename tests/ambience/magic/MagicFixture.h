#pragma once

#include "characters/PeopleFixture.h"
#include "framework/core/ComeToRest.h"

namespace Framework::Custom {

/// The town's people, and the magic of the winter garden.
class MagicFixture : public PeopleFixture {
protected:
    MagicFixture() { AddManager(*Resources::Get().Load<SoundManager>("SoundManager")); }

    GameObject& SpawnGadget(const std::string& name, Vector2 place) {
        GameObject& object = Copy(*Resources::Get().Load<GameObject>(name), place, {});
        object.SetName(name);
        world.StepFrames(3);
        while (world.TakeLog("no room manager found")) {
        }
        return object;
    }
    template <class T>
    static T& Part(const GameObject& object) {
        return *object.GetComponentInChildren<T>(Include::Inactive);
    }
    /// Lets somebody fall from above that place.
    void DropOnto(CharacterController& person, Vector2 place) {
        person.GetTransform().SetParent(nullptr);
        person.GetTransform().SetPosition(place + Vector2(0, 0.5f));
        person.GetComponent<Draggable>()->BeginFall();
        world.Run(0.8f);
    }
    bool HasMenu(const CharacterController& person) const {
        const auto* menu = person.GetComponentInChildren<ContextMenu>(Include::Inactive);
        return !menu || menu->GetGameObject().IsActiveSelf();
    }
};

}  // namespace Framework::Custom
