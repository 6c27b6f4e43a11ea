#pragma once

#include "touch/InputData.h"
#include "touch/Zone.h"

namespace Framework::Custom {

/// Keeps what is carried over its zone between two markers, so that nothing gets below the band.
class BlackBorderTriggerZone : public Behaviour {
public:
    Ref<Zone> zone;
    Ref<GameObject> minLimit, maxLimit;

    void OnStart() override;

private:
    void Enter(ZoneEventData& zoneData, DraggableEventData& draggableData);
    void Exit(ZoneEventData& zoneData, DraggableEventData& draggableData);
    void Hold(HoldInputData data);
};

}  // namespace Framework::Custom
