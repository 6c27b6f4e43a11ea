#pragma once

#include "engine/ui/Image.h"
#include "rooms/ILoadingScreen.h"
#include "rooms/Room.h"

namespace Framework::Core::App {

/// Covers the whole screen while a room makes way for another, and shows a tip meanwhile.
class LoadingScreenHandler : public Behaviour, public ILoadingScreen {
public:
    static constexpr const char* LOAD_SCREEN_NAME = "Dynamic Loading Screen";

    /// Shows the tip; it has an image.
    Ref<GameObject> tooltipsGameObject;

    bool IsVisible() const override { return GetGameObject().IsActiveSelf(); }
    /// The main menu is the first room of all: nothing has to make way for it then.
    void ShowLoadingScreen(Room& room) override;
    void ShowTooltips(const std::vector<Ref<Sprite>>& extraTooltips) override;
    void HideLoadingScreenAndTooltip() override;

private:
    void Initialize();
    void SetChildGraphicsAlpha(float value);

    Ref<Image> _toolTipImage;
    std::vector<Ref<Graphic>> _loadingScreenGraphicChildren;
    Ref<Room> _loadingRoom;
};

}  // namespace Framework::Core::App
