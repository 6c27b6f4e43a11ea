#include "promotion/screens/PromotionScreen.h"

#include "app/ui/UIUtils.h"
#include "engine/core/Copy.h"
#include "framework/core/Debug.h"
#include "promotion/CrossPromoCoreBehaviour.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {
namespace {

Customizer PlaceOnScreen(const Customizer& place) {
    return {"promotionscreen", {}, std::make_shared<Customizer>(place)};
}

}  // namespace

void PromotionScreen::OnStart() {
    if (_closeButton) _closeButton->OnClick.Add(this, &PromotionScreen::Close);
}

void PromotionScreen::Show() {
    const ConfigurationPointer configuration = CrossPromoCore->GetConfiguration();
    _isShowing = true;
    size_t length = 0;
    if (configuration)
        for (const GamesGroup& group : configuration->Groups) {
            if (group.FindBoolean(_showPropertyKey) != true) continue;
            if (length > GamesGroup::kMostItems) {
                Debug::LogWarning("The book of towns is cut short before the group " + group.GroupKey);
                break;
            }
            length += 1 + group.Items.size();
            const GroupPointer pointer(configuration, &group);
            group.GroupKey == _headerGroupKey ? CreateHeaderGroup(pointer) : CreateGroup(pointer);
        }
    _isShowing = false;
    UpdateLayout();
}

void PromotionScreen::UpdateLayout() {
    if (!_isShowing) Framework::UI::UIUtils::UpdateNestedLayoutOnce(*_groupsParent, false, true);
}

void PromotionScreen::CreateHeaderGroup(const GroupPointer& group) {
    PromotionScreenHeader& header = Copy(*_groupElementHeader, *_groupsParent);
    header.Clicked.Add(this, &PromotionScreen::ClickedHeader);
    header.Impression.Add(this, &PromotionScreen::ImpressionHeader);
    header.Initialize(*this, group);
}

void PromotionScreen::CreateGroup(const GroupPointer& group) {
    PromotionScreenGroupElement& element = Copy(*_groupElementPrefab, *_groupsParent);
    element.Clicked.Add(this, &PromotionScreen::HandleClickedOnGame);
    element.Impression.Add(this, &PromotionScreen::HandleGameImpression);
    element.Initialize(group, *this);
}

// What is tapped and seen --------------------------------------------------------------------------------------------

void PromotionScreen::ClickedHeader(PromotionScreenHeader* header, const Customizer& place) {
    if (const ResolvedGameInfo* game = header->GetActiveGame())
        VisitGame(header->GetGroup(), *game, PlaceOnScreen(place));
}

void PromotionScreen::ImpressionHeader(PromotionScreenHeader* header, const Customizer& place) {
    const ResolvedGameInfo* game = header->GetActiveGame();
    if (game && Events) Events->ListenImpression(*game->Info, PlaceOnScreen(place));
}

void PromotionScreen::HandleClickedOnGame(PromotionScreenGroupElement* group, PromotionScreenGameElement* tile,
                                          const Customizer& place) {
    VisitGame(group->GetGroup(), tile->GetGameData(), PlaceOnScreen(place));
}

void PromotionScreen::HandleGameImpression(PromotionScreenGroupElement*, PromotionScreenGameElement* tile,
                                           const Customizer& place) {
    if (Events) Events->ListenImpression(*tile->GetGameData().Info, PlaceOnScreen(place));
}

}  // namespace Services
