#include "engine/ui/LayoutController.h"

#include "engine/ui/UserInterface.h"

namespace Engine {

void LayoutController::OnEnable() { UserInterface::Get().Add(*this); }
void LayoutController::OnDisable() { UserInterface::Get().Remove(*this); }

}  // namespace Engine
