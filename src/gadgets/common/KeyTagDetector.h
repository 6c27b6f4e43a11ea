#pragma once

#include "engine/core/Component.h"
#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/ZoneEventData.h"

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

}  // namespace Framework::Custom
