#include "promotion/banners/HorizontalBanner.h"

#include "framework/core/Debug.h"

namespace Services {
namespace {

constexpr const char* kWidePictureKey = "horizontal_banner_icon";

}  // namespace

void HorizontalBanner::OnStart() {
    if (smallBannerButton) smallBannerButton->OnClick.Add(this, &HorizontalBanner::Clicked);
    ProgressEntry(nullptr);
    RotatingBanner::OnStart();
}

bool HorizontalBanner::ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) {
    if (TryGetHorizontalBanner(info)) return RotatingBanner::ShouldShowGame(reference, info);
    Debug::LogWarningCat("Option ", kWidePictureKey, " not defined on game ", info.PublicName, "!");
    return false;
}

void HorizontalBanner::UseShownGames() {
    SetActiveGameIndex(0);  // whatever was shown before: the first one comes last
    RotatingBanner::UseShownGames();
}

void HorizontalBanner::Deactivate() {
    RotatingBanner::Deactivate();
    ProgressEntry(nullptr);
}

std::string HorizontalBanner::GetPictureKey(const GameInfo& game) const {
    return TryGetHorizontalBanner(game)->assetKey;
}

Customizer HorizontalBanner::GetCusomizer(const GameInfo& game) const {
    Customizer place{"horizontalbanner"};
    AddCustomization(place, game, kWidePictureKey);
    return place;
}

void HorizontalBanner::ProgressEntry(const PicturePointer& picture) {
    _picture = picture;
    ShowPicture(rawImageBanner.Get(), _picture);
    if (backgroundImage) backgroundImage->GetGameObject().SetActive(_picture != nullptr);
}

void HorizontalBanner::Clicked() {
    const ResolvedGameInfo* active = GetActiveGame();
    if (!active) return;
    const ResolvedGameInfo game = *active;
    SendClickedEvent(game);
    VisitGame(GetGroup(), game, GetCusomizer(*game.Info));
}

}  // namespace Services
