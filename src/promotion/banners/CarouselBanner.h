#pragma once

#include "promotion/CornerBanner.h"

namespace Services {

/// A postcard that opens a book with a page for each town. So a tap needs no grown-up; whoever goes on from there does.
class CarouselBanner : public CornerBanner {
public:
    /// The property with the picture for the town's page.
    std::string _abCarouselBannerTextureProperty = "carousel_banner";

protected:
    bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) override;
    Task<> PrepareAsync(GroupPointer group, CancellationToken token) override;
    void HandleClicked(const ResolvedGameInfo& game) override { SendClickedEvent(game); }
    std::string GetAnalyticsKey() const override { return "carousel"; }
};

}  // namespace Services
