#include "promotion/screens/CarouselScreen.h"

#include "engine/core/Copy.h"
#include "engine/core/Time.h"
#include "engine/ui/LayoutController.h"
#include "engine/ui/RectTransformExtension.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {
namespace {

constexpr float kLeastSnapFactor = 0.5f;
constexpr float kShortestMove = 0.5f;

/// As high as the parent, and in its middle.
void StandInMiddle(RectTransform& rect, float x, float width) {
    rect.SetPivot({0.5f, 0.5f});
    RectLayout::SetAnchors(rect, RectLayout::Anchors::StretchCenter);
    rect.SetSizeDelta({width, 0});
    rect.SetAnchoredPosition({x, 0});
}

}  // namespace

void CarouselScreen::OnStart() {
    if (_closeButton) _closeButton->OnClick.Add(this, &CarouselScreen::Close);
    if (_previous) _previous->OnClick.Add(this, &CarouselScreen::PreviousClicked);
    if (_next) _next->OnClick.Add(this, &CarouselScreen::NextClicked);
}

void CarouselScreen::Setup(GroupPointer group, std::vector<ResolvedGameInfo> games,
                           const std::shared_ptr<const GameInfo>& target) {
    _group = std::move(group);
    _games = std::move(games);
    const auto found =
        std::find_if(_games.begin(), _games.end(), [&](const auto& game) { return game.Info == target; });
    _activeIndex = found == _games.end() ? 0 : found - _games.begin();
    _forcedIndex = _activeIndex;
}

void CarouselScreen::Show() {
    // Widgets on the part of the screen that no notch covers get their size with the first drawing: too late for pages.
    for (LayoutController* layout : GetGameObject().GetComponentsInChildren<LayoutController>()) layout->Arrange();
    _containerWidth = _scrollRect->GetRectTransform().GetWidth();
    StandInMiddle(*_scrollRect->content, 0, _containerWidth * static_cast<float>(_games.size()));
    for (size_t i = 0; i < _games.size(); ++i) {
        CreatePage(i);
        if (_games.size() > 1) CreateTab();
    }
    if (_games.empty()) return;
    MoveContent(GetContentPosition(_activeIndex));
    UpdateActiveIndex(_activeIndex);
}

void CarouselScreen::CreatePage(size_t index) {
    CarouselScreenElement& page = Copy(*_elementPrefab, *_scrollRect->content);
    StandInMiddle(*RectLayout::RT(&page), -GetContentPosition(index), _containerWidth);
    page.DownloadClicked.Add(this, &CarouselScreen::DownloadClicked);
    page.Setup(*this, _games[index]);
    _elements.emplace_back(&page);
}

void CarouselScreen::CreateTab() {
    CarouselTabItem& tab = Copy(*_tabPrefab, *_tabsParentTransform);
    tab.Clicked.Add(this, &CarouselScreen::ClickedTab);
    _tabInstances.emplace_back(&tab);
}

// Leafing ------------------------------------------------------------------------------------------------------------

float CarouselScreen::GetContentPosition(size_t index) const {
    return _containerWidth * (static_cast<float>(_games.size() - 1) / 2 - static_cast<float>(index));
}

void CarouselScreen::MoveContent(float x) {
    _scrollRect->content->SetAnchoredPosition({x, _scrollRect->content->GetAnchoredPosition().y});
}

size_t CarouselScreen::GetClosestIndex() const {
    const float x = _scrollRect->content->GetAnchoredPosition().x;
    size_t closest = 0;
    for (size_t i = 1; i < _games.size(); ++i)
        if (std::abs(GetContentPosition(i) - x) < std::abs(GetContentPosition(closest) - x)) closest = i;
    return closest;
}

void CarouselScreen::OnUpdate() {
    if (_games.empty()) return;
    if (_scrollRect->IsDragging()) {
        _forcedIndex.reset();
        return;
    }
    const size_t closest = GetClosestIndex();
    if (closest != _activeIndex) UpdateActiveIndex(closest);

    const float x = _scrollRect->content->GetAnchoredPosition().x;
    const float way = GetContentPosition(_forcedIndex.value_or(closest)) - x;
    // A page that nobody asked for begins slowly.
    const float factor =
        _forcedIndex ? 1 : std::clamp(1 - std::abs(way) / (_containerWidth / 2), kLeastSnapFactor, 1.f);
    const float most = _snapSpeed * factor * factor * Time::Delta();
    const float move = std::clamp(way, -most, most);
    if (std::abs(move) < kShortestMove) _forcedIndex.reset();
    MoveContent(x + move);
}

void CarouselScreen::UpdateActiveIndex(size_t index) {
    _activeIndex = index;
    const bool isAlone = _games.size() == 1;
    if (_previous) _previous->GetGameObject().SetActive(!isAlone);
    if (_next) _next->GetGameObject().SetActive(!isAlone);
    if (isAlone) return;
    for (size_t i = 0; i < _tabInstances.size(); ++i) _tabInstances[i]->SetMarked(i == index);
    if (_previous) _previous->interactable = index > 0;
    if (_next) _next->interactable = index + 1 < _games.size();
    const std::shared_ptr<const GameInfo>& game = _games[index].Info;
    if (!Events || std::find(_impressions.begin(), _impressions.end(), game) != _impressions.end()) return;
    _impressions.push_back(game);
    Events->ListenImpression(*game, _elements[index]->GetCusomizer());
}

// Taps ---------------------------------------------------------------------------------------------------------------

void CarouselScreen::NextClicked() {
    const size_t current = _forcedIndex.value_or(GetClosestIndex());
    if (current + 1 < _games.size()) _forcedIndex = current + 1;
}
void CarouselScreen::PreviousClicked() {
    const size_t current = _forcedIndex.value_or(GetClosestIndex());
    if (current > 0) _forcedIndex = current - 1;
}
void CarouselScreen::ClickedTab(CarouselTabItem* tab) {
    const auto found = std::find(_tabInstances.begin(), _tabInstances.end(), tab);
    if (found != _tabInstances.end()) _forcedIndex = found - _tabInstances.begin();
}

void CarouselScreen::DownloadClicked(CarouselScreenElement* page, const Customizer& place) {
    VisitGame(_group, page->GetTargetGame(), place);
}

}  // namespace Services
