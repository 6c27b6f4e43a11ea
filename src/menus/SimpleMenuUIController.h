#pragma once

#include "menus/MenuMain.h"

namespace Framework::Custom {

/// A group of widgets, its direct children, that steps aside while the fan in the corner is open, and in the main menu.
class SimpleMenuUIController : public Behaviour {
public:
    /// Seconds to shrink; they take three times as long to spring back.
    float duration = 0.3f;
    /// Degrees that they turn by meanwhile.
    float spin = 45;
    float distance = 1;  // kept for content
    /// Seconds before they begin.
    float sequencing = 0.1f;

    void Show();
    void Hide();

    void OnStart() override;

private:
    void RoomLoaded(Room* room);

    std::vector<Ref<RectTransform>> _uiElements;
};

}  // namespace Framework::Custom
