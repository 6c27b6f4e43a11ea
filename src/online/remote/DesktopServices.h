#pragma once

#include <map>
#include <memory>

#include "app/services/ServiceFamily.h"

namespace Services {

/// Stands in for the platform's services on a desk. Below the device's private folder, "services/events.jsonl" has a
/// line for each event and error that a tablet would send, and "services/values.json" may hold the settings from afar:
/// {"file_hosting": {"url": "https://..."}}.
class DesktopServices : public ServiceFamily {
public:
    void LogEvent(const std::string& name, const Parameters& parameters) override;
    void ReportError(const std::string& text) override;
    /// Nothing where there is no file with values.
    std::optional<Engine::Task<>> FetchValues() override;
    FetchStatus GetLastFetchStatus() const override { return *_status; }
    void ActivateValues() override { _active = *_fetched; }
    std::string GetValue(const std::string& key) const override;

private:
    using Values = std::map<std::string, std::string>;
    static Engine::Task<> Read(std::string path, std::shared_ptr<Values> values, std::shared_ptr<FetchStatus> status);
    static void Write(const std::string& line);

    std::shared_ptr<FetchStatus> _status = std::make_shared<FetchStatus>(FetchStatus::Pending);
    std::shared_ptr<Values> _fetched = std::make_shared<Values>();
    Values _active;
};

}  // namespace Services
