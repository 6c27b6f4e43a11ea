#pragma once

#include "engine/core/Component.h"

namespace Framework::Custom {

class PhoneJukeObstacles;

/// A piece of the way in the bee's game. Its own picture is as wide as the block; whatever of it or below it has a
/// collider must not be touched.
class PhoneJukeObstaclesObstacleBlock final : public Behaviour {
public:
    /// It is in the row.
    bool isActive = false;

    /// Of what is drawn.
    float GetHalfWidth() const;
    void Park(Vector3 place);

    void OnStart() override;

private:
    void HandleCharacterMoving();

    Ref<PhoneJukeObstacles> _phoneJukeObstacles;
};

}  // namespace Framework::Custom
