#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "framework/core/Tags.h"

namespace Framework::Custom {

class Karrow15FishMovement;

/// Knows which kinds of fish live in a sea. At each visit it brings a new one of every kind that is missing there:
/// caught, eaten, or carried off to another room.
///
/// A fish has a `DataHolderInt` with the number of its kind, a `DataHolderKeyTag` with the fish's tag, and a
/// `DataHolderString` with the bait that it likes.
class Karrow15FishHandler : public Behaviour {
public:
    /// One of each kind, as templates.
    std::vector<Ref<GameObject>> fishGameObjects;
    /// What fish have in their `DataHolderKeyTag`.
    Ref<KeyTag> fishKeyTag;
    Ref<Karrow15FishMovement> fishMovement;

    /// Whether the object is a fish. If so, the group takes it in at the end of the frame. A fish whose second bool is
    /// set stays where it is.
    bool ReturnToWater(GameObject* object);

    void OnStart() override;

private:
    void OnRoomLoaded();
    bool IsInWater(int32_t kind) const;
    Routine Spawn(Ref<GameObject> fish);
    Routine TakeIn(Ref<GameObject> fish);
    Vector2 RandomPosition(const GameObject& fish) const;
};

}  // namespace Framework::Custom
