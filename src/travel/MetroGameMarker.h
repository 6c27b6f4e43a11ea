#pragma once

#include "engine/ui/Button.h"
#include "online/games/AppIconLoader.h"

namespace Framework::Custom {

class MetroCanvas;

/// A station on the metro's map: a town of the series. This one's is red and always seen, the others are there while
/// their app is.
class MetroGameMarker final : public Behaviour {
public:
    int32_t destinationGameId = 2001;
    /// Where the train arrives in that town.
    std::string destiantionMetroRoomName = "Kr1MetroRoom";
    /// A white ring, which takes one of the two colours.
    Ref<Image> frameImage;
    /// Shows the town's sign, until its app has sent a newer one.
    Ref<Image> iconImage;
    Color currentGameColor = Color(1, 0, 0);
    Color destinationGameColor = Color(0, 0, 1);
    Ref<Button> checkDestinationButton;
    /// While it is seen, nobody goes there.
    Ref<Image> lockImage;
    /// Seen where the child is.
    Ref<GameObject> youAreHere;

    void SetupMarker();
    /// Once; one that could not be had is not asked for again.
    void LoadIcon();
    // This town's station is seen also while the others of its line are not.
    void PutOutOfLine();
    void PutBackInLine();

    void OnCreate() override;

private:
    void CheckDestinationButtonClicked();
    void ShowThatItIsMissing(bool isPublished);

    Ref<MetroCanvas> _metroCanvas;
    std::optional<App::AppIconLoader> _iconLoader;
    Ref<Transform> _parentLine;
    bool _hearsClicks = false;
};

}  // namespace Framework::Custom
