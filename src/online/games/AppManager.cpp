#include "online/games/AppManager.h"

namespace Framework::Core::Managers {

using Services::GameData::GamePointer;
using Services::GameData::GamesData;

void AppManager::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    _gamesData = GamesData::GetInstance();
}

bool AppManager::IsAppInstalled(int32_t gameId) const { return _gamesData && _gamesData->IsAppInstalled(gameId); }
bool AppManager::IsAppPublished(int32_t gameId) const { return _gamesData && _gamesData->IsAppPublished(gameId); }
bool AppManager::IsActiveGame(int32_t gameId) const { return _gamesData && _gamesData->IsActiveGame(gameId); }
bool AppManager::IsActiveGame(const std::string& identifier) const { return GamesData::IsActiveGame(identifier); }

GamePointer AppManager::FindAppById(int32_t gameId) const {
    return _gamesData ? _gamesData->FindAppById(gameId) : nullptr;
}
GamePointer AppManager::FindAppByIdentifier(const std::string& identifier) const {
    return _gamesData ? _gamesData->FindAppByIdentifier(identifier) : nullptr;
}
std::string AppManager::GetIdentifierFromGameId(int32_t gameId) const {
    return _gamesData ? _gamesData->GetIdentifierFromGameId(gameId) : "";
}
int32_t AppManager::GetGameIdFromIdentifier(const std::string& identifier) const {
    return _gamesData ? _gamesData->GetGameIdFromIdentifier(identifier) : 0;
}
Services::IFileClient* AppManager::GetFileClient() const { return _gamesData ? _gamesData->GetFileClient() : nullptr; }

bool AppManager::OpenApp(int32_t gameId) const { return _gamesData && _gamesData->OpenApp(gameId); }
void AppManager::ShowParentalControl(int32_t gameId) const {
    if (_gamesData) _gamesData->ShowParentalControl(gameId);
}
void AppManager::ShowParentalControl(const std::string& identifier) const {
    if (_gamesData) _gamesData->ShowParentalControl(identifier);
}

}  // namespace Framework::Core::Managers
