#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "lighting/RoomAmbientReader.h"

namespace Framework::Core::FlatLight {

/// Shows pictures in the light of another room: a window into the house, a door that stands open.
class FlatLightRoomAmbientOverider : public RoomAmbientReader {
public:
    /// After each picture that was coloured.
    Event<> OnAmbientOveride, OnFlatLightRefresh;
    FrameworkEvent AmbientOveride, FlatLightRefresh;

    /// Without any, the one on the object itself. Nobody else may light them.
    std::vector<Ref<SpriteRenderer>> renderersToChange;

    void OverrideSpriteRendererColor(float value);
    WIRED void DispatchRefreshEvents();
    void OnCreate() override;

protected:
    void RoomLoaded(Room*) override { OverrideSpriteRendererColor(GetAmbientValue()); }
};

}  // namespace Framework::Core::FlatLight
