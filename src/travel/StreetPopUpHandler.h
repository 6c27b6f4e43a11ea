#pragma once

#include "rules/actions/ActionAudioControl.h"
#include "touch/Clickable.h"
#include "travel/StreetPopUp.h"

namespace Framework::Custom {

/// Opens a window about a town when a sign of it is touched, one at a time. The town is that of the exit that the sign
/// belongs to.
class StreetPopUpHandler : public Behaviour {
public:
    using PopupAnimationProperties = Custom::PopupAnimationProperties;

    std::vector<Ref<Clickable>> clickables;
    /// A template with a `StreetPopUp`.
    Ref<GameObject> popUpWindow;
    Ref<Actions::ActionAudioControl> sound;
    /// Stands in the world, with a scale of 1, below this object.
    Ref<Canvas> canvas;
    PopupAnimationProperties PopupAnimation;

    /// For others: a window about the exit that this belongs to, a unit above the place, also where it leaves the view.
    void GenerateNewWindow(float x, float y, const Transform& clickableTransform);
    void DestroyEveryPopUp();

    void OnStart() override;

private:
    void ClickableOnPointerTap(UpInputData data);
    StreetPopUp* Open(Vector2 place, const Component& touched);
    void WindowHidden() { _isPopupVisible = false; }

    bool _isPopupVisible = false;
};

}  // namespace Framework::Custom
