/*
 * Has the scenes keep an object from its creation on, and gives the debug component print
 * operations that do nothing and a warning at its start.
 */
#include "framework/core/SceneAids.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"

namespace Framework::Core {

void DontDestroyMe::OnCreate() { World::Get().scenes.Keep(GetGameObject()); }

void ActionDebug::PrintMessage(const std::string&) {}
void ActionDebug::PrintGameObject(GameObject*) {}
void ActionDebug::OnStart() {
    Debug::LogWarning("<color=red><b>Please remove all instances of the Print script!</b></color>", this);
}

}  // namespace Framework::Core
