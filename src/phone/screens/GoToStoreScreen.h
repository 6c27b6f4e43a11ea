#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/games/AppIconLoader.h"
#include "phone/screens/PhoneScreen.h"

namespace Framework::Custom {

/// Tells about a sibling app that is not there yet; its button leads back.
class GoToStoreScreen final : public PhoneScreen {
public:
    Ref<Image> backgroundImage, gameIcon;
    Ref<Button> button;
    Ref<Text> unlockText, okText;
    Ref<AudioClip> audioClip;

    using PhoneScreen::Show;
    void Show(int32_t gameId, const std::string& taskId);

private:
    void GoToStoreButton_OnClick();

    std::unique_ptr<App::AppIconLoader> _iconLoader;
};

}  // namespace Framework::Custom
