#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/Namespaces.h"

namespace Framework::Core {
class Clickable;
}
namespace Framework::Actions {
class ActionGameObjectAnimator;
}

namespace Framework::Custom {

/// A tap on its button takes a picture of a marked place, which appears on a computer and on a sheet of paper.
class CameraWithPrinter : public Behaviour {
public:
    Ref<Clickable> cameraClickable;
    /// Shows its first state when a picture comes.
    Ref<Actions::ActionGameObjectAnimator> computerAnimation;
    std::vector<Ref<SpriteRenderer>> spriteRendererComputerToChangeArray, spriteRendererPaperToChangeArray;
    /// In hundredths of a unit.
    Vector2 printedPictureSize;
    /// Stands in the middle of the picture.
    Ref<GameObject> pictiureToTakePositionGameobject;
    /// The share of the whole view's height that is seen in it.
    float pictureZoom = 1;
    /// Pixels for each hundredth of a unit.
    int32_t pictureQuality = 1;

    Sprite* TakePicture();
    void SetPicture(Sprite* capturedPaperSprite);

    void OnStart() override;

private:
    void Tapped() { SetPicture(TakePicture()); }

    float _zoomBase = 0;
};

}  // namespace Framework::Custom
