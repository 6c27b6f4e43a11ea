#include "promotion/screens/PromotionScreenGameElement.h"

#include "app/ui/UIExtensions.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "framework/core/Debug.h"
#include "online/files/FileClientExtensions.h"
#include "online/texts/Translator.h"

namespace Services {
namespace {

constexpr float kSecondsBetweenLooks = 0.5f;
constexpr int kLongestSideOfIcon = 512;  // on the largest screens

Customizer PlaceInGrid(const GameInfo& game) {
    Customizer place{"gridelement"};
    AddCustomization(place, game, "game_icon");
    return place;
}

std::string GetWords(const GameInfo& game, const std::string& key, const std::string& otherwise) {
    const auto* words = TryGetProperty<StringDynamicProperty>(game, key);
    return words ? ShortenText(words->Value) : otherwise;
}

}  // namespace

void PromotionScreenGameElement::OnStart() {
    if (_button) _button->OnClick.Add(this, &PromotionScreenGameElement::Click);
}

void PromotionScreenGameElement::Click() {
    if (_gameData.Info) Clicked(this, PlaceInGrid(*_gameData.Info));
}

void PromotionScreenGameElement::Initialize(std::shared_ptr<Framework::UI::TimeSlicer> slicer,
                                            GameInfoReference gameReference, CrossPromoServices services) {
    _loadSource.Cancel();
    _loadSource = {};
    _gameData = {};
    _picture = nullptr;
    ShowPicture(_rawImage.Get(), _picture);
    ShowMarks(nullptr);
    SetIsWorking(true);
    Load(this, std::move(slicer), std::move(gameReference), std::move(services), _loadSource.GetToken());
}

Task<> PromotionScreenGameElement::Load(Ref<PromotionScreenGameElement> self,
                                        std::shared_ptr<Framework::UI::TimeSlicer> slicer,
                                        GameInfoReference gameReference, CrossPromoServices services,
                                        CancellationToken token) {
    co_await slicer->WaitDrifting(token);
    IFileClient* client = services.GetFileClient();
    if (!client) co_return;  // the game starts anew, and takes the book along
    std::shared_ptr<const GameInfo> game;
    std::string reason;
    try {
        game = co_await LoadObjectFromJsonAsync<GameInfo>(*client, gameReference.GameInfoKey, token);
    } catch (const TaskCancelled&) {
        throw;
    } catch (const std::exception& error) {
        reason = std::string(": ") + error.what();
    }
    if (!self || token.IsCancelled()) co_return;
    if (!game) {
        Debug::LogError("Could not get game info! " + gameReference.GameInfoKey + reason, self.Get());
        if (self->_noInternetGameObject) self->_noInternetGameObject->SetActive(true);
        self->SetIsWorking(false);
        co_return;
    }
    if (game->BundleIdentifier == Device::Get().GetPackage().identifier) {
        self->MakeWay();
        co_return;
    }
    self->_gameData = {gameReference, game};
    self->UpdateTitle(*game);
    const std::optional<AbTexture> icon = TryGetIcon(*game);
    PicturePointer picture;
    if (icon) picture = co_await services.LoadPicture(icon->assetKey, token, kLongestSideOfIcon);
    if (!self || token.IsCancelled()) co_return;
    self->_picture = picture;
    ShowPicture(self->_rawImage.Get(), picture);
    self->ShowMarks(game.get());
    self->SetIsWorking(false);
    self->StartRoutine(self->SendImpressionWhenVisible());
}

void PromotionScreenGameElement::ShowMarks(const GameInfo* game) {
    if (_isFreeGameObject) _isFreeGameObject->SetActive(game && IsSwitchedOn(*game, _isFreePropertyKey));
    if (_isInstalledGameObject) _isInstalledGameObject->SetActive(game && IsAppInstalled(*game));
    if (_noInternetGameObject) _noInternetGameObject->SetActive(false);
}

void PromotionScreenGameElement::UpdateTitle(const GameInfo& game) {
    if (_titleText) _titleText->text = GetWords(game, _gameNamePropertyKey, "MISSING_TITLE_KEY");
    if (_descriptionText)
        _descriptionText->text = GetWords(game, _gameDescriptionPropertyKey, "MISSING_DESCRIPTION_KEY");
}

void PromotionScreenGameElement::MakeWay() {
    auto* own = Cast<RectTransform>(&GetTransform());
    if (const Transform* grid = GetTransform().GetParent(); grid && own)
        if (auto* last = Cast<RectTransform>(grid->GetChildren().back()))
            last->SetAnchoredPosition(own->GetAnchoredPosition());
    Debug::LogError(
        "You have this game " + Device::Get().GetPackage().identifier + " in promotion screen, please remove it!",
        this);
    Destroy(&GetGameObject());
}

Routine PromotionScreenGameElement::SendImpressionWhenVisible() {
    const Canvas* canvas = Canvas::FindAbove(*this);
    const auto* own = Cast<RectTransform>(&GetTransform());
    if (!canvas || !own) co_return;
    while (!Framework::UI::WorldSpaceOverlaps(canvas->GetRectTransform(), *own)) co_await Seconds{kSecondsBetweenLooks};
    Impression(this, PlaceInGrid(*_gameData.Info));
}

}  // namespace Services
