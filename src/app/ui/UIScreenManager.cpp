#include "app/ui/UIScreenManager.h"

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
