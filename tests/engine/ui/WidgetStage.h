#pragma once

#include "TestWorld.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UserInterface.h"

/// A screen of 320 x 240 pixels with a canvas over it, and a finger.
struct WidgetStage : TestWorld {
    Canvas& canvas;

    WidgetStage() : canvas((Screen::Get().SetSize({320, 240}), Spawn<Canvas>("canvas"))) {
        canvas.mode = CanvasMode::Overlay;
        UserInterface::Get().Arrange();
    }
    ~WidgetStage() { Screen::Get() = Screen(); }

    /// A widget by the place of its centre on its parent and its size.
    template <class T>
    T& Put(const char* name, Vector2 place, Vector2 size, Transform* parent = nullptr) {
        T& widget = GameObject::Create(name, parent ? parent : &canvas.GetTransform()).AddComponent<T>();
        widget.GetRectTransform().SetAnchoredPosition(place);
        widget.GetRectTransform().SetSize(size);
        return widget;
    }

    void Press(Vector2 place, int finger = 1) {
        Input::Get().PutFingerDown(finger, place);
        StepFrames();
    }
    void Drag(Vector2 place, int finger = 1) {
        Input::Get().MoveFinger(finger, place);
        StepFrames();
    }
    void Release(Vector2 place, int finger = 1) {
        Input::Get().LiftFinger(finger, place);
        StepFrames();
    }
    void Tap(Vector2 place) {
        Press(place);
        Release(place);
    }
};
