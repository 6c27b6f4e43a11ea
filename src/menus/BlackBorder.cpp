#include "menus/BlackBorder.h"

#include "app/ads/FreemiumAds.h"

namespace Framework::Custom {
namespace {

void MoveForBanner(RectTransform* rect, const MovableUIInfo& info, bool hasBanner) {
    if (!rect) return;
    const Vector3 place = hasBanner ? info.prefferedPosition : info.defaultPosition;
    const Vector2 now = rect->GetAnchoredPosition();
    rect->SetAnchoredPosition({info.ignoreXPos ? now.x : place.x, info.ignoreYPos ? now.y : place.y});
    rect->SetLocalScale(hasBanner ? info.prefferedScale : info.defaultScale);
}

}  // namespace

RectTransform* MovableUIOtherScene::GetRectTransform() const {
    const GameObject* object = gameObjectRef.GetGameObject();
    return object ? object->GetComponent<RectTransform>() : nullptr;
}

// The layout ----------------------------------------------------------------------------------------------------------

void BlackBorderUiBehaviour::SetBannerVisible(bool visible) {
    if (_lastBannerVisibility == visible) return;
    _lastBannerVisibility = visible;
    ApplyCurrentLayout();
}

void BlackBorderUiBehaviour::RefreshLayout() {
    if (_lastBannerVisibility) ApplyCurrentLayout();
}

void BlackBorderUiBehaviour::ApplyCurrentLayout() {
    const bool hasBanner = _lastBannerVisibility.value_or(false);
    MoveForBanner(mainMenuHolder.Get(), movableUIMainMenuInfo, hasBanner);
    for (const MovableUI& ui : toMoveUIRectTransforms)
        MoveForBanner(ui.rectTransform.Get(), ui.movableUIInfo, hasBanner);
    for (const MovableUIOtherScene& ui : toMoveUIOtherSceneRectTransforms)
        MoveForBanner(ui.GetRectTransform(), ui.movableUIInfo, hasBanner);
    if (blackBorderHolder) blackBorderHolder->SetActive(hasBanner);
}

// Banners -------------------------------------------------------------------------------------------------------------

void BlackBorderBehaviour::OnEnable() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &BlackBorderBehaviour::RoomLoaded);
    FreemiumAds::BannerVisibilityChanged.Add(this, &BlackBorderBehaviour::SetBannerVisible);
    SetBannerVisible(FreemiumAds::IsBannerVisible());
}

void BlackBorderBehaviour::OnDisable() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Remove(this, &BlackBorderBehaviour::RoomLoaded);
    FreemiumAds::BannerVisibilityChanged.Remove(this, &BlackBorderBehaviour::SetBannerVisible);
    SetBannerVisible(false);
}

void BlackBorderBehaviour::SetBannerVisible(bool visible) {
    if (blackBorderUi) blackBorderUi->SetBannerVisible(visible);
}

void BlackBorderBehaviour::RoomLoaded(Room*) {
    if (blackBorderUi) blackBorderUi->RefreshLayout();
}

// Things that are carried ---------------------------------------------------------------------------------------------

void BlackBorderTriggerZone::OnStart() {
    if (!zone) return;
    zone->onDraggableEnter.Add(this, &BlackBorderTriggerZone::Enter);
    zone->onDraggableExit.Add(this, &BlackBorderTriggerZone::Exit);
}

void BlackBorderTriggerZone::Enter(ZoneEventData&, DraggableEventData& draggableData) {
    draggable = draggableData.draggable;
    if (draggable) draggable->onPointerHold.Add(this, &BlackBorderTriggerZone::Hold);
}

void BlackBorderTriggerZone::Exit(ZoneEventData&, DraggableEventData& draggableData) {
    if (draggableData.draggable) draggableData.draggable->onPointerHold.Remove(this, &BlackBorderTriggerZone::Hold);
}

void BlackBorderTriggerZone::Hold(HoldInputData) {
    const Collider2D* collider = draggable ? draggable->GetCollider() : nullptr;
    if (!collider || !minLimit || !maxLimit) return;
    const Vector3 low = minLimit->GetTransform().GetPosition(), high = maxLimit->GetTransform().GetPosition();
    const Bounds bounds = collider->GetBounds();
    Transform& carried = draggable->GetTransform();
    const Vector3 place = carried.GetPosition();
    const float above = bounds.center.y + bounds.extents.y - place.y;
    // The lower limit gives way to a thing that is taller than the space.
    carried.SetPosition(
        {std::max(low.x, std::min(place.x, high.x)), std::min(std::max(place.y, low.y), high.y - above)});
}

}  // namespace Framework::Custom
