#pragma once

#include <functional>

#include "app/ui/UIObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/PointerEvents.h"

namespace Framework::UI {

/// Answers a tap with a little jump, and then does what it is there for.
class UIClickable : public UIObject, public IPointerClickHandler {
public:
    bool shakeOnTap = true;
    float ShakeDuration = 0.1f;
    float ShakeStrenght = 0.1f;

    void OnPointerClick(const PointerEvent& /*eventData*/) override {}
    /// A second tap during the jump takes the first one's place.
    virtual void OnClick(std::function<void()> callback);

private:
    Tween _tweener;
};

}  // namespace Framework::UI
