/*
 * Measures the main menu while it shows news of neighbour towns, and the opening of a large book
 * of them. A local server offers the files, the client's address is pointed at it, and the town is
 * opened afterwards. Since downloads need real time, the benchmarks step frames and sleep until
 * the banner shows games. Besides the average, they keep the longest single frame, measured in the
 * thread's own processor time.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <ctime>
#include <filesystem>
#include <thread>

#include "SharedDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/TestServer.h"
#include "engine/graphics/Texture2D.h"
#include "online/files/ScriptableFileClient.h"
#include "promotion/CornerBanner.h"
#include "promotion/NeighbourFiles.h"
#include "promotion/banners/VerticalBanner.h"
#include "promotion/screens/PromotionScreen.h"

namespace {

using namespace Services;

/// What this thread has worked, in milliseconds. The computer may draw with others, in place of a graphics card.
double GetWorkTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

/// The main menu of the real town, with a server that tells of neighbour towns.
class MenuWithNews {
public:
    // Takes texts by file key. Every key gets an entry in the list with the fixed hash 1, and an
    // answer under /f/ and the key, which is the base address that the list names.
    explicit MenuWithNews(std::map<std::string, std::string> files) {
        UseSharedDisplay({1366, 768});
        std::string list;
        for (const auto& [key, text] : files) {
            list += (list.empty() ? "" : ",") + std::string(R"({"Key":")") + key + R"(","Hash":"1"})";
            server.SetAnswer("/f/" + key, {TestServer::Page("200 OK", text)});
        }
        server.SetAnswer("/list.json", {TestServer::Page("200 OK", R"({"BaseUrl":")" + server.GetAddress("/f") +
                                                                       R"(","FileInfos":[)" + list + "]}")});
        // The server's address is known only at run time, so it is written into the loaded
        // resource. This comes before OpenTown, as the client would otherwise ask its usual
        // address.
        Resources::Get().Load<ScriptableWebFileClient>("TownFiles")->_configFileUrl = server.GetAddress("/list.json");
        OpenTown(world, "MainMenu");
    }
    /// Gives downloads their time.
    template <class Condition>
    bool WaitFor(const Condition& condition) {
        // Gives up after 3000 frames with a pause of 3 ms each, so after nine seconds at the
        // least. The condition is asked once more at the end, so success in the last frame counts.
        for (int i = 0; i < 3000 && !condition(); ++i) {
            world.StepFrames();
            std::this_thread::sleep_for(std::chrono::milliseconds(3));
        }
        return condition();
    }

    // The server is declared first and so destroyed last: it outlives the world whose downloads it
    // answers. The folder must precede the device, which takes its path.
    TestServer server{{}};
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
};

// Reckons four bytes a pixel, so a picture of 1024 by 1024 counts as 4 MB. It covers every texture
// alive in the process, which makes only differences between two calls meaningful.
double GetMegabytesOfPictures() {
    double bytes = 0;
    for (const Texture2D* texture : Object::FindEverywhere<Texture2D>())
        bytes += 4.0 * texture->GetWidth() * texture->GetHeight();
    return bytes / (1 << 20);
}

/// The postcard changes its picture every 0.3 seconds, and the panel is filled anew as often.
void MainMenuFrameWithNews(benchmark::State& state) {
    MenuWithNews menu(ReadNeighbourFiles());
    // Looks the banner up anew at each call, since it may not exist while the news is loading.
    const auto find = [&] { return menu.world.scenes.FindFirst<VerticalBanner>(); };
    if (!menu.WaitFor([&] { return find() && !find()->GetShownGames().empty(); }))
        return state.SkipWithError("There is no news");
    for (CornerBanner* postcard : menu.world.scenes.FindAll<CornerBanner>()) postcard->_changeDisplayedGameDelay = 0.3f;
    menu.world.Run(2);
    int frame = 0;
    double longest = 0;
    for (auto _ : state) {
        const double start = GetWorkTime();
        // The panel is refilled in frames 9, 18, 27 and so on, and never in the quiet case.
        if (state.range(0) && ++frame % 9 == 0) {
            // Hiding and showing within one frame makes the panel fill itself again.
            find()->SetCanShow(false);
            find()->SetCanShow(true);
        }
        menu.world.StepFrames();
        // The average would hide a single slow frame, so the worst one is kept as well.
        longest = std::max(longest, GetWorkTime() - start);
    }
    state.counters["longest/ms"] = longest;
}
BENCHMARK(MainMenuFrameWithNews)->ArgName("changing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// A book with forty towns opens, and is closed again.
void BookOfTownsOpens(benchmark::State& state) {
    std::map<std::string, std::string> files = ReadNeighbourFiles();
    std::string items;
    for (int i = 0; i < 40; ++i) {
        // Eight towns take turns, so each appears five times among the forty entries.
        const std::string town =
            std::vector{"castle", "farm", "fair", "city", "hill", "reef", "clouds", "garden"}[i % 8];
        items += (i ? "," : "") + std::string(R"({"GameInfoKey":")") + town + R"(.json"})";
    }
    std::string& configuration = files["CrossPromo/karrow.playroom.json"];
    // The 11 is the length of the searched text, so the new group lands right behind the bracket,
    // ahead of the groups already there. The text must occur with exactly this spacing, and a
    // group must follow, because the inserted piece ends in a comma.
    configuration.insert(
        configuration.find("\"Groups\": [") + 11,
        R"({"GroupKey":"all","BooleanOptions":[{"Key":"show_in_promotion_screen","Value":true}],"Items":[)" + items +
            "]},");
    MenuWithNews menu(files);
    const auto find = [&] { return menu.world.scenes.FindFirst<VerticalBanner>(); };
    if (!menu.WaitFor([&] { return find() && !find()->GetShownGames().empty(); }))
        return state.SkipWithError("There is no news");
    menu.world.Run(2);
    const double before = GetMegabytesOfPictures();
    double longest = 0, open = 0, after = 0;
    const auto getScreen = [&] { return menu.world.scenes.FindFirst<PromotionScreen>(); };
    for (auto _ : state) {
        find()->ClickedOnWebViewElement();
        // Gives the book 200 frames to load and build its signs. The pauses are for the downloads;
        // they lengthen the round but don't enter GetWorkTime.
        for (int i = 0; i < 200; ++i) {
            const double start = GetWorkTime();
            menu.world.StepFrames();
            longest = std::max(longest, GetWorkTime() - start);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (!getScreen()) return state.SkipWithError("The book didn't open");
        const auto signs = getScreen()->GetGameObject().GetComponentsInChildren<PromotionScreenGameElement>();
        // The size is tested first, so the fortieth sign is only touched if it exists. It must
        // also have finished its work, or the memory would be read too early.
        if (signs.size() < 40 || signs[39]->IsWorking()) return state.SkipWithError("There are no forty towns in it");
        open = GetMegabytesOfPictures() - before;
        getScreen()->Close();
        menu.world.StepFrames(3);
        // Read three frames after closing, when the screen has had time to go. Like the value for
        // the open book it is overwritten in each round, so the counters show the last one.
        after = GetMegabytesOfPictures() - before;
    }
    state.counters["longest frame/ms"] = longest;
    state.counters["pictures/MB"] = open;
    state.counters["left/MB"] = after;
}
// Each round sleeps for at least 200 ms, so the number of rounds is fixed and small.
BENCHMARK(BookOfTownsOpens)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
