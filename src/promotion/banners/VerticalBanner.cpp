#include "promotion/banners/VerticalBanner.h"

#include "engine/core/Copy.h"
#include "engine/core/Time.h"
#include "framework/core/Debug.h"

namespace Services {
namespace {

// The panel's height a second, and how far it grows beyond that, in parts of it.
constexpr float kGrowth = 4, kReturn = 0.5f, kOvershoot = 1.f / 15;
constexpr float kSecondsBetweenSigns = 0.15f;

Customizer PlaceOnPanel(const Customizer& place) { return {"verticalbanner", {}, std::make_shared<Customizer>(place)}; }

}  // namespace

void VerticalBanner::OnStart() {
    _parent->GetGameObject().SetActive(false);
    BaseBanner::OnStart();
}

// What there is to show ----------------------------------------------------------------------------------------------

bool VerticalBanner::ShouldShow(const GamesGroup& group) {
    if (TryGetProperty<TextureAssetDynamicProperty>(group, _webViewTextureKey)) return true;
    Debug::LogError("You should define " + _webViewTextureKey + " on your side banner!", this);
    return false;
}

bool VerticalBanner::ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) {
    if (TryGetIcon(info)) return BaseBanner::ShouldShowGame(reference, info);
    Debug::LogWarning("Game " + info.PublicName + " have no GameIconKey");
    return false;
}

Task<> VerticalBanner::PrepareAsync(GroupPointer group, CancellationToken token) {
    const Ref<VerticalBanner> self(this);
    const CrossPromoServices services = *this;
    std::vector<std::string> icons;
    for (const ResolvedGameInfo& game : GetShownGames()) icons.push_back(TryGetIcon(*game.Info)->assetKey);
    const std::string top = TryGetProperty<TextureAssetDynamicProperty>(*group, _webViewTextureKey)->Value;
    const PicturePointer picture = co_await services.LoadPicture(top, token);
    if (self && picture) self->_webViewTexture = picture;
    for (const std::string& icon : icons) co_await services.PreparePicture(icon, token);
}

void VerticalBanner::UseShownGames() {
    if (IsLoaded() && CanShow()) Deactivate();
    SetLoaded();
    if (CanShow()) Activate();
}

// The panel ----------------------------------------------------------------------------------------------------------

void VerticalBanner::Activate() {
    Deactivate();  // it may be shown already, behind an object that was switched off
    SendDisplayEvent(!GetShownGames().empty());
    _parent->GetGameObject().SetActive(true);
    ShowTopTile();
    float height = TopSpace + _webViewElementInstance->GetRectTransform().GetHeight();
    for (const ResolvedGameInfo& game : GetShownGames()) {
        height += Spacing;
        VerticalBannerElement& tile = GetElementInstance();
        tile.Setup(game, *this);
        tile.GetRectTransform().SetAnchoredPosition({0, -height});
        height += tile.GetRectTransform().GetHeight();
        _usedElements.emplace_back(&tile);
    }
    _animateCoroutine = StartRoutine(AnimateSizeDelta(height + BottomSpace));
}

void VerticalBanner::Deactivate() {
    _parent->GetGameObject().SetActive(false);
    StopRoutine(_animateCoroutine);
    for (const Ref<VerticalBannerElement>& tile : Live(_usedElements)) {
        tile->UnSetup();
        tile->GetGameObject().SetActive(false);
        _unusedElements.push_back(tile);
    }
    _usedElements.clear();
}

void VerticalBanner::ShowTopTile() {
    if (!_webViewElementInstance) {
        _webViewElementInstance = &Copy(*_webViewElementPrefab, *_parent);
        _webViewElementInstance->Clicked.Add(this, &VerticalBanner::ClickedWebView);
    }
    _webViewElementInstance->SetTexture(_webViewTexture);
    _webViewElementInstance->GetRectTransform().SetAnchoredPosition({0, -TopSpace});
    _webViewElementInstance->SetVisible(false);
}

VerticalBannerElement& VerticalBanner::GetElementInstance() {
    if (!_unusedElements.empty()) {
        VerticalBannerElement& tile = *_unusedElements.front();
        _unusedElements.pop_front();
        tile.GetGameObject().SetActive(true);
        return tile;
    }
    VerticalBannerElement& tile = Copy(*_elementPrefab, *_parent);
    tile.Clicked.Add(this, &VerticalBanner::HandleClick);
    tile.Impression.Add(this, &VerticalBanner::HandleImpression);
    return tile;
}

Routine VerticalBanner::AnimateSizeDelta(float desiredHeight) {
    const float peak = desiredHeight * (1 + kOvershoot);
    float height = 0;
    _parent->SetHeight(height);
    while (height < peak) {
        height = std::min(height + desiredHeight * kGrowth * Time::Delta(), peak);
        _parent->SetHeight(height);
        co_await NextFrame{};
    }
    while (height > desiredHeight) {
        height = std::max(height - desiredHeight * kReturn * Time::Delta(), desiredHeight);
        _parent->SetHeight(height);
        co_await NextFrame{};
    }
    _webViewElementInstance->SetVisible(true);
    for (const Ref<VerticalBannerElement>& tile : std::vector(_usedElements)) {
        tile->SetVisible(true);
        co_await Seconds{kSecondsBetweenSigns};
    }
}

// Taps ---------------------------------------------------------------------------------------------------------------

void VerticalBanner::HandleClick(VerticalBannerElement* tile, const Customizer& place) {
    const ResolvedGameInfo game = tile->GetResolvedGameInfo();
    ClickedGame(GetGroup(), game, PlaceOnPanel(place));
    VisitGame(GetGroup(), game, PlaceOnPanel(place));
}

void VerticalBanner::HandleImpression(VerticalBannerElement* tile, const Customizer& place) {
    DispatchImpressionGameEvent(*tile->GetResolvedGameInfo().Info, PlaceOnPanel(place));
}

}  // namespace Services
