#pragma once

#include "travel/MetroGameMarker.h"

namespace Framework::Custom {

/// The metro's map. At first only its lines are seen, and where the child is. A touched line shows its stations, and a
/// touched station is where the train goes. Stands beside the map's `Canvas`, which is off while the map is closed.
class MetroCanvas final : public Behaviour {
public:
    struct RECORD Line {
        Ref<Button> lineButton;
        /// Its stations stand below this.
        Ref<GameObject> markersParent;
    };

    /// Tells the town's number and the room in which the train arrives there.
    Event<int32_t, const std::string&> OnDestinationChecked;
    std::vector<Line> lines;
    /// This town's. It enters itself.
    Ref<MetroGameMarker> currentMarker;

    WIRED void EnableCanvas();
    WIRED void DisableCanvas();
    /// Whether lines and stations can be touched.
    void ToggleButtons(bool activate);
    /// Nothing more can be touched until the map is opened again.
    void DestinationChecked(int32_t gameId, const std::string& metroRoomName);

    void OnStart() override;

private:
    void SetupLine(const Line& line);
    void LineClicked(const GameObject* markersParent);
    void SetOpen(bool isOpen);
};

}  // namespace Framework::Custom
