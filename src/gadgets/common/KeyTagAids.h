#pragma once

#include "rules/holders/DataHolders.h"
#include "touch/Zone.h"

// Small components that look at what things are, and change it.

namespace Framework::Custom {

/// Looks whether what is carried over the zone beside it holds a tag.
class KeyTagDetector : public Behaviour {
public:
    Ref<KeyTag> keyTag;
    /// Also below the thing.
    bool checkInChildren = false;
    /// Tells where the tag is held.
    FrameworkEventTransform onKeyTagFound;
    /// Ends every look, also one that has found it.
    FrameworkEvent onKeyTagNotFound;

    void OnStart() override;

private:
    void HandleEnter(ZoneEventData&, DraggableEventData& thing);
    Routine Look(Ref<Draggable> thing);
};

/// Writes a tag into what an object holds.
class KeyTagSwap : public Behaviour {
public:
    Ref<KeyTag> swapKeyTag, defaultKeyTag;

    /// In the first place of its last holder.
    WIRED void SwapKeyTag(Transform* transform);
    /// In each of its holders, where the default tag stands first.
    WIRED void SwapKeyTagByDefaultKeyTag(Transform* transform);
};

}  // namespace Framework::Custom
