#include "gadgets/common/Karrow21PhoneSortingOrderChanger.h"

#include "engine/graphics/LineRenderer.h"

namespace Framework::Custom {

void Karrow21PhoneSortingOrderChanger::OnStart() {
    for (LineRenderer* line : GetGameObject().GetComponentsInChildren<LineRenderer>())
        line->SetSortingOrder(sortingOrder);
}

}  // namespace Framework::Custom
