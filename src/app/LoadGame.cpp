#include "app/LoadGame.h"

#include "app/hub/CoreAppConnectionHandler.h"
#include "app/ui/UIScreenManager.h"
#include "engine/content/Resources.h"
#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "framework/managers/CoreAppPopupLock.h"
#include "serializer/streams/SerializationMappings.h"

/// Written by the build.
extern const Engine::DateTime kDateOfBuild;

namespace Framework::Core::App {

[[maybe_unused]] static const bool startsStayOutside =
    FastSerializer::SerializationMappings::KeepOutOfSaves<LoadGame>();
namespace {

constexpr int64_t kTooLittleSpace = 99;  // megabytes

}  // namespace

GameInformations* GameInformations::GetInstance() {
    auto* build = Resources::Get().Load<GameInformations>("GameInformations");
    if (build && !build->DateOfBuild) build->DateOfBuild = kDateOfBuild.ticks;
    return build;
}

void LoadGame::OnCreate() { AppFileInterface::SetFileInterface(&CoreAppConnectionHandler::GetLocalFiles()); }

void LoadGame::OnStart() {
    UI::UIScreenManager* screen = UI::UIScreenManager::GetInstance();
    if (screen) screen->HideCoreAppPopups();
    Debug::LogInfo("LoadGame Start");
    CoreAppPopupLock::OnFocusUnlocked.Clear();
    if (const auto work = std::exchange(tidyUp, nullptr)) Guarded(this, "What the last run has left stays", work);
    if (screen && screen->PopupNoSpace)
        screen->PopupNoSpace->HideEvent.Add(this, [this] { CallLater(&LoadGame::TryAgain, 0); });
    TryToOpen();
}

void LoadGame::OnFocus(bool hasFocus) {
    if (hasFocus) TryAgain();
}

void LoadGame::TryAgain() {
    if (std::exchange(_isWaitingForSpace, false)) TryToOpen();
}

void LoadGame::TryToOpen() {
    if (!HasEnoughSpace()) {
        _isWaitingForSpace = true;
        return Debug::LogError("The device doesn't have enough space", this);
    }
    Debug::LogInfo("Has Enough Space");
    if (CoreAppConnectionHandler::IsCoreApp()) return StartLoad();
    CoreAppConnectionHandler::StateChanged.Add(this, &LoadGame::CoreAppConnectionStateChanged);
    CoreAppConnectionHandler::Initialize();
}

/// The game runs on the hub app's files or on its own; the link may be lost again before it has opened.
void LoadGame::CoreAppConnectionStateChanged(bool isConnected) {
    if (!isConnected) AppFileInterface::SetFileInterface(&CoreAppConnectionHandler::GetLocalFiles());
    if (!std::exchange(_hasStartedLoad, true)) StartLoad();
}

void LoadGame::StartLoad() {
    SceneManager& scenes = World::Get().scenes;
    scenes.Load(SceneToLoad);
    if (_skyAnimation) scenes.Keep(_skyAnimation->GetTransform().GetRoot().GetGameObject());
}

bool LoadGame::HasEnoughSpace() const {
    const bool isEnough = Device::Get().GetFreeStorageMegabytes() > kTooLittleSpace;
    UI::UIScreenManager* screen = UI::UIScreenManager::GetInstance();
    if (!screen || !screen->PopupNoSpace) return isEnough;
    // It may be open since the last look.
    isEnough ? screen->PopupNoSpace->Hide() : screen->PopupNoSpace->Show();
    return isEnough;
}

}  // namespace Framework::Core::App
