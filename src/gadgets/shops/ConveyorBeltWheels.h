#pragma once

#include "framework/core/ComeToRest.h"
#include "gadgets/shops/ConveyorBelt.h"

namespace Framework::Custom {

/// Shows that a level belt runs, and which way: its wheels turn and its marks move along.
class ConveyorBeltWheels final : public Behaviour, public IComeToRest {
public:
    Ref<ConveyorBelt> belt;
    std::vector<Ref<Transform>> wheels;
    float wheelRadius = 0.1f;
    /// All marks together; when they have moved on by the distance between two of them, they start again.
    Ref<Transform> marks;
    float markDistance = 0.26f;

    void OnUpdate() override;
    void ComeToRest() override { MoveMarks(-_shift); }

private:
    void MoveMarks(float way);

    float _shift = 0;
};

}  // namespace Framework::Custom
