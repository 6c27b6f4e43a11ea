// Opens the town.
#include <SDL.h>
#include <malloc.h>

#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdio>

#include "Start.h"
#include "ads/HomeAdNetworks.h"
#include "app/hub/CoreAppConnectionHandler.h"
#include "engine/app/Album.h"
#include "engine/app/MainLoop.h"
#include "engine/app/Play.h"
#include "engine/app/StartOptions.h"
#include "engine/audio/AudioSystem.h"
#include "engine/content/ContentScenes.h"
#include "engine/content/Resources.h"
#include "engine/content/ResourcesContainer.h"
#include "engine/core/Log.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/graphics/Display.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

using namespace Engine;
using Framework::Core::App::CoreAppConnectionHandler;
using Framework::Core::Managers::RoomManager;
using Framework::Core::Managers::SaveManager;

namespace {

/// The user's own place for what apps store.
std::string GetDeviceFolder() {
    char* path = SDL_GetPrefPath(nullptr, "playroom");
    const std::string folder = path ? path : "device";
    SDL_free(path);
    return folder;
}

/// Gone when the program ends.
struct FolderForOnce {
    std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("playroom-" + std::to_string(SDL_GetPerformanceCounter()));
    ~FolderForOnce() {
        std::error_code error;
        std::filesystem::remove_all(path, error);
    }
};

/// On a tablet there are other apps of the series.
bool IsOneOfSeveral(const StartOptions& options) { return options.isHub || !options.app.empty(); }

/// Windows of several apps lie one over the other.
std::string GetTitle(const StartOptions& options) {
    return options.isHub ? "Playroom: hub" : options.app.empty() ? "Playroom" : "Playroom: " + options.app;
}

/// Tells which ones there are where there is none with this number.
bool HasApp(int listIndex) {
    const auto& apps = Resources::Get().Load<SaveManager>("SaveManager")->SharingInfo->GamesData;
    if (listIndex < static_cast<int>(apps.size())) return true;
    std::fprintf(stderr, "There is no app number %d:\n", listIndex);
    for (size_t i = 0; i < apps.size(); ++i) std::fprintf(stderr, "  %zu  %s\n", i, apps[i].Identifier.c_str());
    return false;
}

/// When its terminal is closed, the town closes as with its window. SDL minds only the other signals.
void MindTerminal() {
    const auto before = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    if (before == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    // Whoever reads what the town prints goes with the terminal: a line in the log must not end the save.
    std::signal(SIGPIPE, SIG_IGN);
}

/// Whoever closes the town finds everything as it was.
struct OpenTown {
    DesktopDevice* device;
    ~OpenTown() { Close(); }
    void Close() {
        DesktopDevice* open = std::exchange(device, nullptr);
        if (!open) return;
        open->SendPause(true);
        CoreAppConnectionHandler::End();
        open->fileServices.End(open->package.identifier);
    }
};

/// No where the same app is open already: on a tablet, too, it runs only once. Nor where nothing can be saved.
bool OpenDevice(std::optional<DesktopDevice>& device, std::optional<FileStream>& lock, const StartOptions& options) {
    const std::string folder = options.deviceFolder.empty() ? GetDeviceFolder() : options.deviceFolder;
    const std::string app = options.isHub ? CoreAppConnectionHandler::GetData().CoreAppIdentifier : options.app;
    const std::string name = app.empty() ? "The town" : app;
    try {
        if (IsOneOfSeveral(options))
            device.emplace(folder, app);
        else
            device.emplace(folder);
        lock.emplace(Files::Join({device->GetPrivateFolder(), "lock"}), FileStream::Mode::Create);
        if (!lock->TryLock()) {
            std::fprintf(stderr, "%s is open already\n", name.c_str());
            return false;
        }
        if (IsOneOfSeveral(options)) device->fileServices.Start(app, device->filesFolder);
    } catch (const std::ios_base::failure& error) {
        std::fprintf(stderr, "%s can't be opened: %s\n", name.c_str(), error.what());
        return false;
    }
    device->AskComputer();
    if (!options.age.empty()) device->ageAnswer.text = R"({"userStatus":")" + options.age + "\"}";

    // Each app has its own settings among the shared saves.
    auto* saves = Resources::Get().Load<SaveManager>("SaveManager");
    const auto& games = saves->SharingInfo->GamesData;
    for (size_t i = 0; i < games.size(); ++i)
        if (games[i].Identifier == device->package.identifier) saves->CurrentListIndex = static_cast<int32_t>(i);
    if (options.listIndex) saves->CurrentListIndex = *options.listIndex;
    return true;
}

/// The town as children find it, or with them in the room that this scene belongs to. Any other scene is shown alone;
/// the answer is no then.
bool Open(World& world, const std::string& scene) {
    bool isInTown = scene.empty();
    if (!isInTown) {
        auto* manager = Resources::Get().Load<RoomManager>("RoomManager");
        for (const auto& room : Live(manager->Rooms)) {
            if (room->SaveHierarchy.GetSceneName() != scene && room->StaticHierarchy.GetSceneName() != scene) continue;
            manager->StartRoom = room;
            isInTown = true;
        }
    }
    if (isInTown)
        world.scenes.Load(0);
    else
        world.scenes.Load(scene);
    world.scenes.ApplyChanges();
    return isInTown;
}

/// From then on it is seen: the main menu while the town still opens, other rooms without the loading screen.
bool IsRoomLoaded() {
    const auto* rooms = Framework::Core::FindManager<RoomManager>();
    const auto* room = rooms ? rooms->GetCurrentRoom() : nullptr;
    return room && (!rooms->IsLoadingRoom() || (rooms->IsInMainMenu() && room->StaticHierarchy.Find().IsLoaded()));
}

}  // namespace

