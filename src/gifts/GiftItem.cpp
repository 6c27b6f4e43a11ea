#include "gifts/GiftItem.h"

namespace Framework::Custom {

void GiftItem::SetActive(bool active) const {
    for (Graphic* graphic : GetGameObject().GetComponentsInChildren<Graphic>(Include::Inactive))
        graphic->color = active ? Color::white : disabledColor;
}

}  // namespace Framework::Custom
