#include "app/hub/CoreAppInformation.h"

#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/reflection/Json.h"

namespace Framework::Core::App {
namespace {

std::string GetInformationPath() {
    return Files::Join({Device::Get().GetPrivateFolder(), CoreAppInformationSaver::CoreAppInformationFileName});
}

}  // namespace

CoreAppInformation CoreAppInformationSaver::Load() {
    CoreAppInformation information;
    Guarded(nullptr, "What was told about the hub app can't be read", [&] {
        if (Files::Exists(GetInformationPath())) Json::ReadOver(Files::ReadText(GetInformationPath()), information);
    });
    return information;
}

void CoreAppInformationSaver::Save(const CoreAppInformation& information) {
    Guarded(nullptr, "What was told about the hub app can't be noted",
            [&] { Files::ReplaceText(GetInformationPath(), Json::Write(information)); });
}

}  // namespace Framework::Core::App
