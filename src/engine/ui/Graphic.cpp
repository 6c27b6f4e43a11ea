#include "engine/ui/Graphic.h"

#include "engine/ui/UserInterface.h"

namespace Engine {

RectTransform& Graphic::GetRectTransform() const {
    auto* rect = Cast<RectTransform>(&GetTransform());
    return rect ? *rect : GetGameObject().AddComponent<RectTransform>();
}

void Graphic::OnCreate() { GetRectTransform(); }
void Graphic::OnEnable() { UserInterface::Get().ForgetOrder(); }
void Graphic::OnDisable() { UserInterface::Get().ForgetOrder(); }

}  // namespace Engine
