#pragma once

#include "app/services/BaseManager.h"
#include "online/files/FileClientWrapper.h"
#include "online/games/AppConfigTracker.h"
#include "online/games/AppRedirectHandler.h"
#include "online/games/AppSettings.h"

namespace Services::GameData {

using GamePointer = std::shared_ptr<const GameInfo>;

/// Knows the sibling apps of the series. It begins with the list that came with this app, and takes the server's once
/// that can be had.
class GamesData : public BaseManager<GamesData> {
public:
    /// An app as the list that comes with this one has it.
    struct RECORD MinimalGameData {
        struct RECORD AppIdHolder {
            std::string appstore, amazon;
        };
        int32_t id = 0;
        std::string name;
        std::string identifier;
        bool is_published = false;
        std::string url_scheme;
        AppIdHolder app_ids;
    };
    /// Only records can be read: the list is wrapped into one.
    struct RECORD MinimalGameList {
        std::vector<MinimalGameData> array;
    };

    /// Makes the one of the whole app.
    static void Create();

    const std::vector<GamePointer>& GetGameInfos() const { return _gameInfos; }
    /// None until the server has told it.
    const GroupPointer& GetGamesGroup() const { return _gamesGroup; }
    /// None where content names no client.
    IFileClient* GetFileClient() const { return _fileClient.get(); }
    /// The folder of the built-in list, by the edition that this app is.
    static std::string GetLocalDataPath();

    // Unknown apps read as none, empty, 0 or no.
    GamePointer FindAppById(int32_t gameId) const;
    GamePointer FindAppByIdentifier(const std::string& identifier) const;
    std::string GetIdentifierFromGameId(int32_t gameId) const;
    int32_t GetGameIdFromIdentifier(const std::string& identifier) const;
    bool IsAppPublished(int32_t gameId) const;
    bool IsAppInstalled(int32_t gameId) const;
    bool OpenApp(int32_t gameId) const;
    /// Whether it is this very app.
    bool IsActiveGame(int32_t gameId) const;
    static bool IsActiveGame(const std::string& identifier);

    // Opens the app's page after a grown-up has agreed.
    void ShowParentalControl(int32_t gameId) { ShowParentalControlAsync(this, FindAppById(gameId)); }
    void ShowParentalControl(const std::string& identifier) {
        ShowParentalControlAsync(this, FindAppByIdentifier(identifier));
    }

    void Initialize() override;
    void OnStart() override;

private:
    void LoadLocalData();
    /// Tries until there is an answer, or until the component is gone.
    static Task<> UpdateConfig(Ref<GamesData> self);
    static Task<> Updated(Ref<GamesData> self, GroupPointer group);
    static Task<> ShowParentalControlAsync(Ref<GamesData> self, GamePointer game);

    Ref<AppSettings> _settings;
    // Declared in the order in which they lean on each other.
    std::shared_ptr<FileClientWrapper> _fileClient;
    std::shared_ptr<AppConfigTracker> _appConfigTracker;
    Subscription _listening;
    GroupPointer _gamesGroup;
    std::vector<GamePointer> _gameInfos;
};

}  // namespace Services::GameData
