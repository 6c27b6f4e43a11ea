#include "promotion/banners/CarouselBanner.h"

#include "framework/core/Debug.h"

namespace Services {

bool CarouselBanner::ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) {
    if (TryGetAbTexture(info, _abCarouselBannerTextureProperty)) return CornerBanner::ShouldShowGame(reference, info);
    Debug::LogWarning("Game " + info.PublicName + " have no " + _abCarouselBannerTextureProperty + " ");
    return false;
}

Task<> CarouselBanner::PrepareAsync(GroupPointer group, CancellationToken token) {
    const CrossPromoServices services = *this;
    std::vector<std::string> pages;
    for (const ResolvedGameInfo& game : GetShownGames())
        pages.push_back(TryGetAbTexture(*game.Info, _abCarouselBannerTextureProperty)->assetKey);
    const Task<> postcards = CornerBanner::PrepareAsync(group, token);
    for (const std::string& page : pages) co_await services.PreparePicture(page, token);
    co_await postcards;
}

}  // namespace Services
