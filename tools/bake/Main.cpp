// Turns the town's pictures, sounds and fonts into the folder that the game reads while it runs:
//     content.json   what there is and where; src/engine/content/BakedContent.h describes its fields
//     pages/         atlas pages: compressed rows from the bottom, ready for the graphics chip
//     halves/        the same pages at half their size, for smaller screens
//     sounds/        16-bit samples, and music as Ogg Vorbis
//     fonts/         font files as they are
// Only files that changed since the last run are made again.

#include <chrono>
#include <iostream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "Pages.h"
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
    Path sharedCache;   // what any copy of the project has made
};

/// By picture, the room that shows it at first sight, or "several".
std::map<std::string, std::string> ReadRooms(const Path& file) {
    std::map<std::string, std::string> rooms;
    if (!std::filesystem::exists(file)) return rooms;
    const json seen = json::parse(ReadText(file));
    for (const auto& [room, pictures] : seen.items())
        for (const std::string picture : pictures) rooms[picture] = room;
    return rooms;
}

/// Pictures of one group share their pages. A page is loaded whole, so it holds what is seen together: what lies in one
/// folder below pictures/, and there what one room shows, what several do, and what is only seen at times.
std::string GroupOf(const Path& file, const Path& pictures, const std::map<std::string, std::string>& rooms) {
    const Path below = std::filesystem::relative(file, pictures);
    const std::string folder = below.has_parent_path() ? below.begin()->string() : "common";
    if (rooms.empty()) return folder;
    const auto room = rooms.find(file.stem().string());
    if (room == rooms.end()) return folder + " at times";
    return room->second == "several" ? folder : folder + " " + room->second;
}

void BakePictures(const Job& job, json& index) {
    const Path folder = job.content / "pictures";
    const std::map<std::string, std::string> rooms = ReadRooms(folder / "seen.json");
    std::map<std::string, std::vector<Path>> files;
    for (const Path& file : FilesBelow(folder, {".svg"})) files[GroupOf(file, folder, rooms)].push_back(file);
    const std::vector<std::pair<std::string, std::vector<Path>>> folders(files.begin(), files.end());
    std::vector<PageGroup> groups(folders.size());
    InParallel(folders.size(), [&](size_t i) {
        groups[i] = MakePages(folders[i].first, folders[i].second, {job.density, job.bakerKey, job.sharedCache});
        for (size_t page = 0; page < groups[i].pages.size(); page++) {
            const std::string name = groups[i].index["pages"][page]["name"];
            const auto& [full, half] = groups[i].pages[page];
            WriteFile(job.baked / "pages" / name, full.data(), full.size());
            WriteFile(job.baked / "halves" / name, half.data(), half.size());
        }
    });

    index["pages"] = json::array();
    index["pictures"] = json::array();
    for (const PageGroup& group : groups) {
        const size_t first = index["pages"].size();
        for (json picture : group.index["pictures"]) {
            picture["page"] = first + picture["page"].get<size_t>();
            index["pictures"].push_back(std::move(picture));
        }
        for (const json& page : group.index["pages"]) index["pages"].push_back(page);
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
    if (std::filesystem::exists(job.sharedCache)) RemoveForgotten(job.sharedCache);
    const std::string text = index.dump();
    WriteFile(job.baked / "content.json", text.data(), text.size());
    for (const char* folder : {"pages", "halves"}) RemoveOthers(job.baked / folder, index["pages"], "name");
    RemoveOthers(job.baked / "sounds", index["sounds"], "name");
    RemoveOthers(job.baked / "fonts", index["fonts"], "file");
    std::cout << "Baked " << index["pictures"].size() << " pictures on " << index["pages"].size() << " pages, "
              << index["sounds"].size() << " sounds, " << index["fonts"].size() << " fonts";
}

}  // namespace
}  // namespace Bake

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "Usage: bake CONTENT_FOLDER BAKED_FOLDER [PIXELS_PER_SVG_UNIT] [SHARED_FOLDER]\n";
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
