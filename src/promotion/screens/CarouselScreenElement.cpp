#include "promotion/screens/CarouselScreenElement.h"

#include "framework/core/Debug.h"

namespace Services {

void CarouselScreenElement::OnStart() {
    if (_button) _button->OnClick.Add(this, &CarouselScreenElement::ClickedDownload);
}

Customizer CarouselScreenElement::GetCusomizer() const {
    Customizer place{"carouselscreenelement"};
    AddCustomization(place, *_targetGame.Info, _abTextureProperty);
    return place;
}

void CarouselScreenElement::Setup(const CrossPromoServices& services, const ResolvedGameInfo& game) {
    GetGameObject().SetName(game.Info->BundleIdentifier);
    _targetGame = game;
    ShowPicture(_rawImage.Get(), nullptr);
    const std::optional<AbTexture> texture = TryGetAbTexture(*game.Info, _abTextureProperty);
    if (texture)
        Load(this, services, texture->assetKey, _tokenSource.GetToken());
    else
        Debug::LogWarning("Game " + game.Info->PublicName + " have no " + _abTextureProperty);
}

Task<> CarouselScreenElement::Load(Ref<CarouselScreenElement> self, CrossPromoServices services, std::string key,
                                   CancellationToken token) {
    const PicturePointer picture = co_await services.LoadPicture(key, token);
    if (!self) co_return;
    if (!picture) {
        Debug::LogError("Failed to load " + key + "! for " + self->_targetGame.Info->BundleIdentifier, self.Get());
        co_return;
    }
    self->_picture = picture;
    ShowPicture(self->_rawImage.Get(), picture);
    if (self->_ratioFitter)
        self->_ratioFitter->aspectRatio =
            static_cast<float>(picture->GetWidth()) / static_cast<float>(picture->GetHeight());
}

}  // namespace Services
