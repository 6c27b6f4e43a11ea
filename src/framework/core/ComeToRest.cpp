#include "framework/core/ComeToRest.h"

#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Core {

/// Coming to rest may destroy others, and one that fails must not keep the rest from it.
static void BringToRest(const std::vector<IComeToRest*>& found) {
    const std::vector<Ref<IComeToRest>> restless(found.begin(), found.end());
    for (const Ref<IComeToRest>& one : Live(restless))
        Guarded(dynamic_cast<Object*>(one.Get()), "ComeToRest failed", [&] { one->ComeToRest(); });
    PutSwingsHome();
}

void BringToRest(const GameObject& object) {
    BringToRest(object.GetComponentsInChildren<IComeToRest>(Include::Inactive));
}

void BringEverythingToRest() { BringToRest(World::Get().scenes.FindAll<IComeToRest>(Include::Inactive)); }

}  // namespace Framework::Core
