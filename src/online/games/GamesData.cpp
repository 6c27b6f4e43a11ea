/*
 * Keeps the list of sibling apps and answers questions about them by game id or package
 * identifier. At the start the list comes from a text file in the app; then the server is asked
 * until it delivers a configuration, and a change of this app's group loads the records that
 * replace the list. Both sources yield GameInfo records, so the questions don't depend on where an
 * app came from. The coroutines hold a Ref to the component and test it after waiting, since it
 * may be gone by then.
 */
#include "online/games/GamesData.h"

#include <charconv>

#include "app/gate/CrossPromoHolder.h"
#include "engine/content/Resources.h"
#include "engine/content/TextAsset.h"
#include "engine/device/Device.h"
#include "engine/reflection/Json.h"
#include "online/games/GameInfoExtensions.h"

namespace Services::GameData {
namespace {

constexpr double kSecondsUntilNextTry = 2;

std::string GetOwnIdentifier() { return Device::Get().GetPackage().identifier; }
bool IsEdition(std::string_view word) { return GetOwnIdentifier().find(word) != std::string::npos; }

/// 0 where it has none, or one that is no number.
int32_t GetGameId(const GameInfo& game) {
    const auto* property = TryGetProperty<StringDynamicProperty>(game, "id");
    int32_t id = 0;
    if (!property) return 0;
    const char* end = property->Value.data() + property->Value.size();
    const auto [rest, error] = std::from_chars(property->Value.data(), end, id);
    // The whole text must be a number that fits: "12" gives 12, while "12a", an empty text or one
    // beyond 32 bits gives 0.
    return rest == end && error == std::errc() ? id : 0;
}

template <class Property, class Value>
void AddOption(std::vector<Property>& options, std::string key, Value value) {
    Property& property = options.emplace_back();
    property.Key = std::move(key);
    property.Value = std::move(value);
}

}  // namespace

void GamesData::Create() { GameObject::Create("GamesData").AddComponent<GamesData>(); }

void GamesData::OnStart() {
    Initialize();
    LoadLocalData();
    // Without settings or a file client there is no tracker, and the local list stays in use.
    if (!_appConfigTracker) return;
    const Ref<GamesData> self(this);
    // Subscribed before the request below goes out, so that the group it brings finds its
    // listener.
    _listening = _appConfigTracker->SubscribeGroupChange([self](GroupPointer group) { Updated(self, group); },
                                                         _settings->AppGroup);
    // Not awaited: the start goes on while the attempts run.
    UpdateConfig(this);
}

void GamesData::Initialize() {
    BaseManager::Initialize();
    _settings = Resources::Get().Load<AppSettings>(AppSettings::ScriptableFileName);
    if (_settings && _settings->GetFileClient()) {
        // The wrapper comes first because the tracker is built on it.
        _fileClient = std::make_shared<FileClientWrapper>(_settings->GetFileClient(), _settings->LocalPathInProvider);
        _appConfigTracker = std::make_shared<AppConfigTracker>(*_fileClient);
    }
    IsInitialized = true;
}

// The list -----------------------------------------------------------------------------------------------------------

std::string GamesData::GetLocalDataPath() {
    // The first word found in the package identifier decides. With neither, the path below starts
    // with a slash.
    return IsEdition("karrow") ? "StreetData" : IsEdition("halcyra") ? "BookData" : "";
}

void GamesData::LoadLocalData() {
    const std::string path = GetLocalDataPath() + "/" + (IsEdition("halcyra") ? "data_free" : "data");
    const auto* file = Resources::Get().Load<TextAsset>(path);
    if (!file) {
        Debug::LogError("This app has no list of its siblings: " + path, this);
        return;
    }
    const std::string schemeKey = _settings ? _settings->UrlSchemeKey : "url_scheme";
    MinimalGameList list;
    // The file holds a bare array, and the wrapping gives it the name under which MinimalGameList
    // expects it: "[...]" becomes "{ "array": [...]}".
    Json::ReadOver("{ \"array\": " + file->text + "}", list);
    std::vector<GamePointer> games;
    for (const MinimalGameData& data : list.array) {
        const auto game = std::make_shared<GameInfo>();
        game->BundleIdentifier = data.identifier;
        game->PublicName = data.name;
        // Stored as text because GetGameId looks for a text property: 7 becomes "7" and is read
        // back as 7.
        AddOption(game->StringOptions, "id", std::to_string(data.id));
        AddOption(game->BooleanOptions, "is_published", data.is_published);
        AddOption(game->StringOptions, schemeKey, data.url_scheme);
        // The braces in this key and the next let AddDynamicReplacements pick them up for links.
        AddOption(game->StringOptions, "{IOS_APP_ID}", data.app_ids.appstore);
        AddOption(game->StringOptions, "{AMAZON_ID}", data.app_ids.amazon);
        AddOption(game->AssetOptions, "game_icon", std::string());
        games.push_back(game);
    }
    // Replaced in one go, only after all records are built.
    _gameInfos = std::move(games);
}

Task<> GamesData::UpdateConfig(Ref<GamesData> self) {
    for (bool isFirst = true; self; isFirst = false) {
        // Copied before the wait, because the messages below may be written when the component is
        // already gone.
        const std::string name = self->GetType().fullName;
        try {
            const ConfigurationPointer configuration =
                co_await self->_appConfigTracker->UpdateConfigAsync(self->_settings->AndroidConfigurationKey);
            // A configuration ends the attempts. Null or no connection leads to another round, and
            // only the first round is logged.
            if (configuration) co_return;
            if (isFirst) Debug::LogWarning(name + " GamesData Result was null");
        } catch (const InternetNotReachableException&) {
            // Also an app without any server is as it should be.
            if (isFirst) Debug::LogInfo(name + " Internet not reachable!");
        }
        // Stands outside the handler, as C++ allows no co_await inside a catch block.
        co_await Delay(kSecondsUntilNextTry);
    }
}

Task<> GamesData::Updated(Ref<GamesData> self, GroupPointer group) {
    // Set before the wait, so a link to an app's page can use the new group while its records
    // still load.
    self->_gamesGroup = group;
    const auto resolved = co_await LoadInfosAsync(group->Items, *self->_fileClient);
    // Files that can't be had now are no reason to forget the apps that are known.
    if (!self || resolved.empty()) co_return;
    std::vector<GamePointer> games;
    for (const ResolvedGameInfo& game : resolved) games.push_back(game.Info);
    self->_gameInfos = std::move(games);
}

// Questions ----------------------------------------------------------------------------------------------------------

GamePointer GamesData::FindAppById(int32_t gameId) const {
    // 0 stands for no id. Without this test it would match the first app whose own id is missing
    // or unreadable.
    for (const GamePointer& game : _gameInfos)
        if (gameId && GetGameId(*game) == gameId) return game;
    return nullptr;
}
GamePointer GamesData::FindAppByIdentifier(const std::string& identifier) const {
    for (const GamePointer& game : _gameInfos)
        if (game->BundleIdentifier == identifier) return game;
    return nullptr;
}
std::string GamesData::GetIdentifierFromGameId(int32_t gameId) const {
    const GamePointer game = FindAppById(gameId);
    return game ? game->BundleIdentifier : "";
}
int32_t GamesData::GetGameIdFromIdentifier(const std::string& identifier) const {
    const GamePointer game = FindAppByIdentifier(identifier);
    return game ? GetGameId(*game) : 0;
}
bool GamesData::IsAppPublished(int32_t gameId) const {
    const GamePointer game = FindAppById(gameId);
    // An unknown app and one without the switch both count as not published.
    return game && IsSwitchedOn(*game, "is_published");
}
bool GamesData::IsAppInstalled(int32_t gameId) const {
    const GamePointer game = FindAppById(gameId);
    // The namespace is needed, since the member of the same name hides the free function.
    return game && Services::IsAppInstalled(*game);
}
bool GamesData::OpenApp(int32_t gameId) const {
    const GamePointer game = FindAppById(gameId);
    return game && TryOpenApp(*game);
}
bool GamesData::IsActiveGame(int32_t gameId) const {
    const GamePointer game = FindAppById(gameId);
    // Goes through the list, so an id that isn't in it is never the active game, not even when it
    // belongs to this app.
    return game && IsActiveGame(game->BundleIdentifier);
}
bool GamesData::IsActiveGame(const std::string& identifier) { return identifier == GetOwnIdentifier(); }

Task<> GamesData::ShowParentalControlAsync(Ref<GamesData> self, GamePointer game) {
    using Framework::Custom::CrossPromoHolder;
    const auto gate =
        CrossPromoHolder::GetInstance() ? CrossPromoHolder::GetInstance()->GetParentalViewSystem() : nullptr;
    // While the gate is already showing, a further request ends here instead of opening it twice.
    if (!game || !gate || gate->IsVisible()) co_return;
    const bool isAllowed = co_await gate->Show();
    if (!isAllowed || !self || !self->_gamesGroup) co_return;  // nobody may know yet where its page is
    const AppRedirectHandler redirectHandler(self->_settings->UrlPropertyKey);
    // The empty Customizer names no place, so the SENDER gap is filled with an empty text.
    redirectHandler.Redirect(*self->_appConfigTracker->GetConfiguration(), *self->_gamesGroup, *game, Customizer());
}

}  // namespace Services::GameData
