#include "menus/BlackBorderUiBehaviour.h"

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

}  // namespace Framework::Custom