int main(int count, char** words) {
    const auto start = std::chrono::steady_clock::now();
    // Pictures come and go with each room. Otherwise the heap soon keeps the places of large ones, and grows all day.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    std::optional<StartOptions> options = StartOptions::Read(count, words);
    if (!options) return 2;
    if (options->isTalkative)
        Log::Listen([](const LogEntry& entry) {
            if (entry.type == LogType::Info) std::fprintf(stderr, "%s\n", entry.text.c_str());
        });
    Start::BeforeWorld();
    if (!options->bakedList.empty()) {
        World world;
        return Resources::Get().Load<ResourcesContainer>(options->bakedList) ? 0 : 1;
    }
    const std::unique_ptr<Display> display =
        Display::Open({.title = GetTitle(*options), .size = options->size, .notch = options->notch});
    if (!display) return 1;
    MindTerminal();
    if (!display->IsSeen() && options->script.empty() && std::isinf(options->seconds)) {
        // Nobody can close the window: a few pictures, and it is over.
        if (options->pictures.empty()) options->pictures = {0, 1, 3};
        options->seconds = options->pictures.back() + 0.1f;
    }

    Framework::Custom::HomeAdNetworks adNetworks;  // outlives the world, which shows what they bring
    if (options->ads) {
        if (!adNetworks.Behave(*options->ads)) {
            std::fprintf(stderr, "Advertisements can't be \"%s\"\n", options->ads->c_str());
            return 2;
        }
        adNetworks.Enter();
    }

    std::optional<FolderForOnce> folderForOnce;
    const bool mayWipe = options->hasTestPanel && options->deviceFolder.empty();
    if (options->isAfresh || mayWipe) options->deviceFolder = folderForOnce.emplace().path.string();
    std::optional<FileStream> lock;       // lasts as long as the program
    std::optional<DesktopDevice> device;  // outlives the world, which knows the hub app's name
    World world;
    if (!options->scene.empty() && !Resources::Get().GetFiles().Find("scenes", options->scene)) {
        std::fprintf(stderr, "There is no scene \"%s\": they are in content/scenes/\n", options->scene.c_str());
        return 2;
    }
    if (options->listIndex && !HasApp(*options->listIndex)) return 2;
    if (!OpenDevice(device, lock, *options)) return 1;
    world.GetSystem<AudioSystem>().OpenSpeakers();
    auto& album = world.GetSystem<Album>();
    album.moments = options->pictures;
    album.folder = options->pictureFolder;

    world.scenes.SetSource(std::make_unique<ContentScenes>());
    const bool isInTown = Open(world, options->scene);
    if (options->hasTestPanel) {
        world.scenes.LoadAdditive("test panel");
        world.scenes.ApplyChanges();
    }
    Start::AfterFirstScene();

    // When the display's server ends first, as at some logouts, its library ends the program in the middle of a frame.
    // What belongs to the thread goes first then: saving needs what is static.
    thread_local OpenTown town{&*device};

    MainLoop loop(*display);
    loop.restsWithoutFocus = IsOneOfSeveral(*options);
    if (options->tellsStartTime) {
        for (bool isLast = !isInTown; !world.IsQuitting(); isLast = isLast || IsRoomLoaded()) {
            loop.Step();
            if (isLast) break;
        }
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
        std::printf("The first picture came after %.3f s\n", passed.count());
    }
    std::vector<std::string> mistakes;
    if (options->script.empty()) {
        loop.Run(options->seconds);
    } else {
        Play play([&] { loop.Step(); });
        play.pictureFolder = options->pictureFolder;
        play.getTouch = &Start::GetTouch;
        mistakes = play.Run(options->script);
    }
    if (album.GetCount())
        std::printf("Pictures are in %s\n", std::filesystem::absolute(options->pictureFolder).c_str());
    town.Close();
    for (const std::string& mistake : mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
    return mistakes.empty() ? 0 : 1;
}
