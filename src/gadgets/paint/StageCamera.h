#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "framework/core/ComeToRest.h"

namespace Framework::Core {
class Clickable;
}

namespace Framework::Custom {

/// Shows on its screens what happens on a stage, five times a second. A tap switches it on and off; nobody finds it on.
class StageCamera : public Behaviour, public IComeToRest {
public:
    /// What a camera of the scene films. Without it the camera below this object, which is switched off, films by itself.
    Ref<RenderTarget> renderTexture;
    /// The screens.
    std::vector<Ref<SpriteRenderer>> spriteRenderers;
    Ref<Clickable> clickable;

    bool IsOn() const { return _isOn; }

    void OnStart() override;
    void OnDestroy() override;
    /// The screens are saved as they look when they are off.
    void ComeToRest() override;

private:
    void Tapped();
    void ShowLiveFeed();
    void ShowScreens(bool isShown);
    /// For the camera below this object: as large as the first screen.
    void MakeTarget();

    bool _isOn = false;
    Ref<Camera> _camera;        // films by itself
    Ref<RenderTarget> _target;  // its own
    Ref<Texture2D> _createdTexture;
    Ref<Sprite> _createdSprite;
    std::vector<Ref<Sprite>> _blankScreens;
};

}  // namespace Framework::Custom
