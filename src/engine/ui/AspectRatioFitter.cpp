#include "engine/ui/AspectRatioFitter.h"

#include "engine/ui/RectTransform.h"

namespace Engine {

void AspectRatioFitter::Arrange() {
    auto* rect = Cast<RectTransform>(&GetTransform());
    if (!rect || aspectRatio <= 0) return;
    Vector2 size = rect->GetRect().Size();
    const RectTransform* parent = rect->GetParentRect();
    switch (fit) {
        case AspectFit::None:
            return;
        case AspectFit::HeightFollowsWidth:
            size.y = size.x / aspectRatio;
            break;
        case AspectFit::WidthFollowsHeight:
            size.x = size.y * aspectRatio;
            break;
        case AspectFit::InsideParent:
        case AspectFit::AroundParent: {
            if (!parent) return;
            const Vector2 outer = parent->GetRect().Size();
            const bool isWiderThanParent = aspectRatio * outer.y > outer.x;
            const bool followsWidth = isWiderThanParent == (fit == AspectFit::InsideParent);
            size = followsWidth ? Vector2(outer.x, outer.x / aspectRatio) : Vector2(outer.y * aspectRatio, outer.y);
            break;
        }
    }
    if (!(rect->GetRect().Size() == size)) rect->SetSize(size);
}

}  // namespace Engine
