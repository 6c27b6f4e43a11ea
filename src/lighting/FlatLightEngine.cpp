/*
 * Advances the controller by the frame time in update and relights in late update.
 */
#include "lighting/FlatLightEngine.h"

#include "engine/core/Time.h"

namespace Framework::Core::FlatLight {

void FlatLightEngine::OnUpdate() { manager->Advance(Time::Delta()); }
void FlatLightEngine::OnLateUpdate() { manager->Relight(); }

}  // namespace Framework::Core::FlatLight
