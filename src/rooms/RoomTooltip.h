#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "framework/Namespaces.h"

namespace Framework::Core::Rooms {

/// The pictures with tips that the loading screen shows on the way to a room. They are loaded when the first one is
/// asked for.
struct RECORD RoomTooltip {
    static constexpr std::string_view TOOLTIP_FOLDER_NAME_IN_RESOURCES = "Tooltips";
    static constexpr std::string_view TOOLTIP_EXTENSION = ".png";

    /// Paths below a folder "Tooltips".
    std::vector<std::string> spriteResources;
    /// Any order, each once before one is seen again. Off: one after another.
    bool showRandomTooltips = true;
    int32_t currentIndex = 0;

    /// None where there are no tips.
    Sprite* GetNextTooltip();
    /// A tip that is good for any room.
    void AddTemporaryTooltip(Sprite* tooltip);
    /// Lets go of the room's own pictures.
    void UnloadAllSprites();

private:
    void LoadSprites();
    int32_t Draw(int32_t count);

    std::vector<Ref<Sprite>> _temporarySprites;
    std::vector<Ref<Sprite>> _allSprites;
    std::vector<int32_t> _notYetShown;  // of the random order
};

}  // namespace Framework::Core::Rooms
