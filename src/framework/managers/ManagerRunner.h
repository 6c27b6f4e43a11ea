#pragma once

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// The one component of the game scene that everything else asks for what it shares.
class ManagerRunner : public Behaviour {
public:
    /// The runner in that scene; in no certain scene, or with `returnAny` where it has none, the oldest one. None
    /// without any.
    static ManagerRunner* FindManagerRunner(Scene scene = {}, bool returnAny = true);

    /// How many small games are being played at the moment.
    UNSAVED int32_t RunningMiniGames = 0;

    void OnCreate() override;
    void OnDestroy() override;
};

}  // namespace Framework::Core
