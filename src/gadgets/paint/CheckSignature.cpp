/*
 * Follows the primary pointer each frame and draws its path into a texture, then reports the end
 * through a delayed call to `Finished`. A press cancels that call and a release starts it anew, so
 * it comes only after a pause in the writing. Opening or wiping the pad can start a longer
 * countdown for when nobody writes.
 */
#include "gadgets/paint/CheckSignature.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "rules/actions/ActionAudioControl.h"

namespace Framework::Custom {

constexpr float kSecondsUntouched = 10;
constexpr float kSmallestStroke = 0.01f, kSmallestSound = 0.02f;
/// Pixels, where no picture on the raw image says how large the signature is to be.
constexpr int kSignatureWidth = 800;

/// The pad may be wiped before it has started.
void CheckSignature::MakeSignature() {
    // Does nothing once there is a texture, so both `OnStart` and `CleanBoard` can call it, in
    // either order.
    if (texture || !raw) return;
    const RectTransform& area = raw->GetRectTransform();
    // Keeps the proportions of the raw image: an area of 4 by 2 gives 800 by 400 pixels.
    Vector2Int size{kSignatureWidth, static_cast<int>(kSignatureWidth * area.GetHeight() / area.GetWidth())};
    if (raw->texture) size = {raw->texture->GetWidth(), raw->texture->GetHeight()};
    MakeTexture(size, "signature");
}

void CheckSignature::OnStart() {
    canDraw = false;
    MakeSignature();
    RawImageDrawer::OnStart();
    ResetRendererAndGL(Color::clear);
    if (hideAtStart)
        GetGameObject().SetActive(false);
    else if (!IsCallPending(&CheckSignature::Finished))
        CallLater(&CheckSignature::Finished, kSecondsUntouched);  // the room was left while it was open
}

void CheckSignature::CleanBoard(bool countdown) {
    MakeSignature();
    ResetRendererAndGL(Color::clear);
    if (!countdown) return;
    CancelCalls();
    CallLater(&CheckSignature::Finished, kSecondsUntouched);
}

// Stretches the whole screen over the pad: with a `width` of 8 and a `height` of 4, the middle of
// the screen becomes (4, 2).
Vector2 CheckSignature::GetScreenToViewPosition(Vector2 screenPosition) const {
    const Camera* view = Camera::GetMain();
    if (!view) return {};
    return Vector2(view->ScreenToViewportPoint({screenPosition.x, screenPosition.y, -10})) * Vector2(width, height);
}

void CheckSignature::OnUpdate() {
    const PrimaryPointer& finger = Input::Get().GetPrimaryPointer();
    if (finger.state == PrimaryPointer::Pressed) {
        // The stroke starts at the press, not where the last one ended.
        _oldPos = GetScreenToViewPosition(finger.position);
        canDraw = true;
        CancelCalls(&CheckSignature::Finished);
    } else if (finger.state == PrimaryPointer::Released && canDraw) {  // not the tap that has opened it
        if (drawSound) drawSound->Revert();
        canDraw = false;
        CallLater(&CheckSignature::Finished, delay);
    }
    if (canDraw && raw) Write(GetScreenToViewPosition(finger.position));
}

void CheckSignature::Write(Vector2 place) {
    if (pen) pen->SetAnchoredPosition(place);
    const float step = Distance(place, _oldPos);
    // `_oldPos` stays where it is, so slow movement adds up: of three steps of 0.004 in one
    // direction, the third draws a line of 0.012.
    if (step <= kSmallestStroke) return;
    SetupGraphicsAndDrawLine(_oldPos, place, penWidth, penColor, true);
    if (drawSound && !drawSound->IsOn() && step > kSmallestSound) drawSound->Execute();
    _oldPos = place;
}

void CheckSignature::Finished() {
    OnFinished();
    finished.Invoke(texture.Get());
}

}  // namespace Framework::Custom
