#include "testtools/DevelopmentOptions.h"

#include "app/GameInformations.h"
#include "app/texts/Localization.h"
#include "engine/core/Copy.h"
#include "engine/device/Device.h"
#include "framework/managers/ManagerBase.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::FrameworkTests {

using UI::Localization;

void DevelopmentOptions::OnStart() {
    const auto* saves = FindManager<Core::Managers::SaveManager>();
    const auto* build = Core::App::GameInformations::GetInstance();
    std::string text = "Version " + Device::Get().GetPackage().version;
    if (build && build->DateOfBuild) text += " of " + build->GetBuildDate().ToIsoText().substr(0, 10);
    if (saves) text += ", saves " + saves->GetSharingVersion() + " (" + saves->GetBuildVersion() + ")";
    buildText->SetText(text);

    const Localization* settings = Localization::GetInstance();
    if (!settings) return;
    for (const UI::LocalizationAsset& file : settings->_inputFiles) {
        const UI::Language language = file.Language;
        Button& button = Copy(*languagePrefab, *languagesParent);
        button.SetName(TypeOf<UI::Language>().GetEnumeratorText(static_cast<int64_t>(language)));
        button.GetComponentInChildren<Text>(Include::Inactive)->SetText(button.GetName());
        button.OnClick.Add(this, [language] { Localization::GetInstance()->TrySelectLanguage(language); });
    }
}

}  // namespace Framework::FrameworkTests
