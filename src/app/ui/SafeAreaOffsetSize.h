#pragma once

#include "engine/core/Component.h"
#include "engine/ui/ColumnLayout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RowLayout.h"
#include "rooms/Room.h"

namespace Framework::UI {

/// Keeps some widgets further from the edges on screens that are longer than 19:9.
class SafeAreaOffsetSize : public Behaviour {
public:
    static constexpr float ScreenWidthTarget = 19, ScreenHeightTarget = 9, OffsetMultiplyer = 5.4f;

    /// Get more room on their left.
    std::vector<Ref<ColumnLayout>> _uiVerticalSafeAreaHolder;
    /// Get more room on their right.
    std::vector<Ref<RowLayout>> _uiHorizontalSafeAreaHolder;
    /// Slides to its place in each room.
    Ref<RectTransform> _fuelArrow;

    void OnStart() override;

private:
    static bool IsLongScreen();
    void UpdateSafeAreaDistance(int offset);
    void RoomLoaded(Room*);
};

}  // namespace Framework::UI
