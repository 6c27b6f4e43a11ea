#include "gifts/skins/SkinsNotificationsHandler.h"

#include "engine/core/Text.h"
#include "engine/device/Device.h"

namespace Framework::Custom {

bool SkinsNotificationsHandler::HasNewSkin() const { return Device::Get().GetPreferences().Has(NEW_SKINS_LIST); }
std::string SkinsNotificationsHandler::GetNewSkins() const {
    return Device::Get().GetPreferences().GetText(NEW_SKINS_LIST);
}

void SkinsNotificationsHandler::SaveNewSkins(const std::vector<std::string>& names) {
    if (names.empty()) return ResetNewSkins();
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "" : ",") + name;
    Device::Get().GetPreferences().SetText(NEW_SKINS_LIST, list);
}
void SkinsNotificationsHandler::ResetNewSkins() { Device::Get().GetPreferences().Delete(NEW_SKINS_LIST); }

bool SkinsNotificationsHandler::IsShowingSkinIcons() const {
    return ToLower(Device::Get().GetPreferences().GetText(KEY_SKIN_MENUBUTTON)) == "true";
}
void SkinsNotificationsHandler::SaveSkinButtonState(bool isShowing) {
    Device::Get().GetPreferences().SetText(KEY_SKIN_MENUBUTTON, isShowing ? "True" : "False");
}

}  // namespace Framework::Custom
