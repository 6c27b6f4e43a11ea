#include "gifts/skins/SkinController.h"

namespace Framework::Custom {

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
    if (skinPreviewIcon) skinPreviewIcon->SetSprite(_itemSkins[_currentIndex].second);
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
    for (const auto& button : {previousSkinButton, nextSkinButton, applySkinButton})
        if (button) button->onPointerUp.RemoveOwner(this);
    const Ref<SkinTag> chosen = _itemSkins[_currentIndex].first;
    OnSkinSelected(chosen.Get());
    SkinSelected.Invoke(chosen.Get());
}

}  // namespace Framework::Custom
