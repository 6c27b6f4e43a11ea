#pragma once

#include "engine/core/Component.h"
#include "framework/core/Tags.h"
#include "touch/ZoneEventData.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Turns a thing of one kind to look the way it is carried, while it is over the zone beside this.
class DraggableZoneFlip : public Behaviour {
public:
    Ref<KeyTag> draggableKeyTag;

    void OnStart() override;

private:
    void HandleEnter(ZoneEventData&, DraggableEventData& thing);
    void HandleDrag(ZoneEventData&, DraggableEventData& thing);
    void HandleExit(ZoneEventData&, DraggableEventData& thing);

    struct Tracked {
        Ref<Draggable> thing;
        float x;
    };
    std::vector<Tracked> _tracked;
};

}  // namespace Framework::Custom
