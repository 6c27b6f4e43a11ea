#include "app/LoadGame.h"

#include "app/DeviceFacts.h"
#include "app/ui/UIScreenManager.h"
#include "engine/content/Resources.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "serializer/files/SimpleFileInterface.h"
#include "serializer/streams/SerializationMappings.h"

namespace Framework::Core::App {

[[maybe_unused]] static const bool startsStayOutside =
    FastSerializer::SerializationMappings::KeepOutOfSaves<LoadGame>();
namespace {

constexpr int64_t kTooLittleSpace = 99;  // megabytes

/// The app's own files, for the whole run of the program.
IFileInterface& GetLocalFiles() {
    static std::unique_ptr<SimpleFileInterface> files;
    const std::string folder = FrameworkDirectories::GetAndroidDirectory();
    if (!files || files->RootPath() != folder) files = std::make_unique<SimpleFileInterface>(folder);
    return *files;
}

}  // namespace

GameInformations* GameInformations::GetInstance() {
    return Resources::Get().Load<GameInformations>("GameInformations");
}

void LoadGame::OnCreate() { AppFileInterface::SetFileInterface(&GetLocalFiles()); }

void LoadGame::OnStart() {
    if (UI::UIScreenManager* screen = UI::UIScreenManager::GetInstance()) screen->HideCoreAppPopups();
    Debug::LogInfo("LoadGame Start");
    if (!HasEnoughSpace()) return Debug::LogError("The device doesn't have enough space", this);
    Debug::LogInfo("Has Enough Space");
    StartLoad();
}

void LoadGame::StartLoad() {
    SceneManager& scenes = World::Get().scenes;
    scenes.Load(SceneToLoad);
    if (_skyAnimation) scenes.Keep(_skyAnimation->GetTransform().GetRoot().GetGameObject());
}

bool LoadGame::HasEnoughSpace() const {
    if (Device::Get().GetFreeStorageMegabytes() > kTooLittleSpace) return true;
    if (UI::UIScreenManager* screen = UI::UIScreenManager::GetInstance()) screen->ShowNoSpacePopup();
    return false;
}

}  // namespace Framework::Core::App
