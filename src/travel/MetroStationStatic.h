#pragma once

#include "engine/content/Guid.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/text/TextMesh.h"
#include "minigames/locks/DoorWithDigitsPin.h"
#include "travel/MetroCanvas.h"
#include "travel/StreetPopUpHandler.h"

namespace Framework::Custom {

/// The board of a metro station, a part of its scenery: which town this is, and how long it takes until the train comes.
/// While no train is called it shows the number of the door with wheels. It is hidden until somebody uses the ticket
/// machine.
class MetroStationStatic final : public Behaviour {
public:
    /// Of the town's sign on the board.
    static constexpr float CONST_desiredIconSize = 0.77f;

    Ref<TextMesh> timerTextMesh;
    /// The door, which is saved with the room. There may be none.
    GuidReference doorWithDigitsPin;
    Ref<MetroCanvas> metroCanvas;
    /// This town's number.
    Ref<TextMesh> currentStationIndicator;
    Ref<StreetPopUpHandler> streetPopUpHandler;
    Ref<SpriteRenderer> gameIconSpriteRenderer;
    Ref<GameObject> metroBoard;

    void ActivateMetroBoard();
    void SetTimerText(const std::string& text);
    void ShowDoorPassword();
    void HideDoorPassword();
    /// The end of a town's number that tells it from the others.
    static std::string GetStationNumber(int32_t gameId);

    void OnStart() override;

private:
    DoorWithDigitsPin* GetDoor() const;
    int32_t FindOwnGameId() const;
    void ShowIcon(Sprite* icon);
    static Task<> LoadIcon(Ref<MetroStationStatic> self, int32_t gameId);

    std::optional<App::AppIconLoader> _iconLoader;
};

}  // namespace Framework::Custom
