#pragma once

#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// Greets each app of the series when a child comes to the street with it for the first time. The room keeps who has
/// been greeted.
class StreetFirstStart : public Behaviour {
public:
    struct RECORD CheckElement {
        /// The app's number in the catalogue.
        int32_t GameID = 0;
        bool IsFirstUse = true;
        FrameworkEvent OnStart;
    };
    std::vector<CheckElement> elements;

    void OnStart() override { StartCheck(); }

private:
    void StartCheck();
};

}  // namespace Framework::Custom
