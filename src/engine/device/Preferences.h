#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Engine {

/// Small values that the app remembers by name. They are on disk soon after each change, without holding up the
/// frame. A damaged file costs what it held, and a line in the log.
class Preferences {
public:
    explicit Preferences(std::string path);
    ~Preferences();

    bool Has(const std::string& key) const;
    /// The fallback also stands for a value of the other kind.
    int32_t GetInt(const std::string& key, int32_t fallback = 0) const;
    std::string GetText(const std::string& key, const std::string& fallback = {}) const;
    void SetInt(const std::string& key, int32_t value);
    void SetText(const std::string& key, std::string value);
    void Delete(const std::string& key);

    /// Comes back when every change is in the file: for the moment before the system may end the app.
    void Flush();

private:
    struct Store;
    std::shared_ptr<Store> _store;
};

}  // namespace Engine
