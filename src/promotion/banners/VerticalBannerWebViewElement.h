#pragma once

#include "app/ui/UIExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "promotion/CrossPromoServices.h"

namespace Services {

/// The tile on top of the panel, which opens the book about all towns.
class VerticalBannerWebViewElement : public Behaviour {
public:
    /// Like that of the other tiles.
    Ref<Animator> _animator;
    std::string _isVisibleKey = "IsVisible", _offsetKey = "Offset";
    Ref<Button> _button;
    Ref<RawImage> _rawTexture;

    Event<> Clicked;

    /// As large as fits.
    void SetTexture(PicturePointer picture) {
        _picture = std::move(picture);
        ShowPicture(_rawTexture.Get(), _picture);
        if (_rawTexture) Framework::UI::SizeToParent(*_rawTexture);
    }
    void SetVisible(bool isVisible) {
        if (_animator) _animator->SetBool(_isVisibleKey, isVisible);
    }
    RectTransform& GetRectTransform() const { return *Cast<RectTransform>(&GetTransform()); }

    void OnStart() override {
        if (_button) _button->OnClick.Add(this, &VerticalBannerWebViewElement::Click);
        if (_animator) _animator->SetFloat(_offsetKey, World::Get().random.Between(0, 1));
    }

private:
    void Click() { Clicked(); }

    PicturePointer _picture;
};

}  // namespace Services
