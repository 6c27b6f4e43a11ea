#pragma once

#include "menus/BaseMenuItem.h"
#include "menus/ContextMenu.h"
#include "menus/ContextMenuUIButton.h"
#include "rooms/Room.h"

namespace Framework::Custom {

class MenuManager;

/// The fan in the corner of every room: people, ways back, day and night, the weather. Its first child holds the
/// buttons, its last one the picture of its own button.
class MenuMain : public BaseMenuItem {
public:
    /// The buttons, in their order in the fan.
    enum class Item {
        MaleAdult,
        FemaleAdult,
        MaleTeen,
        FemaleTeen,
        MaleChild,
        FemaleChild,
        Baby,
        Favourites,
        Entrance,
        MainMenu,
        Gift,
        DayNight,
        Weather,
        Phone
    };
    /// The first ones open the drawer.
    static constexpr int CHARACTER_BUTTONS_COUNT = 8;

    Event<> OnMenuOpen, OnMenuClose;

    /// Once, when the managers start.
    void Init(MenuManager& menuManager);

    // The fan.
    bool IsOpen() const { return _contextMenu && _contextMenu->isOpen; }
    WIRED void Open() { _contextMenu->Open(); }
    void Close(float duration, bool force, bool silent) { _contextMenu->Close(duration, force, silent); }
    void ResetAutoClose() { _contextMenu->ResetAutoClose(); }
    void ToggleAutoCloseMenu(bool enable) { _contextMenu->ToggleAutoClose(enable); }
    void Enable() override { _contextMenu->SetEnabled(true); }
    void Disable() override;

    /// None where content has no such button.
    ContextMenuUIButton* GetButton(Item item) const;
    void SetPicture(Item item, Sprite* sprite);
    /// The fan has no such button.
    void RemoveItem(Item item);
    /// Whether it reacts, and whether it is pale.
    void ToggleMenuItem(Item item, bool enable, bool active) {
        _contextMenu->ChangeButtonState(static_cast<int>(item), enable, active);
    }

private:
    void Tapped(ContextMenuBase* button, int index);
    void RoomLoaded(Room* room);

    Ref<ContextMenu> _contextMenu;
    Ref<MenuManager> _menuManager;
};

}  // namespace Framework::Custom
