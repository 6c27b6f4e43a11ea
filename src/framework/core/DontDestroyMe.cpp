#include "framework/core/DontDestroyMe.h"

#include "engine/core/World.h"

namespace Framework::Core {

void DontDestroyMe::OnCreate() { World::Get().scenes.Keep(GetGameObject()); }

}  // namespace Framework::Core
