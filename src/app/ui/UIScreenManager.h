#pragma once

#include "app/ui/UIBigPopupCoreApp.h"
#include "app/ui/UIPopupMessage.h"
#include "app/ui/UIPopupNoSpace.h"
#include "app/ui/UISmallPopupCoreApp.h"

namespace Framework::UI {

/// Holds the app's popups. There is one for the whole program: one that comes with a scene that is loaded again removes
/// itself.
class UIScreenManager : public UIObject {
public:
    Ref<UIPopupMessage> PopupMessage;
    Ref<UIPopupNoSpace> PopupNoSpace;
    /// About the hub app. Where scenes leave them open, the first ones below count.
    Ref<UIBigPopupCoreApp> BigPopupCoreApp;
    Ref<UISmallPopupCoreApp> PopupCoreApp;
    /// The same in the look of the Halcyra edition; other editions drop them.
    Ref<UIBigPopupCoreApp> HalcyraBigPopupCoreApp;
    Ref<UISmallPopupCoreApp> HalcyraPopupCoreApp;

    /// None where no scene has brought one yet.
    static UIScreenManager* GetInstance();

    void CheckActive();
    void ShowNoSpacePopup();
    void ShowNoInternetConnectionPopup();
    void ShowSmallCoreAppPopup(const std::string& message, std::function<void()> cancelCallback);
    void ShowBigCoreAppPopup(bool isRedirectingToStore, const std::string& message,
                             std::function<void()> cancelCallback, std::function<void()> goToStoreCallback);
    void HideCoreAppPopups();

    void OnCreate() override;
    void OnUpdate() override;

private:
    void InitializeCorePopups();
    void HandleBackButtonPressDevice() { HideCoreAppPopups(); }
    bool TellThatDeviceIsFull();
};

}  // namespace Framework::UI
