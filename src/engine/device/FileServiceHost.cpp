#include "engine/device/FileServiceHost.h"

#include <fcntl.h>

#include <algorithm>
#include <ios>
#include <nlohmann/json.hpp>

#include "engine/device/Files.h"
#include "engine/device/SafePath.h"

namespace Engine {
namespace {

using nlohmann::json;

/// Guests who ask for nothing so long are not saving, not even on a slow disk.
constexpr std::chrono::milliseconds kFarewell(1000);
constexpr std::chrono::seconds kLongestFarewell(5);

/// Where a guest's path leads: "/" is the folder itself.
std::string FindShared(const std::string& folder, const std::string& path) {
    if (path == "/") return folder;
    // The dot lets the last part count as one on the way: it may be a link, too.
    if (!path.starts_with('/') || !Files::StaysInside(folder, path.substr(1) + "/."))
        throw std::ios_base::failure(path + " is not in the shared folder");
    return Files::Join({folder, path.substr(1)});
}

json ListShared(const std::string& folder, const json& request) {
    const bool wantsFiles = request.at("call") == "files";
    const std::string place = FindShared(folder, request.at("path")), filter = request.at("filter");
    const auto levels = request.at("deep") ? Files::Levels::All : Files::Levels::One;
    json answer = json::array();
    for (std::string& path : wantsFiles ? Files::ListFiles(place, levels) : Files::ListFolders(place, levels)) {
        path.erase(0, folder.size());
        if (wantsFiles ? path.ends_with(filter) : path.find(filter) != std::string::npos) answer.push_back(path);
    }
    return answer;
}

/// What a guest asks for. A file that it wants is opened into the last argument.
json AnswerGuest(const std::string& folder, const json& request, int& file) {
    const std::string call = request.at("call");
    if (call == "files" || call == "folders") return ListShared(folder, request);
    const std::string path = FindShared(folder, request.at("path"));
    if (call == "open" || call == "create") {
        const bool creates = call == "create";
        if (creates) Files::CreateFolder(std::filesystem::path(path).parent_path());
        file = open(path.c_str(), O_RDWR | O_CLOEXEC | (creates ? O_CREAT : 0), 0666);
        if (file < 0)
            throw std::ios_base::failure("The file " + path + " can't be opened",
                                         std::error_code(errno, std::generic_category()));
        return true;
    }
    if (call == "exists") return Files::Exists(path) || Files::FolderExists(path);
    if (call == "time") {
        std::error_code error;
        const auto time = std::filesystem::last_write_time(path, error);
        if (error) throw std::ios_base::failure(path + " has no time", error);
        return time.time_since_epoch().count();
    }
    if (call == "folder")
        Files::CreateFolder(path);
    else if (call == "delete" && path == folder)
        throw std::ios_base::failure("The shared folder itself stays");
    else if (call == "delete" && Files::FolderExists(path))
        Files::DeleteFolder(path);
    else if (call == "delete")
        Files::Delete(path);
    return true;
}

}  // namespace

FileServiceHost::FileServiceHost(const std::string& socket, std::string folder)
    : _folder(std::move(folder)), _door(LocalSocket::Listen(socket)), _welcoming([this] { Welcome(); }) {}

FileServiceHost::~FileServiceHost() {
    _door.End();
    _welcoming.join();
    WaitForGuests();
    for (Guest& guest : _guests) guest.socket.End();
}

void FileServiceHost::Welcome() {
    while (std::optional<LocalSocket> socket = _door.Accept()) {
        _guests.remove_if([](const Guest& guest) { return guest.isGone.load(); });
        Guest& guest = _guests.emplace_back(std::move(*socket));
        guest.talk = std::thread([this, &guest] {
            try {
                Serve(guest);
            } catch (const std::exception&) {
                // It has gone, or speaks another language.
            }
            guest.socket.End();
            guest.isGone = true;
        });
    }
}

void FileServiceHost::WaitForGuests() const {
    const Clock::time_point start = Clock::now();
    // Every app is a guest of its own, too, and mostly asks for nothing.
    const auto maySave = [](const Guest& guest) { return guest.hasAsked && !guest.isGone; };
    while (std::ranges::any_of(_guests, maySave)) {
        const Clock::time_point now = Clock::now();
        if (now > start + kLongestFarewell || now > std::max(start, _lastQuestion.load()) + kFarewell) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}

void FileServiceHost::Serve(Guest& guest) {
    LocalSocket& socket = guest.socket;
    socket.Send(_folder.empty() ? "nothing" : "files");
    while (true) {
        const std::string text = socket.Receive().text;
        _lastQuestion = Clock::now();
        guest.hasAsked = true;
        json answer;
        int file = -1;
        try {
            answer["answer"] = AnswerGuest(_folder, json::parse(text), file);
        } catch (const std::exception& error) {
            answer["error"] = error.what();
        }
        socket.Send(answer.dump(-1, ' ', false, json::error_handler_t::replace), file);
    }
}

}  // namespace Engine
