#pragma once

#include <vector>

#include "engine/text/TextAnchor.h"
#include "engine/ui/LayoutController.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

/// Room kept free inside the four edges.
struct RECORD RectOffset {
    int32_t left = 0, right = 0, top = 0, bottom = 0;
    bool operator==(const RectOffset&) const = default;
};

/// Base of groups that put the widgets right below them in order. Inactive ones take no room. Switched off, it leaves
/// all of them where they are.
class LayoutGroup : public LayoutController {
public:
    RectOffset padding;
    /// Where the widgets stand together when there is more room than they need.
    TextAnchor childAlignment = TextAnchor::UpperLeft;
    /// The group becomes as large as its widgets need, such as the content of a scroll view.
    bool fitsChildren = false;

    RectTransform& GetRectTransform() const;

    /// Puts the widgets in order now, those of groups further down first.
    void Arrange() override;
    bool IsArrangedFromAbove() const override;
    /// Arranges all groups at and below an object that are switched on.
    static void ArrangeBelow(GameObject& object);

protected:
    struct Item {
        RectTransform* rect;
        Vector2 size;
    };
    /// Puts the items into a space of this size, from its upper left corner. The answer is the size that they take.
    virtual Vector2 Place(std::vector<Item>& items, Vector2 space, std::vector<Vector2>& corners) = 0;

private:
    std::vector<Item> _items;
    std::vector<Vector2> _corners;
};

}  // namespace Engine
