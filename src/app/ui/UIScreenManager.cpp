#include "app/ui/UIScreenManager.h"

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"

namespace Framework::UI {
namespace {
Ref<UIScreenManager> instance;
}

UIScreenManager* UIScreenManager::GetInstance() {
    if (!instance) {
        const auto all = Object::FindEverywhere<UIScreenManager>();
        if (!all.empty()) instance = all.front();
    }
    return instance.Get();
}

void UIScreenManager::OnCreate() {
    UIObject::OnCreate();
    if (instance && !(instance == this)) {
        Object::Destroy(&GetGameObject());
        return;
    }
    instance = this;
    World::Get().scenes.Keep(GetTransform().GetRoot().GetGameObject());
    RoomManager::ShowNoSpacePopup.Clear();
    RoomManager::ShowNoSpacePopup.Add(this, &UIScreenManager::TellThatDeviceIsFull);
    InitializeCorePopups();
    HideCoreAppPopups();
}

void UIScreenManager::InitializeCorePopups() {
    if (Device::Exists() && Device::Get().GetPackage().identifier.find("halcyra") != std::string::npos) {
        BigPopupCoreApp = HalcyraBigPopupCoreApp;
        PopupCoreApp = HalcyraPopupCoreApp;
    } else {
        if (HalcyraBigPopupCoreApp) Destroy(&HalcyraBigPopupCoreApp->GetGameObject());
        if (HalcyraPopupCoreApp) Destroy(&HalcyraPopupCoreApp->GetGameObject());
        BigPopupCoreApp = GetComponentInChildren<UIBigPopupCoreApp>(Include::Inactive);
        PopupCoreApp = GetComponentInChildren<UISmallPopupCoreApp>(Include::Inactive);
    }
    // The game goes on without them.
    if (!BigPopupCoreApp) Debug::LogError("BigPopupCoreApp is null", this);
    if (!PopupCoreApp) Debug::LogError("PopupCoreApp is null", this);
}

void UIScreenManager::OnUpdate() {
    if (Input::Get().IsBackHeld()) HandleBackButtonPressDevice();
}

void UIScreenManager::HideCoreAppPopups() {
    if (BigPopupCoreApp) BigPopupCoreApp->Hide();
    if (PopupCoreApp) PopupCoreApp->Hide();
}

void UIScreenManager::ShowSmallCoreAppPopup(const std::string& message, std::function<void()> cancelCallback) {
    if (PopupCoreApp) PopupCoreApp->ShowMessage(message, std::move(cancelCallback));
}

void UIScreenManager::ShowBigCoreAppPopup(bool isRedirectingToStore, const std::string& message,
                                          std::function<void()> cancelCallback,
                                          std::function<void()> goToStoreCallback) {
    if (BigPopupCoreApp)
        BigPopupCoreApp->ShowMessage(isRedirectingToStore, message, std::move(cancelCallback),
                                     std::move(goToStoreCallback));
}

void UIScreenManager::CheckActive() {
    if (!GetGameObject().IsActiveSelf()) GetGameObject().SetActive(true);
}

void UIScreenManager::ShowNoSpacePopup() {
    if (PopupNoSpace) PopupNoSpace->Show();
}
bool UIScreenManager::TellThatDeviceIsFull() {
    ShowNoSpacePopup();
    return true;
}

void UIScreenManager::ShowNoInternetConnectionPopup() {
    if (!PopupMessage) return;
    PopupMessage->SetMessage("error_messages_no_internet");
    PopupMessage->Show();
}

}  // namespace Framework::UI
