#include "online/remote/DesktopServices.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/device/Device.h"
#include "engine/device/Files.h"

namespace Services {
namespace {

std::string GetServicesFolder() { return Engine::Files::Join({Engine::Device::Get().GetPrivateFolder(), "services"}); }
std::string Now() { return Engine::Device::Get().GetTime().ToIsoText(); }

}  // namespace

void DesktopServices::Write(const std::string& line) {
    try {
        Engine::Files::CreateFolder(GetServicesFolder());
    } catch (const std::exception&) {
        return;  // the game goes on without it, and a full disk is no news for each event
    }
    std::ofstream(Engine::Files::Join({GetServicesFolder(), "events.jsonl"}), std::ios::app) << line << '\n';
}

void DesktopServices::LogEvent(const std::string& name, const Parameters& parameters) {
    nlohmann::ordered_json line{{"time", Now()}, {"event", name}};
    for (const auto& [key, value] : parameters) line["parameters"][key] = value;
    Write(line.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace));
}
void DesktopServices::ReportError(const std::string& text) {
    const nlohmann::ordered_json line{{"time", Now()}, {"error", text}};
    Write(line.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace));
}

std::optional<Engine::Task<>> DesktopServices::FetchValues() {
    const std::string path = Engine::Files::Join({GetServicesFolder(), "values.json"});
    if (!Engine::Files::Exists(path)) return std::nullopt;
    *_status = FetchStatus::Pending;
    return Read(path, _fetched, _status);
}

Engine::Task<> DesktopServices::Read(std::string path, std::shared_ptr<Values> values,
                                     std::shared_ptr<FetchStatus> status) {
    co_await Engine::OnWorker{};
    Values read;
    FetchStatus result = FetchStatus::Failure;
    try {
        const auto json = nlohmann::json::parse(Engine::Files::ReadText(path));
        if (json.is_object()) result = FetchStatus::Success;
        for (const auto& [key, value] : json.items())
            read[key] = value.is_string() ? value.get<std::string>() : value.dump();
    } catch (const std::exception&) {
        // The status tells.
    }
    co_await Engine::OnMainThread{};
    if (result == FetchStatus::Success) *values = read;
    *status = result;
}

std::string DesktopServices::GetValue(const std::string& key) const {
    const auto found = _active.find(key);
    return found == _active.end() ? "" : found->second;
}

}  // namespace Services
