#pragma once

#include "engine/ui/Button.h"
#include "promotion/screens/PromotionScreenGroupElement.h"
#include "promotion/screens/PromotionScreenHeader.h"
#include "promotion/screens/PromotionScreenSystem.h"

namespace Services {

/// A book about all neighbour towns: those of one group in turn on a large picture, the others as tiles below the names
/// of their groups. A tap leads to the town, after a grown-up has agreed.
class PromotionScreen : public Behaviour, public ICrossPromoScreen {
public:
    /// The group with the large picture.
    std::string _headerGroupKey = "PromotionScreenHeader";
    /// The switch of groups that are in the book.
    std::string _showPropertyKey = "show_in_promotion_screen";
    /// Templates.
    Ref<PromotionScreenGroupElement> _groupElementPrefab;
    Ref<PromotionScreenHeader> _groupElementHeader;
    /// Holds both. Its layout groups only run when something has changed.
    Ref<RectTransform> _groupsParent;
    Ref<Button> _closeButton;

    void Show() override;
    void Close() { Destroy(&GetGameObject()); }
    void UpdateLayout();

    void OnStart() override;

private:
    void CreateHeaderGroup(const GroupPointer& group);
    void CreateGroup(const GroupPointer& group);

    void ClickedHeader(PromotionScreenHeader* header, const Customizer& place);
    void ImpressionHeader(PromotionScreenHeader* header, const Customizer& place);
    void HandleClickedOnGame(PromotionScreenGroupElement* group, PromotionScreenGameElement* tile,
                             const Customizer& place);
    void HandleGameImpression(PromotionScreenGroupElement* group, PromotionScreenGameElement* tile,
                              const Customizer& place);

    bool _isShowing = false;
};

}  // namespace Services
