/*
 * Turns the press, hold and release of one finger into strokes on a texture. The press only claims
 * the finger; each hold that has moved far enough sends the current chalk there and joins the new
 * point to the last one. The release ends the stroke and sends the chalk back. Chalks put
 * themselves into `currentChalk` when they are tapped, and until then a finger draws nothing.
 */
#include "gadgets/paint/Blackboard.h"

#include "engine/core/Time.h"
#include "engine/graphics/SortingGroup.h"
#include "framework/managers/ManagerRunner.h"
#include "gadgets/paint/BlackboardChalk.h"
#include "rules/actions/ActionAudioControl.h"

namespace Framework::Custom {

constexpr float kSmallestStep = 0.01f;
/// How long the sounds are heard before they start again.
constexpr float kWritingSeconds = 0.95f, kWipingSeconds = 0.5f;

void Blackboard::OnStart() {
    MakeTexture({textureWidth, textureHeight}, "blackboard");
    RawImageDrawer::OnStart();
    ResetRendererAndGL();
    // The board is also wiped when the runner reports that focus is lost.
    if (auto* runner = ManagerRunner::FindManagerRunner()) runner->OnUnfocus.Add(this, &Blackboard::ResetRendererAndGL);
}

SortingGroup* Blackboard::GetSortingGroup() { return GetComponent<SortingGroup>(); }
Collider2D* Blackboard::GetCollider() { return GetComponent<BoxCollider2D>(); }

void Blackboard::CallYGoBack() {
    if (currentChalk.obj) currentChalk.obj->GoBack();
}

// Drawing -------------------------------------------------------------------------------------------------------------

void Blackboard::PointerDown(Vector2 worldPosition, int32_t pointerID, int32_t) {
    if (_finger) return;
    _finger = pointerID;
    _lastPosition = worldPosition;
}

// Clamps to the raw image's rectangle: with its middle at x = 2 and a width of 6, a finger at x =
// 7 draws at x = 5.
Vector2 Blackboard::GetPositionWithinLimits(Vector2 position) const {
    if (!raw) return position;
    const Vector2 middle = raw->GetTransform().GetPosition(), half = raw->GetRectTransform().GetSizeDelta() / 2;
    return {std::clamp(position.x, middle.x - half.x, middle.x + half.x),
            std::clamp(position.y, middle.y - half.y, middle.y + half.y)};
}

void Blackboard::PointerHold(Vector2 worldPosition, int32_t pointerID, int32_t) {
    // An empty `_finger` equals no ID, so a hold without a claimed press is dropped here, as are
    // those of other fingers.
    if (_finger != pointerID || Distance(worldPosition, _lastPosition) <= kSmallestStep) return;
    if (currentChalk.obj) Draw(GetPositionWithinLimits(worldPosition));
    _lastPosition = worldPosition;
}

void Blackboard::Draw(Vector2 place) {
    currentChalk.obj->Follow(place, chalkOrder);
    const auto* box = GetComponent<BoxCollider2D>();
    // Moves the origin from the board's middle to its lower left corner: with a box of 4 by 2, the
    // middle becomes (2, 1).
    const Vector2 point = place - Vector2(GetTransform().GetPosition()) + (box ? box->GetSize() / 2 : Vector2());
    // The first point of a stroke has nothing to be joined to, so it is only remembered.
    if (_oldPosition) {
        PlayDrawingSound();
        SetupGraphicsAndDrawLine(*_oldPosition, point, currentChalk.scale, currentChalk.color, !currentChalk.isSponge);
    }
    _oldPosition = point;
}

void Blackboard::PlayDrawingSound() {
    const auto& sound = currentChalk.isSponge ? eraseSound : writeSound;
    if (!sound || Time::Now() <= _endTime + (currentChalk.isSponge ? kWipingSeconds : kWritingSeconds)) return;
    sound->Execute();
    _endTime = Time::Now();
}

void Blackboard::PointerUp(Vector2, int32_t pointerID, int32_t, bool) {
    if (_finger != pointerID) return;
    _finger.reset();
    // Without this the next stroke would be joined to the end of this one.
    _oldPosition.reset();
    CallYGoBack();
    if (writeSound) writeSound->Revert();
    if (eraseSound) eraseSound->Revert();
}

}  // namespace Framework::Custom
