#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/tween/TweenAnimation.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Opens the game with a flourish: what the main camera sees appears on a widget that moves. Rooms wait meanwhile.
class SplashAnimation : public Behaviour {
public:
    Ref<Image> _logo;
    /// In place of the logo's picture in the Halcyra edition.
    Ref<Sprite> _halcyraLogo;
    /// The splash is over with the last of its movements that end; there must be one.
    Ref<TweenAnimation> _completedAnimation;
    /// Shows what the camera sees.
    Ref<RawImage> _rawImage;
    /// Plays by itself when the program opens in the main menu; in any other case it makes way for the first room.
    bool playsAtStart = false;

    /// The splash is gone.
    Event<> FinishedAnimation;

    WIRED void Play();
    bool IsPlaying() const { return static_cast<bool>(_renderTexture); }

    void OnCreate() override;
    void OnDestroy() override;

private:
    /// The first room that loads asks too: that begins the splash.
    bool MustRoomsWait();
    void TweenComplete();

    std::vector<Ref<TweenAnimation>> _animations;
    Ref<RenderTarget> _renderTexture;
    Ref<Camera> _camera;
    int _count = 0;
    bool _hasBeenAsked = false;
    static inline bool _isProgramStart = true;  // however often the game starts anew
};

}  // namespace Framework::UI
