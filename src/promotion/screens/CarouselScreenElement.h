#pragma once

#include "engine/ui/AspectRatioFitter.h"
#include "engine/ui/Button.h"
#include "promotion/CrossPromoServices.h"

namespace Services {

/// A page with the picture of one town, and a button that leads there.
class CarouselScreenElement : public Behaviour {
public:
    /// The property with the picture.
    std::string _abTextureProperty = "carousel_banner";
    Ref<Button> _button;
    Ref<RawImage> _rawImage;
    /// Keeps the picture's proportions.
    Ref<AspectRatioFitter> _ratioFitter;

    /// With where it was shown.
    Event<CarouselScreenElement*, const Customizer&> DownloadClicked;

    void Setup(const CrossPromoServices& services, const ResolvedGameInfo& game);
    const ResolvedGameInfo& GetTargetGame() const { return _targetGame; }
    Customizer GetCusomizer() const;

    void OnStart() override;
    void OnDestroy() override { _tokenSource.Cancel(); }

private:
    static Task<> Load(Ref<CarouselScreenElement> self, CrossPromoServices services, std::string key,
                       CancellationToken token);
    void ClickedDownload() { DownloadClicked(this, GetCusomizer()); }

    ResolvedGameInfo _targetGame;
    PicturePointer _picture;
    CancellationSource _tokenSource;
};

}  // namespace Services
