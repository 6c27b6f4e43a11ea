#pragma once

#include "engine/Marks.h"
#include "engine/core/Component.h"
#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/ComeToRest.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

class CharacterController;

/// A place where people get a tan. Buttons step through the shades, which are never brighter than the person is, and
/// start it; after a while the skin is as it was before. The tan is never saved.
class CharacterColorChange : public Behaviour, public IComeToRest {
public:
    // For light and for dark skin. Skin that is no brighter than `blackCheck` counts as dark.
    std::vector<Color> colorsWhite, colorsBlack;
    Color blackCheck;
    /// Shows the shade that was chosen.
    Ref<SpriteRenderer> colorSprite;
    Ref<Socket> socket;
    /// Seconds until the tan is seen, and for which it stays.
    float colorChangeTime = 0, colorResetTime = 30;
    FrameworkEvent onColorChangeStart, onColorChangeEnd;
    /// The room is saved: nobody has a tan any more.
    FrameworkEvent onColorChangeCanceled;

    /// Starts it for whom the socket holds, or starts it anew.
    WIRED void SetupCharacter();
    WIRED void IncrementColorIndex() { Step(1); }
    WIRED void DecrementColorIndex() { Step(-1); }

    /// Finds the shades for such a skin.
    void SetupColors(bool isBlack, Color carColor);
    static float GetColorBrigthness(Color color);
    static float GetColorDifference(Color a, Color b) { return GetColorBrigthness(a) - GetColorBrigthness(b); }

    void OnStart() override;
    void ComeToRest() override;

private:
    struct Change {
        Ref<CharacterController> character;
        RoutineHandle routine;
    };

    void Received(SocketBase* place, SocketHandlerBase* item);
    void Step(int way);
    void ShowShade();
    Routine ChangeColor(Ref<CharacterController> character);

    std::vector<Change> _changes;
    std::vector<Color> _tempColors;  // those on offer
    size_t _currentIndex = 0;
};

}  // namespace Framework::Custom
