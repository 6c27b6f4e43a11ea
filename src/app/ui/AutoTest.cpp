#include "app/ui/AutoTest.h"

#include "engine/core/World.h"
#include "engine/ui/Canvas.h"
#include "framework/core/Debug.h"

namespace Framework::UI {

void AutoTest::OnCreate() {
    if (!Debug::isDebugBuild()) return Destroy(&GetGameObject());
    if (instance) return DestroyNow(&GetGameObject());
    if (!GetComponent<Canvas>()) return;
    instance = this;
    World::Get().scenes.Keep(GetTransform().GetRoot().GetGameObject());
}

}  // namespace Framework::UI
