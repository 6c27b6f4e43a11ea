#pragma once

#include "engine/ui/ScrollRect.h"
#include "promotion/screens/CarouselScreenElement.h"
#include "promotion/screens/CarouselTabItem.h"
#include "promotion/screens/PromotionScreenSystem.h"

namespace Services {

/// A book with a page for each town. A finger leafs through it, or goes from page to page by arrows and dots; a page
/// that is let go of halfway slides into its place.
class CarouselScreen : public Behaviour, public ICrossPromoScreen {
public:
    Ref<Button> _closeButton, _previous, _next;
    // Templates.
    Ref<CarouselScreenElement> _elementPrefab;
    Ref<CarouselTabItem> _tabPrefab;
    Ref<RectTransform> _tabsParentTransform;
    /// As wide as a page. Its content holds them, and it has no inertia: this is what moves it.
    Ref<ScrollRect> _scrollRect;
    /// Canvas units a second.
    float _snapSpeed = 1500;

    /// It opens at the page of the target.
    void Setup(GroupPointer group, std::vector<ResolvedGameInfo> games, const std::shared_ptr<const GameInfo>& target);
    void Show() override;
    void Close() { Destroy(&GetGameObject()); }

    void OnStart() override;
    void OnUpdate() override;

private:
    void CreatePage(size_t index);
    void CreateTab();
    void NextClicked();
    void PreviousClicked();
    void ClickedTab(CarouselTabItem* tab);
    void DownloadClicked(CarouselScreenElement* page, const Customizer& place);
    void UpdateActiveIndex(size_t index);
    size_t GetClosestIndex() const;
    /// Where the content stands with that page in the middle.
    float GetContentPosition(size_t index) const;
    void MoveContent(float x);

    GroupPointer _group;
    std::vector<ResolvedGameInfo> _games;
    std::vector<Ref<CarouselScreenElement>> _elements;
    std::vector<Ref<CarouselTabItem>> _tabInstances;
    std::vector<std::shared_ptr<const GameInfo>> _impressions;
    size_t _activeIndex = 0;
    std::optional<size_t> _forcedIndex;  // a page that it slides to
    float _containerWidth = 0;
};

}  // namespace Services
