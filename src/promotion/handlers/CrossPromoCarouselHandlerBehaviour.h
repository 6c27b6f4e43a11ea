#pragma once

#include "promotion/banners/CarouselBannerSystem.h"
#include "promotion/handlers/CrossPromoFeatureHandlerBehaviour.h"

namespace Services {

/// Brings in the postcard that opens a book, with that book.
class CrossPromoCarouselHandlerBehaviour : public CrossPromoFeatureHandlerBehaviour {
public:
    Ref<PrefabProvider> _screenProvider, _bannerProvider;

    void OnDestroy() override {
        CrossPromoFeatureHandlerBehaviour::OnDestroy();
        if (_carouselScreen) _carouselScreen->Dispose();
    }

protected:
    std::shared_ptr<BannerSystemBase> CreateSystem(const CrossPromoServices& services) override {
        _carouselScreen = std::make_shared<CarouselScreenSystem>(services, _screenProvider);
        return std::make_shared<CarouselBannerSystem>(services, _carouselScreen, _bannerProvider);
    }

private:
    std::shared_ptr<CarouselScreenSystem> _carouselScreen;
};

}  // namespace Services
