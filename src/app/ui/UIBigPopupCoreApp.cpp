#include "app/ui/UIBigPopupCoreApp.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::UI {
namespace {

constexpr float kSecondsToRead = 1.5f;

}  // namespace

void UIBigPopupCoreApp::ShowMessage(bool isRedirectingToStore, const std::string& message,
                                    std::function<void()> cancelCallback, std::function<void()> goToStoreCallback) {
    Show();
    SetMessage(message);
    CloseOnClick(*exitButton, std::move(cancelCallback));
    exitButton->GetGameObject().SetActive(false);
    CallAnew(&UIBigPopupCoreApp::EnableExitButton, kSecondsToRead);

    goToStoreButton->OnClick.Clear();
    goToStoreButton->GetGameObject().SetActive(isRedirectingToStore);
    if (isRedirectingToStore && goToStoreCallback) goToStoreButton->OnClick.Add(this, std::move(goToStoreCallback));
    Transform& store = goToStoreButton->GetTransform();
    KillTweens(store);
    store.SetLocalScale({0.75f, 0.75f, 0.75f});
    TweenScale(store, 1, 1).SetEase(Ease::SineInOut).OnComplete(this, &UIBigPopupCoreApp::PulseStoreButton);
}

void UIBigPopupCoreApp::PulseStoreButton() {
    TweenScale(goToStoreButton->GetTransform(), 0.85f, 1)
        .SetEase(Ease::SineInOut)
        .SetLoops(Tween::kEndless, LoopMode::BackAndForth);
}

void UIBigPopupCoreApp::EnableExitButton() {
    exitButton->GetGameObject().SetActive(true);
    exitButton->GetTransform().SetLocalScale({});
    TweenScale(exitButton->GetTransform(), 1, 0.5f).SetEase(Ease::BackOut);
}

}  // namespace Framework::UI
