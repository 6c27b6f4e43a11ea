#include "Start.h"

#include "app/LoadGame.h"
#include "app/hub/AndroidSaveDataHandler.h"
#include "app/hub/CoreAppConnectionHandler.h"
#include "app/texts/Localization.h"
#include "engine/content/BakedContent.h"
#include "engine/device/Device.h"
#include "online/files/FileCacheService.h"
#include "online/games/GamesData.h"
#include "online/remote/DesktopServices.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SharedStore.h"
#include "rooms/sharing/ShareableLoader.h"
#include "serializer/streams/SerializationMappings.h"

void Start::BeforeWorld() {
    // Learns beside everything else how things are saved, and which pictures and sounds there are.
    FastSerializer::SerializationMappings::AutoInitialize();
    Engine::BakedContent::OpenTownAhead();
    static Services::DesktopServices services;
    Services::ServiceFamily::Set(&services);
    Framework::Core::Sharing::ShareableLoader::SetReporter(
        [](const std::string& fault) { Services::ServiceFamily::Get().ReportError(fault); });
    Framework::Core::SharedStore::prepare = &Framework::Core::App::AndroidSaveDataHandler::CopySaveFiles;
    Framework::Core::App::LoadGame::tidyUp = [] {
        Services::FileCacheService::DeleteHalfFiles(Engine::Device::Get().GetFilesFolder());
    };
    Framework::Core::App::CoreAppConnectionHandler::sendToStore = [](int32_t gameId) {
        if (auto* games = Services::GameData::GamesData::GetInstance()) games->ShowParentalControl(gameId);
    };
}

Engine::Play::Touch Start::GetTouch() {
    using Touch = Engine::Play::Touch;
    const auto* rooms = Framework::Core::FindManager<Framework::Core::Managers::RoomManager>();
    if (!rooms) return Touch::Never;
    return rooms->GetCurrentRoom() && !rooms->IsLoadingRoom() ? Touch::Felt : Touch::NotYet;
}

void Start::AfterFirstScene() {
    Framework::UI::LocalizationManager::Initialize();
    Services::GameData::GamesData::Create();
}
