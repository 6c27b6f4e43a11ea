#include "menus/MenuMain.h"

#include "framework/core/Debug.h"
#include "framework/managers/PhoneSystemManagerBase.h"
#include "lighting/EnvironmentManager.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void MenuMain::Init(MenuManager& menuManager) {
    _menuManager = &menuManager;
    _contextMenu = GetComponent<ContextMenu>();
    _contextMenu->OnMenuOpen.Add(this, [this] { OnMenuOpen(); });
    _contextMenu->OnMenuClose.Add(this, [this] { OnMenuClose(); });

    std::vector<ContextMenuUIButton*> buttons;
    GetTransform().GetChild(0)->GetGameObject().GetComponentsInChildren(buttons, Include::Inactive);
    if (buttons.size() != _contextMenu->modules.size())
        Debug::LogError("Didn't find the same number of buttons for MenuCharacter (" + std::to_string(buttons.size()) +
                            ") as specified "
                            "in its ContextMenu (" +
                            std::to_string(_contextMenu->modules.size()) + ") for Characters!",
                        this);
    _contextMenu->FillModulesFromTransform(*GetTransform().GetChild(0), true);
    for (size_t i = 0; i < buttons.size(); ++i) {
        buttons[i]->Init(static_cast<int32_t>(i));
        buttons[i]->OnTap.Add(this, &MenuMain::Tapped);
    }

    // The drawer's open page wears the ring.
    auto* drawer = menuManager.GetMenuCharacter();
    if (const Ref<Transform> ring = GetTransform().GetChild(0)->FindChild("ring"); drawer && ring) {
        drawer->OnOpened.Add(this, [this, ring](int32_t page) {
            const auto* button = GetButton(static_cast<Item>(page));
            if (button) ring->SetParent(&button->GetTransform(), Keep::LocalPlacement);
            ring->GetGameObject().SetActive(button);
        });
        drawer->OnClosed.Add(this, [ring](int32_t) { ring->GetGameObject().SetActive(false); });
    }
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &MenuMain::RoomLoaded);
    // What nobody looks after has no button.
    const auto* environment = FindManager<EnvironmentManager>();
    if (!environment || !environment->enableWeather) RemoveItem(Item::Weather);
    if (!FindManager<PhoneSystemManagerBase>()) RemoveItem(Item::Phone);
    const ContextMenuUIButton* gift = GetButton(Item::Gift);
    if (!gift || gift->tapped.listeners.empty()) RemoveItem(Item::Gift);
    Close(0, true, true);  // puts all buttons away
}

void MenuMain::Disable() {
    Close(0, true, false);
    _contextMenu->SetEnabled(false);
}

ContextMenuUIButton* MenuMain::GetButton(Item item) const {
    const size_t index = static_cast<size_t>(item);
    return index < _contextMenu->modules.size()
               ? Cast<ContextMenuUIButton>(_contextMenu->modules[index].interactionBase.Get())
               : nullptr;
}

void MenuMain::SetPicture(Item item, Sprite* sprite) {
    if (const auto* button = GetButton(item))
        if (auto* image = button->GetComponent<Image>()) image->sprite = sprite;
}

void MenuMain::RemoveItem(Item item) {
    const size_t index = static_cast<size_t>(item);
    if (index < _contextMenu->modules.size())
        _contextMenu->modules[index].enabled = _contextMenu->modules[index].active = false;
}

void MenuMain::Tapped(ContextMenuBase*, int index) {
    if (index < CHARACTER_BUTTONS_COUNT) {
        if (auto* drawer = _menuManager->GetMenuCharacter()) drawer->Show(index, false);
        return;
    }
    auto* rooms = FindManager<RoomManager>();
    auto* environment = FindManager<EnvironmentManager>();
    auto* phone = FindManager<PhoneSystemManagerBase>();
    switch (static_cast<Item>(index)) {
        case Item::Entrance:
            if (rooms) rooms->SaveUnloadAndGoToEntrance();
            break;
        case Item::MainMenu:
            if (rooms) rooms->SaveUnloadAndGoToMainMenu();
            break;
        case Item::DayNight:
            if (environment) environment->SwapDayTime();
            break;
        case Item::Weather:
            if (environment) environment->StartNextWeather();
            break;
        case Item::Phone:
            if (phone && phone->IsPhoneVisible()) {
                phone->HidePhoneUI();
            } else if (phone) {
                phone->ShowPhoneUI();
                _menuManager->HidePhoneNotification();
            }
            break;
        default:  // content has wired the gift
            break;
    }
}

void MenuMain::RoomLoaded(Room* room) {
    const bool hasWayBack = room->RoomType != Room::RoomTypes::Entrance;
    ToggleMenuItem(Item::Entrance, hasWayBack, hasWayBack);
}

}  // namespace Framework::Custom
