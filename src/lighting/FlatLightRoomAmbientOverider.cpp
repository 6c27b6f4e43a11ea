/*
 * Colours its renderers from the inside gradient, at the ambient value of the room it refers to,
 * whenever a room has loaded. Without light data they keep the colours they have.
 */
#include "lighting/FlatLightRoomAmbientOverider.h"

#include "lighting/EnvironmentManager.h"

namespace Framework::Core::FlatLight {

void FlatLightRoomAmbientOverider::OnCreate() {
    // The base subscribes to the loading of rooms; without this call nothing would be coloured.
    RoomAmbientReader::OnCreate();
    if (renderersToChange.empty())
        if (auto* own = GetComponent<SpriteRenderer>()) renderersToChange = {own};
}

void FlatLightRoomAmbientOverider::OverrideSpriteRendererColor(float value) {
    const auto* environment = FindManager<EnvironmentManager>();
    const FlatLightManagerData* light = environment ? environment->flatLightManager.data.Get() : nullptr;
    if (!light) return;
    for (const auto& renderer : Live(renderersToChange)) {
        renderer->SetColor(light->inside.Evaluate(value));
        OnAmbientOveride();
        AmbientOveride.Invoke();
    }
}

void FlatLightRoomAmbientOverider::DispatchRefreshEvents() {
    OnFlatLightRefresh();
    FlatLightRefresh.Invoke();
}

}  // namespace Framework::Core::FlatLight
