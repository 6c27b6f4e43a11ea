#include "promotion/CornerBanner.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {
namespace {

constexpr float kResizeSpeed = 10;
constexpr float kSquaredSizeError = 0.1f;

}  // namespace

void CornerBanner::AnimationEntry::SetIsVisible(bool isVisible) const {
    if (Animator) Animator->SetBool(_isVisibleAnimatorKey, isVisible);
}
void CornerBanner::AnimationEntry::Show(PicturePointer newPicture) {
    picture = std::move(newPicture);
    ShowPicture(Image.Get(), picture);
}

void CornerBanner::OnStart() {
    if (_rectToScale) _defaultSize = _rectToScale->GetRect().Size();
    for (AnimationEntry& entry : _entries) entry.Show(nullptr);
    SetVisibleAnimated(false);
    if (_animator) _animator->GetGameObject().SetActive(false);
    if (_bufferOneButton) _bufferOneButton->OnClick.Add(this, &CornerBanner::Clicked);
    if (_bufferTwoButton) _bufferTwoButton->OnClick.Add(this, &CornerBanner::Clicked);
    RotatingBanner::OnStart();
}

void CornerBanner::OnDestroy() {
    RotatingBanner::OnDestroy();
    DisposeOldBannerData(true);
}

void CornerBanner::SetVisibleAnimated(bool isVisible) {
    if (_animator) _animator->SetBool(_isVisibleAnimatorKey, isVisible);
}

// Which picture ------------------------------------------------------------------------------------------------------

std::string CornerBanner::GetLanguageKey() const {
    return _abTextureProperty + "_" + Engine::ToText(Device::Get().GetLanguage());
}

std::string CornerBanner::GetPictureKey(const GameInfo& game) const {
    std::optional<AbTexture> picture = TryGetAbTexture(game, GetLanguageKey());
    if (!picture) picture = TryGetAbTexture(game, _abTextureProperty);
    return picture ? picture->assetKey : "";
}

bool CornerBanner::ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) {
    if (!GetPictureKey(info).empty()) return RotatingBanner::ShouldShowGame(reference, info);
    Debug::LogWarning("Game " + info.PublicName + " have no " + _abTextureProperty + " or " + GetLanguageKey());
    return false;
}

Task<> CornerBanner::PrepareAsync(GroupPointer, CancellationToken token) {
    const CrossPromoServices services = *this;
    std::vector<std::string> keys;
    for (const ResolvedGameInfo& game : GetShownGames()) keys.push_back(GetPictureKey(*game.Info));
    for (const std::string& key : keys) co_await services.PreparePicture(key, token);
}

Customizer CornerBanner::GetCusomizer(const GameInfo& game) const {
    Customizer customizer{GetAnalyticsKey()};
    AddCustomization(customizer, game, _abTextureProperty);
    return customizer;
}

// One after another --------------------------------------------------------------------------------------------------

void CornerBanner::Activate() {
    if (_animator && !GetShownGames().empty()) _animator->GetGameObject().SetActive(true);
    RotatingBanner::Activate();
}

void CornerBanner::Deactivate() {
    RotatingBanner::Deactivate();
    SetVisibleAnimated(false);
    if (_animator) _animator->GetGameObject().SetActive(false);
    DisposeOldBannerData(true);
}

void CornerBanner::ProgressEntry(const PicturePointer& picture) {
    DisposeOldBannerData(false);
    SetVisibleAnimated(picture != nullptr);  // no postcard without a picture
    if (!_entries.empty()) {
        _entries[_activeAnimationEntry].SetIsVisible(false);
        _activeAnimationEntry = (_activeAnimationEntry + 1) % _entries.size();
        _entries[_activeAnimationEntry].Show(picture);
        _entries[_activeAnimationEntry].SetIsVisible(true);
    }
    StopRoutine(_resizing);
    const Vector2 scale = picture ? Vector2(static_cast<float>(picture->GetWidth()) / _defaultRezolutionWidth,
                                            static_cast<float>(picture->GetHeight()) / _defaultRezolutionHeight)
                                  : Vector2(1, 1);
    _resizing = StartRoutine(ResizeTargetRectTransform(scale));
}

void CornerBanner::DisposeOldBannerData(bool destroyCurrent) {
    for (size_t i = 0; i < _entries.size(); ++i)
        if (destroyCurrent || i != _activeAnimationEntry) _entries[i].Show(nullptr);
}

Routine CornerBanner::ResizeTargetRectTransform(Vector2 targetScale) {
    const Vector2 wanted = _defaultSize * targetScale;
    const Vector2 target(std::min(wanted.x, _maxWidth), std::min(wanted.y, _maxHeight));
    while (_rectToScale) {
        const Vector2 size = _rectToScale->GetRect().Size(), way = target - size;
        if (way.x * way.x + way.y * way.y <= kSquaredSizeError) break;
        _rectToScale->SetSize(size + way * std::clamp(Time::Delta() * kResizeSpeed, 0.f, 1.f));
        co_await NextFrame{};
    }
}

// Taps ---------------------------------------------------------------------------------------------------------------

void CornerBanner::Clicked() {
    const ResolvedGameInfo* game = GetActiveGame();
    const bool isSeen = _activeAnimationEntry < _entries.size() && _entries[_activeAnimationEntry].picture;
    if (isSeen && game) HandleClicked(*game);
}

void CornerBanner::HandleClicked(const ResolvedGameInfo& game) { Visit(this, game); }

Task<> CornerBanner::Visit(Ref<CornerBanner> self, ResolvedGameInfo game) {
    if (self->Events) {
        const bool isAllowed = co_await self->VisitGame(self->GetGroup(), game, self->GetCusomizer(*game.Info));
        if (!isAllowed) co_return;
    } else {
        Debug::LogError("No events!", self.Get());
    }
    if (self) self->SendClickedEvent(game);
}

}  // namespace Services
