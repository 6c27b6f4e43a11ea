#pragma once

#include "app/ui/UIPopup.h"

namespace Framework::UI {

/// Holds the app's popups. There is one for the whole program: one that comes with a scene that is loaded again removes
/// itself.
class UIScreenManager : public UIObject {
public:
    Ref<UIPopupMessage> PopupMessage;
    Ref<UIPopupNoSpace> PopupNoSpace;

    /// None where no scene has brought one yet.
    static UIScreenManager* GetInstance();

    void CheckActive();
    void ShowNoSpacePopup();
    void ShowNoInternetConnectionPopup();

    void OnCreate() override;

private:
    bool TellThatDeviceIsFull();
};

}  // namespace Framework::UI
