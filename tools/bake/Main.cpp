// Turns the town's pictures, sounds and fonts into the folder that the game reads while it runs:
//     content.json   what there is and where; src/engine/content/BakedContent.h describes its fields
//     pages/         atlas pages: compressed rows from the bottom, ready for the graphics chip
//     sounds/        16-bit samples, and music as Ogg Vorbis
//     fonts/         font files as they are
// Only files that changed since the last run are made again.

#include <chrono>
#include <iostream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "Atlas.h"
#include "Sound.h"

using nlohmann::json;

namespace Bake {
namespace {

/// 100 SVG units are one unit of the world.
constexpr int kUnitsPerWorldUnit = 100;

struct Job {
    Path content, baked;
    int density;
    uint64_t bakerKey;  // a changed baker makes everything again
    Path sharedCache;   // of the sounds, which take longest
};

/// Pictures in one folder below pictures/ share their pages, so a room loads no more than it shows.
std::string GroupOf(const Path& file, const Path& pictures) {
    const Path below = std::filesystem::relative(file, pictures);
    return below.has_parent_path() ? below.begin()->string() : "common";
}

void BakePictures(const Job& job, json& index) {
    const Path folder = job.content / "pictures";
    const std::vector<Path> files = FilesBelow(folder, {".svg"});
    std::vector<Picture> pictures(files.size());
    InParallel(files.size(), [&](size_t i) {
        pictures[i] = DrawPictureOnce(files[i], job.density, job.baked / "cache", job.bakerKey);
    });

    std::map<std::string, std::vector<const Picture*>> groups;
    for (size_t i = 0; i < files.size(); i++) groups[GroupOf(files[i], folder)].push_back(&pictures[i]);
    std::vector<std::pair<std::string, AtlasPage>> pages;
    for (const auto& [group, members] : groups) {
        int number = 0;
        for (AtlasPage& page : PackPages(members)) {
            pages.emplace_back(group + (number++ ? "-" + std::to_string(number) : ""), std::move(page));
        }
    }
    InParallel(pages.size(), [&](size_t i) {
        const Bytes packed = Compress(pages[i].second.Paint());
        WriteFile(job.baked / "pages" / pages[i].first, packed.data(), packed.size());
    });

    index["pages"] = json::array();
    index["pictures"] = json::array();
    for (const auto& [name, page] : pages) {
        for (const AtlasPage::Place& place : page.places) {
            const Picture& picture = *place.picture;
            index["pictures"].push_back({{"name", picture.name},
                                         {"page", index["pages"].size()},
                                         {"rectangle", {place.x, place.y, picture.width, picture.height}},
                                         {"pivot", {picture.pivotX, picture.pivotY}},
                                         {"border", picture.border}});
        }
        index["pages"].push_back({{"name", name}, {"width", page.width}, {"height", page.height}});
    }
    index["pixelsPerUnit"] = job.density * kUnitsPerWorldUnit;
}

void BakeSounds(const Job& job, json& index) {
    const std::vector<Path> files = FilesBelow(job.content / "sounds", {".json"});
    std::vector<json> entries(files.size());
    InParallel(files.size(), [&](size_t i) {
        const Sound sound = MakeSoundOnce(files[i], job.sharedCache, job.bakerKey);
        WriteFile(job.baked / "sounds" / sound.name, sound.data.data(), sound.data.size());
        entries[i] = {{"name", sound.name},          {"sampleRate", sound.sampleRate}, {"channels", sound.channels},
                      {"frames", sound.frames},      {"loops", sound.loops},           {"packed", sound.isPacked},
                      {"variation", sound.variation}};
    });
    if (!files.empty()) RemoveForgotten(job.sharedCache);
    index["sounds"] = entries;
}

/// Fonts come with the system's packages; content/fonts.json lists those that the game carries.
void BakeFonts(const Job& job, json& index) {
    index["fonts"] = json::array();
    const Path list = job.content / "fonts.json";
    if (!std::filesystem::exists(list)) return;
    for (const json& entry : json::parse(ReadText(list))) {
        const std::string file = entry;
        const Path from = file, to = job.baked / "fonts" / from.filename();
        if (!std::filesystem::exists(from)) throw std::runtime_error(list.string() + ": " + file + " is missing");
        std::filesystem::create_directories(to.parent_path());
        std::filesystem::copy_file(from, to, std::filesystem::copy_options::update_existing);
        index["fonts"].push_back({{"name", from.stem().string()}, {"file", from.filename().string()}});
    }
}

/// Removes what stems from content that is gone.
void RemoveOthers(const Path& folder, const json& entries, const char* field) {
    if (!std::filesystem::exists(folder)) return;
    std::set<std::string> wanted;
    for (const json& entry : entries) wanted.insert(entry.at(field));
    std::vector<Path> others;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (!wanted.contains(file.path().filename().string())) others.push_back(file.path());
    }
    for (const Path& file : others) std::filesystem::remove(file);
}

void Run(const Job& job) {
    json index;
    BakePictures(job, index);
    BakeSounds(job, index);
    BakeFonts(job, index);
    const std::string text = index.dump();
    WriteFile(job.baked / "content.json", text.data(), text.size());
    RemoveOthers(job.baked / "pages", index["pages"], "name");
    RemoveOthers(job.baked / "sounds", index["sounds"], "name");
    RemoveOthers(job.baked / "fonts", index["fonts"], "file");
    std::cout << "Baked " << index["pictures"].size() << " pictures on " << index["pages"].size() << " pages, "
              << index["sounds"].size() << " sounds, " << index["fonts"].size() << " fonts";
}

}  // namespace
}  // namespace Bake

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "Usage: bake CONTENT_FOLDER BAKED_FOLDER [PIXELS_PER_SVG_UNIT] [SHARED_SOUNDS_FOLDER]\n";
        return 2;
    }
    try {
        const auto start = std::chrono::steady_clock::now();
        const uint64_t key = Bake::Fingerprint(Bake::ReadText("/proc/self/exe"));
        const Bake::Path baked = arguments[2];
        Bake::Run({arguments[1], baked, count > 3 ? std::stoi(arguments[3]) : 2, key,
                   count > 4 ? Bake::Path(arguments[4]) : baked / "cache"});
        const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
        std::cout << " in " << std::round(taken.count() * 100) / 100 << " s\n";
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
