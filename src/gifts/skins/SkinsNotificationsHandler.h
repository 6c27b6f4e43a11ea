#pragma once

#include <string>
#include <vector>

namespace Framework::Custom {

/// Remembers which looks are new to the child, and whether the brushes are shown, from one start to the next.
class SkinsNotificationsHandler {
public:
    static constexpr const char* NEW_SKINS_LIST = "skinnotification";
    static constexpr const char* KEY_SKIN_MENUBUTTON = "skinmenubutton";

    bool HasNewSkin() const;
    /// Their names, joined by commas.
    std::string GetNewSkins() const;
    /// In place of those before; without any there is no new one.
    void SaveNewSkins(const std::vector<std::string>& names);
    void ResetNewSkins();

    bool IsShowingSkinIcons() const;
    void SaveSkinButtonState(bool isShowing);
};

}  // namespace Framework::Custom
