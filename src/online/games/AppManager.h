#pragma once

#include "framework/managers/ManagerBase.h"
#include "online/games/GamesData.h"

namespace Framework::Core::Managers {

/// What the town asks about its sibling apps. The answers are those of the catalogue: apps that it lacks read as none,
/// empty, 0 or no.
class AppManager : public ManagerBase {
public:
    int32_t GetOrder() const override { return ManagerOrder::APP_MANAGER; }
    void HandleAwake(ManagerRunner& runner) override;

    bool IsAppInstalled(int32_t gameId) const;
    bool IsAppPublished(int32_t gameId) const;
    /// Whether it is this very app. That counts also where the device does not know it.
    bool IsActiveGame(int32_t gameId) const;
    bool IsActiveGame(const std::string& identifier) const;

    Services::GameData::GamePointer FindAppById(int32_t gameId) const;
    Services::GameData::GamePointer FindAppByIdentifier(const std::string& identifier) const;
    std::string GetIdentifierFromGameId(int32_t gameId) const;
    int32_t GetGameIdFromIdentifier(const std::string& identifier) const;
    /// Has the apps' pictures. None where content names no server.
    Services::IFileClient* GetFileClient() const;

    /// False where it isn't installed.
    bool OpenApp(int32_t gameId) const;
    // Leads to the app or its page in the store, after a grown-up has agreed.
    void ShowParentalControl(int32_t gameId) const;
    void ShowParentalControl(const std::string& identifier) const;

private:
    Ref<Services::GameData::GamesData> _gamesData;
};

}  // namespace Framework::Core::Managers
