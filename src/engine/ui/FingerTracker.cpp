#include "engine/ui/FingerTracker.h"

#include "engine/core/Guard.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UserInterface.h"

namespace Engine {
namespace {

/// A finger has to move this far before a press becomes a drag: small ones tremble.
constexpr float kDragInches = 0.06f;
/// Where a finger lifts that was taken away: inside of nothing.
constexpr Vector2 kFarAway(-1e6f, -1e6f);

template <class Handler>
Handler* AsHandler(Component* component) {
    return component->IsActiveAndEnabled() ? dynamic_cast<Handler*>(component) : nullptr;
}

/// The nearest object at or above that listens to such events.
template <class Handler>
GameObject* FindListener(GameObject* object) {
    for (Transform* t = object ? &object->GetTransform() : nullptr; t; t = t->GetParent())
        for (Component* component : t->GetGameObject().GetComponents())
            if (AsHandler<Handler>(component)) return &t->GetGameObject();
    return nullptr;
}

template <class Handler>
void Tell(const Ref<GameObject>& object, void (Handler::*operation)(const PointerEvent&), const PointerEvent& event) {
    if (!object) return;
    std::vector<Ref<Component>> components(object->GetComponents().begin(), object->GetComponents().end());
    for (const Ref<Component>& component : Live(components)) {
        if (Handler* handler = AsHandler<Handler>(component.Get()))
            Guarded(component.Get(), "A touch failed", [&] { (handler->*operation)(event); });
    }
}

}  // namespace

GameObject* FingerTracker::FindWidget(Vector2 position) {
    static std::vector<Graphic*> touched;
    UserInterface::Get().FindTouched(position, touched);
    return touched.empty() ? nullptr : &touched.front()->GetGameObject();
}

void FingerTracker::Follow(const std::vector<Touch>& touches) {
    for (const Touch& touch : touches) {
        if (touch.phase == TouchPhase::Began) {
            Press(touch);
            continue;
        }
        const auto finger = std::find_if(_fingers.begin(), _fingers.end(),
                                         [&](const Finger& f) { return f.event.fingerId == touch.fingerId; });
        if (finger == _fingers.end()) continue;
        if (touch.phase == TouchPhase::Moved) Move(*finger, touch.position);
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) {
            Finger lifted = *finger;
            _fingers.erase(finger);
            Lift(lifted, touch.position, touch.phase == TouchPhase::Cancelled);
        }
    }
}

void FingerTracker::Press(const Touch& touch) {
    GameObject* widget = FindWidget(touch.position);
    if (!widget) return;
    Finger finger{{touch.fingerId, touch.position, {}, touch.position}};
    finger.clickable = FindListener<IPointerClickHandler>(widget);
    finger.draggable = FindListener<IDragHandler>(widget);
    finger.pressed = FindListener<IPointerDownHandler>(widget);
    _fingers.push_back(finger);
    Tell(finger.pressed, &IPointerDownHandler::OnPointerDown, finger.event);
}

void FingerTracker::Move(Finger& finger, Vector2 position) {
    PointerEvent& event = finger.event;
    event.delta = position - event.position;
    event.position = position;
    if (!finger.draggable) return;
    const Finger now = finger;  // handlers may press or lift other fingers
    if (!finger.isDragging) {
        if ((position - event.pressPosition).Length() < kDragInches * Screen::Get().dotsPerInch) return;
        finger.isDragging = true;
        finger.clickable = nullptr;
        if (!(finger.pressed == finger.draggable)) {
            finger.pressed = nullptr;
            PointerEvent left = now.event;
            left.position = kFarAway;
            Tell(now.pressed, &IPointerUpHandler::OnPointerUp, left);
        }
        Tell(now.draggable, &IDragHandler::OnBeginDrag, now.event);
    }
    Tell(now.draggable, &IDragHandler::OnDrag, now.event);
}

void FingerTracker::Lift(Finger& finger, Vector2 position, bool isCancelled) {
    PointerEvent& event = finger.event;
    event.delta = position - event.position;
    event.position = position;
    PointerEvent lifted = event;
    if (isCancelled) lifted.position = kFarAway;
    // A button may rest as soon as the finger is gone.
    const bool isClick = finger.clickable && !isCancelled &&
                         finger.clickable == FindListener<IPointerClickHandler>(FindWidget(position));
    Tell(finger.pressed, &IPointerUpHandler::OnPointerUp, lifted);
    if (isClick) Tell(finger.clickable, &IPointerClickHandler::OnPointerClick, event);
    if (finger.isDragging) Tell(finger.draggable, &IDragHandler::OnEndDrag, event);
}

}  // namespace Engine
