#include "promotion/screens/PromotionScreenHeader.h"

#include "promotion/GroupLoader.h"
#include "promotion/screens/PromotionScreen.h"

namespace Services {
namespace {

constexpr float kSecondsUntilWordsAreHidden = 0.27f;

Customizer PlaceInHeader(const GameInfo& game) {
    Customizer place{"header"};
    AddCustomization(place, game, "game_icon", false);
    AddCustomization(place, game, "game_banner");
    return place;
}

}  // namespace

void PromotionScreenHeader::AnimationEntry::SetIsVisible(bool isVisible) const {
    if (Animator) Animator->SetBool(_isVisibleAnimatorKey, isVisible);
}
void PromotionScreenHeader::AnimationEntry::Show(PicturePointer newBanner, PicturePointer newIcon) {
    banner = std::move(newBanner);
    icon = std::move(newIcon);
    ShowPicture(BannerImage.Get(), banner);
    ShowPicture(IconImage.Get(), icon);
}

void PromotionScreenHeader::OnStart() {
    if (_button) _button->OnClick.Add(this, &PromotionScreenHeader::Click);
}
void PromotionScreenHeader::OnDisable() {
    CancelIteration();
    for (AnimationEntry& entry : _entries) entry.Show(nullptr, nullptr);
}

void PromotionScreenHeader::Click() {
    if (const ResolvedGameInfo* game = GetActiveGame()) Clicked(this, PlaceInHeader(*game->Info));
}
const ResolvedGameInfo* PromotionScreenHeader::GetActiveGame() const {
    return _activeGameIndex ? &_gameInfos.at(*_activeGameIndex) : nullptr;
}

// Which towns --------------------------------------------------------------------------------------------------------

void PromotionScreenHeader::Initialize(PromotionScreen& screen, GroupPointer group) {
    _screen = &screen;
    _group = std::move(group);
    for (AnimationEntry& entry : _entries) entry.Show(nullptr, nullptr);
    SetIsWorking(true);
    LoadGames(this, screen);
}

Task<> PromotionScreenHeader::LoadGames(Ref<PromotionScreenHeader> self, CrossPromoServices services) {
    std::vector<ResolvedGameInfo> games;
    if (IFileClient* client = services.GetFileClient()) games = co_await LoadInfosAsync(self->_group->Items, *client);
    if (!self) co_return;
    std::erase_if(games, [](const ResolvedGameInfo& game) {
        return !TryGetIcon(*game.Info) || !TryGetGameBanner(*game.Info) || IsAppInstalled(*game.Info);
    });
    CheckRandomize(*self->_group, games, self->_randomizeItemsPropertyKey);
    CheckOrder(*self->_group, games, self->_orderNewGames,
               [&](const ResolvedGameInfo& game) { return IsNewGame(game, self->_newGamePropertyKey); });
    self->_gameInfos = std::move(games);
    if (self->_gameInfos.empty())
        self->MakeWay();
    else if (self->IsActiveAndEnabled())
        self->IterateGame();
}

void PromotionScreenHeader::MakeWay() {
    SetIsWorking(false);
    GetGameObject().SetActive(false);
    if (!_screen) return;
    GetTransform().SetParent(&_screen->GetTransform());
    _screen->UpdateLayout();
}

// One after another --------------------------------------------------------------------------------------------------

void PromotionScreenHeader::CancelIteration() {
    _tokenSource.Cancel();
    CancelCalls(&PromotionScreenHeader::IterateGame);
}

void PromotionScreenHeader::IterateGame() {
    CancelIteration();
    if (_gameInfos.empty() || !_screen) return;
    _tokenSource = {};
    const size_t next = _activeGameIndex ? (*_activeGameIndex + 1) % _gameInfos.size() : 0;
    ShowGame(this, next, *_screen, _tokenSource.GetToken());
}

Task<> PromotionScreenHeader::ShowGame(Ref<PromotionScreenHeader> self, size_t index, CrossPromoServices services,
                                       CancellationToken token) {
    const std::shared_ptr<const GameInfo> game = self->_gameInfos[index].Info;
    const Task<PicturePointer> icon = services.LoadPicture(TryGetIcon(*game)->assetKey, token);
    const Task<PicturePointer> banner = services.LoadPicture(TryGetGameBanner(*game)->assetKey, token);
    co_await icon;
    co_await banner;
    if (!self || token.IsCancelled()) co_return;

    // The words change with the pictures: a tap leads to what both tell of.
    self->_activeGameIndex = index;
    self->ProgressEntry(banner.GetResult(), icon.GetResult());
    self->UpdateBadge(*game);
    self->StartRoutine(self->WaitForInvisibleText(game));
    self->SetIsWorking(false);
    auto& seen = self->_impressions;
    if (std::find(seen.begin(), seen.end(), game) == seen.end()) {
        seen.push_back(game);
        self->Impression(self.Get(), PlaceInHeader(*game));
    }
    self->CallLater(&PromotionScreenHeader::IterateGame, self->_changeDisplayedGameDelay);
}

void PromotionScreenHeader::ProgressEntry(PicturePointer banner, PicturePointer icon) {
    if (_entries.empty()) return;
    _entries[_activeAnimationEntry].SetIsVisible(false);
    _activeAnimationEntry = (_activeAnimationEntry + 1) % _entries.size();
    _entries[_activeAnimationEntry].Show(std::move(banner), std::move(icon));
    _entries[_activeAnimationEntry].SetIsVisible(true);
}

void PromotionScreenHeader::UpdateBadge(const GameInfo& game) {
    if (!_isFreeGameObject) return;
    const auto* isFree = TryGetProperty<BooleanDynamicProperty>(game, _isFreePropertyKey);
    _isFreeGameObject->SetActive(isFree != nullptr);
    if (isFree && _isFreeGameObjectAnimator) _isFreeGameObjectAnimator->SetBool("IsVisible", isFree->Value);
}

Routine PromotionScreenHeader::WaitForInvisibleText(std::shared_ptr<const GameInfo> game) {
    if (_gameInfoAnimator) _gameInfoAnimator->SetTrigger("Execute");
    co_await Seconds{kSecondsUntilWordsAreHidden};
    UpdateGameInfoText(*game);
}

void PromotionScreenHeader::UpdateGameInfoText(const GameInfo& game) {
    const auto* title = TryGetProperty<StringDynamicProperty>(game, _titlePropertyKey);
    if (_titleText) _titleText->text = title ? ShortenText(title->Value) : "MISSING_TITLE_KEY";
    const auto* description = TryGetProperty<StringDynamicProperty>(game, _descriptionPropertyKey);
    if (_translatedDescriptionText && description) _translatedDescriptionText->UpdateKey(description->Value);
}

}  // namespace Services
