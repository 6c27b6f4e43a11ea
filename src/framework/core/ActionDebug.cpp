#include "framework/core/ActionDebug.h"

#include "framework/core/Debug.h"

namespace Framework::Core {

void ActionDebug::PrintMessage(const std::string&) {}
void ActionDebug::PrintGameObject(GameObject*) {}
void ActionDebug::OnStart() {
    Debug::LogWarning("<color=red><b>Please remove all instances of the Print script!</b></color>", this);
}

}  // namespace Framework::Core
