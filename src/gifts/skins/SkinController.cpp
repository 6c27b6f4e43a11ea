#include "gifts/skins/SkinController.h"

namespace Framework::Custom {

constexpr Vector2 kPreviewSize(1.15f, 0.94f);

void SkinController::SetItemSkins(ItemSkins skins, int32_t currentlyActiveSkin) {
    _itemSkins = std::move(skins);
    _currentIndex = currentlyActiveSkin;
    Show();
    if (previousSkinButton) previousSkinButton->onPointerUp.Add(this, &SkinController::ShowPrevious);
    if (nextSkinButton) nextSkinButton->onPointerUp.Add(this, &SkinController::ShowNext);
    if (applySkinButton) applySkinButton->onPointerUp.Add(this, &SkinController::Apply);
}

void SkinController::Show() {
    const auto count = static_cast<int32_t>(_itemSkins.size());
    if (!count) return;
    if (_currentIndex < 0) _currentIndex = count - 1;
    if (_currentIndex >= count) _currentIndex = 0;
    if (skinPreviewIcon) ShowPicture(_itemSkins[_currentIndex].second);
}

void SkinController::ShowPicture(const Ref<Sprite>& picture) {
    skinPreviewIcon->SetSprite(picture);
    if (!picture) return;
    const Rect area = picture->GetArea();
    const float scale = std::min({1.0f, kPreviewSize.x / area.width, kPreviewSize.y / area.height});
    skinPreviewIcon->GetTransform().SetLocalScale({scale, scale});
    skinPreviewIcon->GetTransform().SetLocalPosition(Vector2(area.Center()) * -scale);
}

void SkinController::ShowNext() {
    ++_currentIndex;
    OnShowNextSkin();
    ShowNextSkin.Invoke();
    Show();
}

void SkinController::ShowPrevious() {
    --_currentIndex;
    OnShowPreviousSkin();
    ShowPreviousSkin.Invoke();
    Show();
}

void SkinController::Apply() {
    if (_itemSkins.empty()) return;
    for (const auto& button : Live(previousSkinButton, nextSkinButton, applySkinButton))
        button->onPointerUp.RemoveOwner(this);
    const Ref<SkinTag> chosen = _itemSkins[_currentIndex].first;
    OnSkinSelected(chosen.Get());
    SkinSelected.Invoke(chosen.Get());
}

}  // namespace Framework::Custom
