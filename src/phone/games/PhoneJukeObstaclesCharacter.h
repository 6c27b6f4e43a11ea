#pragma once

#include "engine/core/Component.h"

namespace Framework::Custom {

class PhoneJukeObstacles;

/// The bee: when it touches a block, its game is over.
class PhoneJukeObstaclesCharacter final : public Behaviour {
public:
    void OnStart() override;
    void OnTriggerEnter(Collider2D& other) override;

private:
    Ref<PhoneJukeObstacles> _phoneJukeObstacles;
};

}  // namespace Framework::Custom
