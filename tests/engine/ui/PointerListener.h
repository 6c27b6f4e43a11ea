#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

namespace Tests {

/// Writes down what fingers do to it: "down", "up inside".
class PointerListener : public Behaviour,
                        public IPointerDownHandler,
                        public IPointerUpHandler,
                        public IPointerClickHandler {
public:
    void OnPointerDown(const PointerEvent& event) override { Write("down", event); }
    void OnPointerUp(const PointerEvent& event) override { Write(event.position.x < 0 ? "up far away" : "up", event); }
    void OnPointerClick(const PointerEvent& event) override { Write("click", event); }

    std::string Take() { return std::exchange(_heard, {}); }

protected:
    void Write(const char* what, const PointerEvent& event) {
        _heard += (_heard.empty() ? "" : ", ") + std::string(what) + " " + std::to_string(event.fingerId);
    }

private:
    std::string _heard;
};

/// The same for drags alone.
class DragListener : public PointerListener, public IDragHandler {
public:
    void OnBeginDrag(const PointerEvent& event) override { Write("begin", event); }
    void OnDrag(const PointerEvent& event) override { Write("drag", event); }
    void OnEndDrag(const PointerEvent& event) override { Write("end", event); }
};

}  // namespace Tests
