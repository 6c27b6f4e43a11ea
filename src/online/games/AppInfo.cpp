#include "online/games/AppInfo.h"

#include "online/games/GamesData.h"

namespace Framework::Core::App {

std::string AppInfoData::GetBundleId() const {
    const auto* games = Services::GameData::GamesData::GetInstance();
    return games ? games->GetIdentifierFromGameId(GameId) : "";
}

}  // namespace Framework::Core::App
