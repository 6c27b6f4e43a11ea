#include "app/ui/UITextureSetter.h"

#include "app/GameInformations.h"
#include "engine/ui/Image.h"
#include "framework/core/Debug.h"

namespace Framework::UI {

void UITextureSetter::OnStart() {
    if (!Popups.empty()) SetupUI();
}

void UITextureSetter::SetupUI() {
    auto* build = Core::App::GameInformations::GetInstance();
    if (!build) return Debug::LogError("Game informations are null, please set them");
    if (!build->UITextures) return;
    const auto& pictures = build->UITextures->PopupTextures;
    const std::array sprites = {pictures.Background.Sprite, pictures.ButtonOk.Sprite, pictures.ButtonCancel.Sprite};
    for (const Ref<UIPopup>& popup : Live(Popups)) {
        std::vector<Image*> images = popup->GetGameObject().GetComponentsInChildren<Image>();
        if (!images.empty()) images.erase(images.begin());  // the popup's own
        std::erase_if(images, [](const Image* image) { return static_cast<bool>(image->sprite); });
        for (size_t i = 0; i < std::min(images.size(), sprites.size()); ++i) {
            images[i]->sprite = sprites[i];
            images[i]->color = Color::white;
            images[i]->SetNativeSize();
        }
    }
    build->UITextures = nullptr;
}

}  // namespace Framework::UI
