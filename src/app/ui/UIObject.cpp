#include "app/ui/UIObject.h"

#include "app/ui/UIScreenManager.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"

namespace Framework::UI {

void UIObject::OnCreate() {
    DefaultScale = GetTransform().GetLocalScale();
    if (HideOnStart) Hide();
}

void UIObject::OnStart() {
    if (HideWhenNotInMainMenu) StartRoutine(FindRoomManager());
}

Routine UIObject::FindRoomManager() {
    co_await ManagerRunner::Arrival();
    if (ManagerRunner::FindManagerRunner()->FillManager(_roomManager))
        _roomManager->OnRoomBeforeSave.Add(this, &UIObject::HandleOnRoomBeforeSave);
}

void UIObject::HandleOnRoomBeforeSave(Room* room) {
    if (room && room->RoomType == Room::RoomTypes::MainMenu) Hide();
}

void UIObject::OnFocus(bool hasFocus) {
    if (!hasFocus && HideWhenFocusLost) Hide();
    if (hasFocus && ShowWhenFocusGained && _roomManager && _roomManager->IsInMainMenu()) Show();
}

void UIObject::Show() {
    if (UIScreenManager* screen = UIScreenManager::GetInstance()) screen->CheckActive();
    if (!IsHidden()) return;
    GetTransform().SetLocalScale({1, 1, 1});
    ShowEvent();
}

void UIObject::Hide() {
    if (IsHidden()) return;
    GetTransform().SetLocalScale({});
    HideEvent();
}

}  // namespace Framework::UI
