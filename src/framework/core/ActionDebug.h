#pragma once

#include <string>

#include "engine/Marks.h"
#include "engine/core/Component.h"

namespace Framework::Core {

/// Takes calls while designers try out their wiring. It reminds them to remove it.
class ActionDebug : public Behaviour {
public:
    WIRED void PrintMessage(const std::string& message);
    WIRED void PrintGameObject(GameObject* gameObjectToPrint);
    void OnStart() override;
};

}  // namespace Framework::Core
