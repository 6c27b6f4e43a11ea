#pragma once

#include "promotion/BannerSystem.h"
#include "promotion/banners/CarouselBanner.h"
#include "promotion/screens/CarouselScreenSystem.h"

namespace Services {

/// The postcard, with the book that it opens at the page of the town that it showed.
class CarouselBannerSystem : public BannerSystem<CarouselBanner> {
public:
    CarouselBannerSystem(CrossPromoServices services, std::shared_ptr<CarouselScreenSystem> carouselScreenSystem,
                         Ref<PrefabProvider> prefabProvider)
        : BannerSystem(std::move(services), prefabProvider), _carouselScreenSystem(std::move(carouselScreenSystem)) {}

protected:
    void InstanceCreated(CarouselBanner& banner) override {
        banner.ClickedGame.Add(
            &banner, [screen = _carouselScreenSystem, &banner](const GroupPointer& group, const ResolvedGameInfo& game,
                                                               const Customizer&) {
                if (screen->IsVisible()) return;
                screen->SetConfigForScreen(group, game.Info, banner.GetShownGames());
                screen->ShowAsync();
            });
    }

private:
    std::shared_ptr<CarouselScreenSystem> _carouselScreenSystem;
};

}  // namespace Services
