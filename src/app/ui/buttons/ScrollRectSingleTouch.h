#pragma once

#include "engine/ui/ScrollRect.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// A scroll view that only the first finger on the screen moves.
class ScrollRectSingleTouch : public ScrollRect {
public:
    void OnBeginDrag(const PointerEvent& event) override {
        if (event.fingerId == 0) ScrollRect::OnBeginDrag(event);
    }
    void OnDrag(const PointerEvent& event) override {
        if (event.fingerId == 0) ScrollRect::OnDrag(event);
    }
    void OnEndDrag(const PointerEvent& event) override {
        if (event.fingerId == 0) ScrollRect::OnEndDrag(event);
    }
};

}  // namespace Framework::UI
