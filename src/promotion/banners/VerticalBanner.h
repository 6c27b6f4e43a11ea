#pragma once

#include <deque>

#include "promotion/BaseBanner.h"
#include "promotion/banners/VerticalBannerElement.h"
#include "promotion/banners/VerticalBannerWebViewElement.h"

namespace Services {

/// A panel with the signs of all towns of its group, one below the other. It grows to its size first; then the tiles
/// appear. On top there is one that leads to a book about the towns. The others lead to their towns, after a grown-up
/// has agreed.
class VerticalBanner : public BaseBanner {
public:
    /// The panel. It stands below the banner's own object, since it is switched off meanwhile. Tiles hang on its upper
    /// edge.
    Ref<RectTransform> _parent;
    // Templates.
    Ref<VerticalBannerElement> _elementPrefab;
    Ref<VerticalBannerWebViewElement> _webViewElementPrefab;
    /// The group's property with the picture of the tile on top.
    std::string _webViewTextureKey = "web_icon";
    float TopSpace = 30, Spacing = 20, BottomSpace = 30;

    /// Somebody wants to see the book.
    Event<> ClickedOnWebViewElement;
    /// A tile was tapped; nobody has agreed yet.
    ClickedGameDelegate ClickedGame;

    void OnStart() override;

protected:
    bool ShouldShow(const GamesGroup& group) override;
    bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) override;
    Task<> PrepareAsync(GroupPointer group, CancellationToken token) override;
    void UseShownGames() override;
    void Activate() override;
    void Deactivate() override;

private:
    void ShowTopTile();
    VerticalBannerElement& GetElementInstance();
    Routine AnimateSizeDelta(float desiredHeight);
    void HandleClick(VerticalBannerElement* tile, const Customizer& place);
    void HandleImpression(VerticalBannerElement* tile, const Customizer& place);
    void ClickedWebView() { ClickedOnWebViewElement(); }

    PicturePointer _webViewTexture;
    Ref<VerticalBannerWebViewElement> _webViewElementInstance;
    std::vector<Ref<VerticalBannerElement>> _usedElements;
    std::deque<Ref<VerticalBannerElement>> _unusedElements;  // hidden, ready for the next time
    RoutineHandle _animateCoroutine;
};

}  // namespace Services
