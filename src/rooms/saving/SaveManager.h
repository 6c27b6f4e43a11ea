#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/reflection/Json.h"
#include "framework/managers/SaveManagerBase.h"
#include "rooms/saving/SaveRecords.h"

namespace Framework::Core::Managers {

/// Knows where everything is saved, and keeps the small saves: what all apps of a group share, what this app remembers,
/// what the child has won. The rooms themselves are saved by their `RoomSaver`.
///
/// The apps notice each other through two numbers in the common save. Each saved room raises `SaveIndex`; each reset
/// raises `DeleteAllIndex`. An app that comes to the front and finds another number than it last knew has work to do.
class SaveManager : public SaveManagerBase {
public:
    static constexpr const char* CommonSaveFileName = "CommonSave.json";
    static constexpr const char* FreemiumFeaturesSaveFileName = "FreemiumFeaturesData.json";
    static constexpr const char* RoomsFolderName = "Rooms";
    static constexpr const char* SharableObjectsFolderName = "SharableObjects";
    static constexpr const char* RoomExtension = ".room";
    static constexpr const char* InitialIdentifiersExtension = ".ids";
    static constexpr const char* RoomAppendedObjectsExtension = ".append";
    static constexpr const char* ShareablesExtension = ".share";
    static constexpr const char* ShareableTasksExtension = ".task";
    static constexpr const char* ShareableTaskTextureExtension = ".tex2d";
    /// Files that outlive a reset.
    static constexpr const char* IgnoredExtensions[] = {".json", ".asset", ".lock"};
    static constexpr uint32_t SECONDS_IN_DAY = 86400;

    /// Off: rooms start afresh at each visit, and nothing is written for them.
    bool saveEnabled = true;
    Ref<Sharing::SharingInfo> SharingInfo;
    /// Which of the group's apps this is.
    int32_t CurrentListIndex = 0;

    UNSAVED UniqueData uniqueJson;
    UNSAVED CommonData commonJson;
    UNSAVED FreemiumFeatureData freemiumFeatureJsonData;
    /// The common `SaveIndex` that this app last saw or wrote.
    UNSAVED int64_t currentSaveIndex = 0;

    void HandleAwake(ManagerRunner& runner) override;

    // This app among the others. Without a `SaveInfo` the first three are an error.
    const Sharing::SharingInfo::SaveInfo* GetSaveInfo() const;
    const std::string& GetGameName() const;
    const std::string& GetBuildVersion() const;
    const std::string& GetUniqueSaveFileName() const;
    std::string GetSharingVersion() const;
    GameGroups GetGameGroup() const;

    // Folders and files ----------------------------------------------------------------------------------------------

    /// Name of the folder that the group shares.
    std::string GetRuntimeSharingVersion() const;
    // Folders are made where they are missing.
    std::string GetRootPath();
    std::string GetGamePath();
    std::string GetRoomsPath();
    std::string GetSharablesPath();
    std::string GetCommonPath();
    std::string GetUniquePath();
    std::string GetFreemiumFeaturesPath();
    std::string GetRoomFilePath(int32_t roomIdentifier);
    std::string GetInitialIdentifiersFilePath(int32_t roomIdentifier);
    std::string GetAppendedObjectsFilePath(int32_t roomIdentifier);

    // The three saves ------------------------------------------------------------------------------------------------

    // Members that the file has replace the record's. A missing file is written from the record; a damaged one is kept
    // aside and then counts as missing.
    void LoadUnique();
    void LoadCommon();
    void LoadFreemiumFeatureJson();
    void LoadJsonFiles();
    void SaveUnique();
    void SaveCommon();
    void SaveFreemiumFeatureJson() override;
    void SaveJsonFiles();

    /// A record of somebody else's, in a file beside this app's folder. The answer is empty, or says what went wrong.
    template <class T>
    std::string SaveCustomJson(const std::string& key, const T& record) {
        return WriteCustomText(key, Json::Write(record));
    }
    template <class T>
    std::string LoadCustomJson(const std::string& key, T& record) {
        return ReadCustomText(key, [&](const std::string& text) { Json::ReadOver(text, record); });
    }

    // Saves and resets of all apps -----------------------------------------------------------------------------------

    /// Before a room is saved.
    void IncrementSaveIndex();
    void UpdateSaveIndex() { currentSaveIndex = commonJson.SaveIndex; }
    void IncrementResetIndex();
    /// This app has done what another one's reset asks for.
    void UpdateResetIndex();
    // Whether another app did so since this one last looked. They read the files anew.
    bool GamesReseted();
    bool SaveFilesModified();

    std::string GetJsonSharingVersion();
    void SetJsonSharingVersion(const std::string& version);
    /// The save format that this app last started with; "0" before its first start.
    std::string GetJsonBuildVersion() const;
    void SetJsonBuildVersion(const std::string& version);
    /// Whether the saves are older than what this build can read.
    bool ShouldDeleteSave() const;
    /// Empties the shared folder, apart from small saves and the asset database.
    void DeleteSaveFiles();
    /// Whether there is anything that the last operation would delete.
    bool HasSaveFiles() const;

    // Requests between apps ------------------------------------------------------------------------------------------

    const std::string& GetGoToRoomNameJSON() const { return commonJson.GoToRoomInfo.roomName; }
    void SetGoToRoomNameJSON(const std::string& roomName);
    float GetGoToRoomStartLocationJSON() const { return commonJson.GoToRoomInfo.startLocation; }
    void SetGoToRoomStartLocationJSON(float startLocation);
    void SetGoToRoomInfo(const std::string& roomName, float startLocation);
    const std::string& GetMetroDestinationBundleId();
    void SetMetroDestinationBundleId(const std::string& bundleId);
    const std::string& GetLastLoadedRoom();
    void SetLastLoadedRoom(const std::string& roomName);
    bool ShowMainMenuPhoneNotification() const { return uniqueJson.showMainMenuPhoneNotification; }

    int32_t GetHeartCurrency() const override { return freemiumFeatureJsonData.heartCurrency; }
    void SetHeartCurrency(int32_t count) override { freemiumFeatureJsonData.heartCurrency = count; }
    int32_t GetStarCurrency() const override { return freemiumFeatureJsonData.starCurrency; }
    void SetStarCurrency(int32_t count) override { freemiumFeatureJsonData.starCurrency = count; }
    int32_t GetFuelCurrency() const override { return freemiumFeatureJsonData.fuelCurrency; }
    void SetFuelCurrency(int32_t count) override { freemiumFeatureJsonData.fuelCurrency = count; }
    int32_t GetDiamondCurrency() const override { return freemiumFeatureJsonData.diamondCurrency; }
    void SetDiamondCurrency(int32_t count) override { freemiumFeatureJsonData.diamondCurrency = count; }

private:
    /// With the folder in place.
    std::string EnsureFolder(std::string& cachedPath, std::initializer_list<std::string_view> parts);
    template <class T>
    bool LoadJson(const std::string& path, T& record);
    template <class T>
    void SaveJson(const std::string& path, const T& record);
    std::string GetCustomPath(const std::string& key);
    std::string WriteCustomText(const std::string& key, const std::string& text);
    std::string ReadCustomText(const std::string& key, const std::function<void(const std::string&)>& read);
    const Sharing::SharingInfo::SaveInfo& RequireSaveInfo() const;

    bool createdJsonFile = false;  // the common save was not there before
    /// Saves that are there and could not be read. Nothing is written over them until they have been.
    std::set<std::string> _unread;
    std::string _rootPath, _gamePath, _roomsPath, _sharablesPath;
};

}  // namespace Framework::Core::Managers
