#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "promotion/CrossPromoServices.h"

namespace Services {

/// The sign of one town on the panel at the side.
class VerticalBannerElement : public Behaviour {
public:
    /// Its switch "IsVisible" shows the tile. "Offset", from 0 to 1, keeps tiles out of step with each other.
    Ref<Animator> _animator;
    std::string _isVisibleKey = "IsVisible", _offsetKey = "Offset";
    Ref<Button> _button;
    Ref<RawImage> _rawTexture;
    /// The mark of towns that cost nothing, and the switch in their settings.
    Ref<GameObject> _isFreeGameObject;
    std::string _isFreePropertyKey = "is_free";

    /// With where it was shown.
    Event<VerticalBannerElement*, const Customizer&> Clicked, Impression;

    /// Hidden until `SetVisible`.
    void Setup(const ResolvedGameInfo& game, const CrossPromoServices& services);
    void UnSetup();
    void SetVisible(bool isVisible);
    const ResolvedGameInfo& GetResolvedGameInfo() const { return _game; }
    RectTransform& GetRectTransform() const { return *Cast<RectTransform>(&GetTransform()); }

    void OnStart() override;

private:
    static Task<> Load(Ref<VerticalBannerElement> self, CrossPromoServices services, CancellationToken token);
    void Click();
    Customizer GetCustomizer() const;

    ResolvedGameInfo _game;
    PicturePointer _picture;
    CancellationSource _loadTextureSource;
};

}  // namespace Services
