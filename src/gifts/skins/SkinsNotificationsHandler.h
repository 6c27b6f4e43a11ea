#pragma once

#include <string>
#include <vector>

#include "framework/managers/ManagerRunner.h"

namespace Engine {
class Button;
class Image;
}  // namespace Engine

namespace Framework::Custom {

class DailyGiftManager;
class SkinsManagerData;

/// The button that shows the brushes beside all furniture with several looks, and the badge on it that says that one of
/// them is new. From one start to the next it remembers what is new, and whether the brushes are shown.
class SkinsNotificationsHandler {
public:
    static constexpr const char* NEW_SKINS_LIST = "skinnotification";
    static constexpr const char* KEY_SKIN_MENUBUTTON = "skinmenubutton";
    static constexpr const char* ANIMATION_NAME = "Skin New";

    bool HasNewSkin() const;
    /// Their names, joined by commas.
    std::string GetNewSkins() const;
    /// In place of those before; without any there is no new one.
    void SaveNewSkins(const std::vector<std::string>& names);
    void ResetNewSkins();

    bool IsShowingSkinIcons() const;
    void SaveSkinButtonState(bool isShowing);

    // The button. Without one none of these does anything. ------------------------------------------------------------

    /// Makes it, hidden, in the right upper corner. None (logged) where it has no template or no place.
    Button* CreateButton(const SkinsManagerData& data, const ManagerRunner& runner);
    void ActivateSkinsButton() { SetButtonActive(true); }
    void DeactivateSkinsButton() { SetButtonActive(false); }
    /// Its picture says whether the brushes are shown.
    void SetupMenuButtonState(bool isShowing);
    void ActivateAndAnimateNewSkinNotification();
    /// The child has seen what is new.
    void DeactivateNewSkinNotification();

    // The brushes. ----------------------------------------------------------------------------------------------------

    /// Shows or hides them in a room, and says whether any is seen. Those of furniture with a new look have a star until
    /// the app ends. Looks that were gifts are given to whatever in the room lacks them.
    bool SetActiveSkinButtons(Scene room, const DailyGiftManager& gifts, bool active);

private:
    void SetButtonActive(bool active);
    void ShowBadge(bool isShown);

    Ref<const SkinsManagerData> _data;
    Ref<Button> _button;
    Ref<Image> _newSkinNotification;
    std::vector<std::string> _lastReceivedSkinTags;  // since the app has started
};

}  // namespace Framework::Custom
