#include "promotion/banners/VerticalBannerElement.h"

namespace Services {

void VerticalBannerElement::OnStart() {
    if (_button) _button->OnClick.Add(this, &VerticalBannerElement::Click);
}

void VerticalBannerElement::Click() { Clicked(this, GetCustomizer()); }

Customizer VerticalBannerElement::GetCustomizer() const {
    Customizer place{"element"};
    AddCustomization(place, *_game.Info, "game_icon");
    return place;
}

void VerticalBannerElement::SetVisible(bool isVisible) {
    if (_animator) _animator->SetBool(_isVisibleKey, isVisible);
}

void VerticalBannerElement::Setup(const ResolvedGameInfo& game, const CrossPromoServices& services) {
    UnSetup();
    SetVisible(false);
    if (_animator) _animator->SetFloat(_offsetKey, World::Get().random.Between(0, 1));
    if (_isFreeGameObject) _isFreeGameObject->SetActive(IsSwitchedOn(*game.Info, _isFreePropertyKey));
    _game = game;
    _loadTextureSource = {};
    Load(this, services, _loadTextureSource.GetToken());
}

Task<> VerticalBannerElement::Load(Ref<VerticalBannerElement> self, CrossPromoServices services,
                                   CancellationToken token) {
    const PicturePointer picture = co_await services.LoadPicture(TryGetIcon(*self->_game.Info)->assetKey, token);
    if (!self || token.IsCancelled()) co_return;
    self->_picture = picture;
    ShowPicture(self->_rawTexture.Get(), picture);
    self->Impression(self.Get(), self->GetCustomizer());
}

void VerticalBannerElement::UnSetup() {
    _loadTextureSource.Cancel();
    _picture = nullptr;
    ShowPicture(_rawTexture.Get(), nullptr);
}

}  // namespace Services
