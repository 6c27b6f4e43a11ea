#include "app/LoadingScreenHandler.h"

#include "framework/core/Debug.h"

namespace Framework::Core::App {

void LoadingScreenHandler::Initialize() {
    _loadingScreenGraphicChildren.clear();
    for (Graphic* graphic : GetGameObject().GetComponentsInChildren<Graphic>(Include::Inactive))
        _loadingScreenGraphicChildren.push_back(graphic);
    GetGameObject().SetName(LOAD_SCREEN_NAME);
    GetTransform().SetLocalScale({1, 1, 1});
    GetTransform().SetAsLastSibling();
    if (!tooltipsGameObject) {
        Debug::LogWarning(GetType().fullName + " no tooltips game object defined!", this);
        return;
    }
    _toolTipImage = tooltipsGameObject->GetComponent<Image>();
    if (!_toolTipImage)
        Debug::LogWarning(GetType().fullName + " no tooltips image on " + tooltipsGameObject->ToText(), this);
    tooltipsGameObject->SetActive(false);
}

void LoadingScreenHandler::ShowLoadingScreen(Room& room) {
    const bool isFirstMenu = _loadingRoom.IsEmpty() && room.RoomType == Room::RoomTypes::MainMenu;
    if (!isFirstMenu && _loadingScreenGraphicChildren.empty()) Initialize();
    _loadingRoom = &room;
    if (isFirstMenu) return;
    GetGameObject().SetActive(true);
    SetChildGraphicsAlpha(1);
}

void LoadingScreenHandler::ShowTooltips(const std::vector<Ref<Sprite>>& extraTooltips) {
    if (!tooltipsGameObject || !_loadingRoom || !_toolTipImage) return;
    for (const Ref<Sprite>& tooltip : extraTooltips) _loadingRoom->tooltips.AddTemporaryTooltip(tooltip.Get());
    _toolTipImage->sprite = _loadingRoom->tooltips.GetNextTooltip();
    tooltipsGameObject->SetActive(static_cast<bool>(_toolTipImage->sprite));
}

void LoadingScreenHandler::HideLoadingScreenAndTooltip() {
    if (_toolTipImage && _loadingRoom) {
        _toolTipImage->sprite = nullptr;
        tooltipsGameObject->SetActive(false);
        _loadingRoom->tooltips.UnloadAllSprites();
    }
    GetGameObject().SetActive(false);
    SetChildGraphicsAlpha(0);
}

void LoadingScreenHandler::SetChildGraphicsAlpha(float value) {
    for (const Ref<Graphic>& graphic : Live(_loadingScreenGraphicChildren)) graphic->color.a = value;
}

}  // namespace Framework::Core::App
