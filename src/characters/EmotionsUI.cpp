#include "characters/EmotionsUI.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

void EmotionsUI::OnCreate() {
    if (Instance && Instance != this) return Object::Destroy(&GetGameObject());
    Instance = this;
    mainPanel = GetTransform().GetChild(0);
    CloseWindow(true);
}

void EmotionsUI::OpenWindow(CharacterFace* face) {
    const bool isOther = characterFace != face;
    characterFace = face;
    if (!mainPanel) return;
    mainPanel->GetGameObject().SetActive(true);
    _tweener.Kill();
    if (open && isOther) {
        _tweener = TweenScale(*mainPanel, 0, openTimer).OnComplete(this, &EmotionsUI::ScheduledOpen);
        return;
    }
    if (!open) mainPanel->SetLocalScale({});
    ScheduledOpen();
}

void EmotionsUI::ScheduledOpen() {
    open = true;
    _tweener.Kill();
    _tweener = TweenScale(*mainPanel, 1, openTimer).SetEase(animationCurve).OnComplete(this, &EmotionsUI::SetTimer);
}

void EmotionsUI::SetTimer() {
    WindowOpened(characterFace.Get());
    _tweener.Kill();
    _tweener = TweenScale(*mainPanel, 1, 0).SetDelay(autoClose).OnComplete(this, &EmotionsUI::AutoClose);
}

void EmotionsUI::CloseWindow(bool instant) {
    if (!mainPanel) return;
    _tweener.Kill();
    _tweener = TweenScale(*mainPanel, 0, instant ? 0.1f : openTimer)
                   .SetEase(animationCurve)
                   .OnComplete(this, &EmotionsUI::ScheduledClose);
}

void EmotionsUI::ScheduledClose() {
    open = false;
    mainPanel->GetGameObject().SetActive(false);
    WindowClosed(characterFace.Get());
}

}  // namespace Framework::Custom
