#pragma once

#include "characters/CharacterFace.h"
#include "engine/tween/Tween.h"

namespace Framework::Custom {

/// The one window that opens for a face, and closes by itself after a while.
class EmotionsUI : public Behaviour {
public:
    static inline Ref<EmotionsUI> Instance;

    Event<CharacterFace*> WindowOpened, WindowClosed;
    /// What grows and shrinks: its first child.
    Ref<Transform> mainPanel;
    /// In seconds: how long it stays open, and how long it takes to open and to close.
    float autoClose = 3, openTimer = 1;
    AnimationCurve animationCurve;
    /// Whom it is open for.
    Ref<CharacterFace> characterFace;
    bool open = false;

    void OpenWindow(CharacterFace* face);
    WIRED void CloseWindow(bool instant);

    void OnCreate() override;

private:
    void ScheduledOpen();
    void SetTimer();
    void AutoClose() { CloseWindow(false); }
    void ScheduledClose();

    Tween _tweener;
};

}  // namespace Framework::Custom
