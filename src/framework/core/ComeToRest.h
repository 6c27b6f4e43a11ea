#pragma once

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// The one way to keep out of saves what is only meant for a while. Whatever a component moves, turns, hides, tints or
/// switches off and will put back later, it puts back at once when this is called:
///
///     class FoamBrush : public Behaviour, public IComeToRest {
///         void ComeToRest() override { Untint(); }
///     };
///
/// It is called for every such component, active or not, right before its room or its object is written: when the child
/// leaves the room, but also when it only puts the tablet aside. Then fingers may still be down, and the game may go on
/// afterwards as if nothing had happened: so undo by hand what a tween or a finger's release would have undone, kill
/// the tween, and expect the release to come later. Nothing else runs between this call and the writing. It may come
/// twice, and before `OnCreate`.
///
/// Punches and shakes need none of this: what they have pushed aside is put back for them.
class IComeToRest {
public:
    virtual ~IComeToRest() = default;
    virtual void ComeToRest() = 0;
};

/// Brings an object and everything below it to rest. Whoever writes a single object calls it first.
void BringToRest(const GameObject& object);
/// The same for all that is loaded.
void BringEverythingToRest();

}  // namespace Framework::Core
