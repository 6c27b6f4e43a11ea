#pragma once

#include "app/ui/TimeSlicer.h"
#include "engine/ui/Text.h"
#include "promotion/screens/PromotionScreenGameElement.h"

namespace Services {

/// The towns of one group, as tiles below its name.
class PromotionScreenGroupElement : public Behaviour {
public:
    /// Holds the tiles, in a grid.
    Ref<RectTransform> _itemsParent;
    Ref<Text> _titleText;
    /// The template of a tile.
    Ref<PromotionScreenGameElement> _viewGameElement;
    // In the group's settings: whether it is shuffled, the key of its name, and whether its tiles are large.
    std::string _randomizeItemsPropertyKey = "randomize_order", _titleTranslationProperty = "translationKey";
    std::string _iconSizeProperty = "isLarge";

    /// With the tile, and where it was shown.
    Event<PromotionScreenGroupElement*, PromotionScreenGameElement*, const Customizer&> Clicked, Impression;

    void Initialize(GroupPointer group, const CrossPromoServices& services);
    const GroupPointer& GetGroup() const { return _group; }

private:
    static Task<> UpdateTitle(Ref<PromotionScreenGroupElement> self);
    void CreateInstance(const GameInfoReference& item, const CrossPromoServices& services);
    void AdjustGrid();
    void HandleClick(PromotionScreenGameElement* tile, const Customizer& place) { Clicked(this, tile, place); }
    void HandleImpression(PromotionScreenGameElement* tile, const Customizer& place) { Impression(this, tile, place); }

    GroupPointer _group;
    std::shared_ptr<Framework::UI::TimeSlicer> _slicer;  // so that not all tiles load in one frame
};

}  // namespace Services
