#include "gifts/GiftPage.h"

namespace Framework::Custom {

void GiftPage::Show(const std::vector<Ref<GiftItem>>& items, int32_t current) {
    for (int32_t i = 0; i < static_cast<int32_t>(items.size()); ++i)
        if (items[i]) items[i]->SetActive(i <= current);
    GetGameObject().SetActive(true);
}

}  // namespace Framework::Custom
