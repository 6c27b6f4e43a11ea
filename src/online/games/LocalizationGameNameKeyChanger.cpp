#include "online/games/LocalizationGameNameKeyChanger.h"

#include "online/games/GamesData.h"

namespace Framework::UI {

void LocalizationGameNameKeyChanger::OnCreate() {
    localizedText = GetComponentInChildren<LocalizedText>();
    localizedTextMesh = GetComponentInChildren<LocalizedTextMesh>();
    if (!appInfo) return;
    for (const Core::App::AppInfoData& app : appInfo->appInfo) {
        if (!Services::GameData::GamesData::IsActiveGame(app.GetBundleId())) continue;
        if (localizedText) localizedText->SetKey(app.nameLocalizationKey);
        if (localizedTextMesh) localizedTextMesh->SetKey(app.nameLocalizationKey);
    }
}

}  // namespace Framework::UI
