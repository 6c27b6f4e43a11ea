/*
 * Opens windows for taps and for other callers, both by way of Open, which refuses while the
 * visible flag is set. The flag falls when the window reports through its hide callback, so that
 * has to be hooked up for each new window.
 */
#include "travel/StreetPopUpHandler.h"

namespace Framework::Custom {

void StreetPopUpHandler::OnStart() {
    for (const Ref<Clickable>& clickable : Live(clickables))
        clickable->onPointerTap.Add(this, &StreetPopUpHandler::ClickableOnPointerTap);
}

void StreetPopUpHandler::ClickableOnPointerTap(UpInputData data) {
    const auto* touched = dynamic_cast<Clickable*>(data.target);
    // Clamped after Open has placed it; GenerateNewWindow leaves this step out.
    if (StreetPopUp* window = touched ? Open(data.worldPosition, *touched) : nullptr)
        window->ClampInCamera(PopupAnimation);
}

void StreetPopUpHandler::GenerateNewWindow(float x, float y, const Transform& clickableTransform) {
    Open({x, y}, clickableTransform);
}

/// None while there is one.
StreetPopUp* StreetPopUpHandler::Open(Vector2 place, const Component& touched) {
    StreetPopUp* window =
        !_isPopupVisible && popUpWindow && canvas ? StreetPopUp::Create(*popUpWindow, *canvas, place) : nullptr;
    if (!window) return nullptr;
    _isPopupVisible = true;
    window->OnHideCallback.Add(this, &StreetPopUpHandler::WindowHidden);
    if (sound) sound->Execute();
    window->Setup(touched.GetComponentInParent<App::AppNavigationController>(), PopupAnimation);
    window->Animate(PopupAnimation);
    return window;
}

void StreetPopUpHandler::DestroyEveryPopUp() {
    const auto windows = GetGameObject().GetComponentsInChildren<StreetPopUp>();
    // Stop comes before DestroyMe: it ends the running routine and reports the window as hidden,
    // which frees the handler for the next one.
    for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
        (*window)->Stop();
        (*window)->DestroyMe();
    }
}

}  // namespace Framework::Custom
