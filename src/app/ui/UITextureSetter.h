#pragma once

#include "app/ui/UIPopup.h"
#include "engine/ui/LayoutGroup.h"

namespace Framework::UI {

/// Gives popups the pictures of this edition, where they have none. Once in each run of the program.
class UITextureSetter : public Behaviour {
public:
    std::vector<Ref<UIPopup>> Popups;

    void SetupUI();

    void OnStart() override;
};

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
