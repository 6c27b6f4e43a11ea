#include "promotion/screens/PromotionScreenGroupElement.h"

#include "engine/core/Copy.h"
#include "engine/device/Device.h"
#include "engine/ui/GridLayout.h"
#include "online/texts/Translator.h"

namespace Services {
namespace {

constexpr int kMillisecondsBetweenTiles = 100;

struct TileGrid {
    int columns;
    float cell, space;
    int bottom;
};
constexpr TileGrid kLargeTiles{4, 230, 60, 40}, kSmallTiles{5, 185, 50, 25};
constexpr int kSpaceAboveTiles = 40;

}  // namespace

void PromotionScreenGroupElement::Initialize(GroupPointer group, const CrossPromoServices& services) {
    _group = std::move(group);
    _slicer = std::make_shared<Framework::UI::TimeSlicer>(kMillisecondsBetweenTiles);
    UpdateTitle(this);
    std::vector<GameInfoReference> items = _group->Items;
    CheckRandomize(*_group, items, _randomizeItemsPropertyKey);
    for (const GameInfoReference& item : items) CreateInstance(item, services);
    AdjustGrid();
}

void PromotionScreenGroupElement::CreateInstance(const GameInfoReference& item, const CrossPromoServices& services) {
    PromotionScreenGameElement& tile = Copy(*_viewGameElement, *_itemsParent);
    tile.Clicked.Add(this, &PromotionScreenGroupElement::HandleClick);
    tile.Impression.Add(this, &PromotionScreenGroupElement::HandleImpression);
    tile.Initialize(_slicer, item, services);
}

void PromotionScreenGroupElement::AdjustGrid() {
    auto* grid = _itemsParent->GetComponentInChildren<GridLayout>(Include::Inactive);
    if (!grid) return;
    const TileGrid& tiles = IsSwitchedOn(*_group, _iconSizeProperty) ? kLargeTiles : kSmallTiles;
    grid->columnCount = tiles.columns;
    grid->cellSize = {tiles.cell, tiles.cell};
    grid->spacing = {tiles.space, tiles.space};
    grid->padding.top = kSpaceAboveTiles;
    grid->padding.bottom = tiles.bottom;
}

Task<> PromotionScreenGroupElement::UpdateTitle(Ref<PromotionScreenGroupElement> self) {
    if (!self->_titleText) co_return;
    const auto* key = TryGetProperty<StringDynamicProperty>(*self->_group, self->_titleTranslationProperty);
    self->_titleText->text = key ? "" : "MISSING_TRANSLATION_KEY";
    Translator* translator = Translator::GetInstance();
    if (!key || !translator) co_return;
    const std::string title = co_await translator->GetTranslationAsync(Device::Get().GetLanguage(), key->Value);
    if (self && self->_titleText) self->_titleText->text = title;
}

}  // namespace Services
