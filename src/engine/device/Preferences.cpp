#include "engine/device/Preferences.h"

#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <optional>
#include <variant>

#include "engine/core/Log.h"
#include "engine/core/WorkerPool.h"
#include "engine/device/Files.h"

namespace Engine {

struct Preferences::Store : std::enable_shared_from_this<Store> {
    using Value = std::variant<int32_t, std::string>;

    const std::string path;
    mutable std::mutex lock;  // guards the values
    std::map<std::string, Value> values;
    bool isChanged = false;  // the disk lacks something
    std::mutex writing;      // one writer at a time, so that the newest content comes last

    explicit Store(std::string path) : path(std::move(path)) {}

    void Load() {
        if (!Files::Exists(path)) return;
        try {
            const auto content =
                nlohmann::json::parse(Files::ReadText(path)).get<std::map<std::string, nlohmann::json>>();
            for (const auto& [key, value] : content) {
                if (value.is_number_integer())
                    values[key] = value.get<int32_t>();
                else if (value.is_string())
                    values[key] = value.get<std::string>();
            }
        } catch (const std::exception& error) {
            Log::Error("The preferences in " + path + " are damaged and start afresh: " + error.what());
        }
    }

    template <class T>
    T Get(const std::string& key, const T& fallback) const {
        std::lock_guard guard(lock);
        const auto found = values.find(key);
        const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : fallback;
    }

    /// None removes the key.
    void Set(const std::string& key, std::optional<Value> value) {
        std::lock_guard guard(lock);
        const auto found = values.find(key);
        if (value ? found != values.end() && found->second == *value : found == values.end()) return;
        if (value)
            values.insert_or_assign(key, std::move(*value));
        else
            values.erase(found);
        // Changes that come before the writer does are written with this one.
        if (!std::exchange(isChanged, true)) WorkerPool::Run([self = shared_from_this()] { self->Write(); });
    }

    void Write() {
        std::lock_guard order(writing);
        nlohmann::json content = nlohmann::json::object();
        {
            std::lock_guard guard(lock);
            if (!std::exchange(isChanged, false)) return;
            for (const auto& [key, value] : values)
                std::visit([&, &key = key](const auto& held) { content[key] = held; }, value);
        }
        try {
            // A text that is no proper UTF-8 costs the faulty bytes, not the file.
            Files::ReplaceText(path, content.dump(1, ' ', false, nlohmann::json::error_handler_t::replace));
        } catch (const std::exception& error) {
            Log::Error(std::string("The preferences are not saved: ") + error.what());
        }
    }
};

Preferences::Preferences(std::string path) : _store(std::make_shared<Store>(std::move(path))) { _store->Load(); }
Preferences::~Preferences() { Flush(); }

bool Preferences::Has(const std::string& key) const {
    std::lock_guard guard(_store->lock);
    return _store->values.contains(key);
}
int32_t Preferences::GetInt(const std::string& key, int32_t fallback) const { return _store->Get(key, fallback); }
std::string Preferences::GetText(const std::string& key, const std::string& fallback) const {
    return _store->Get(key, fallback);
}
void Preferences::SetInt(const std::string& key, int32_t value) { _store->Set(key, value); }
void Preferences::SetText(const std::string& key, std::string value) { _store->Set(key, std::move(value)); }
void Preferences::Delete(const std::string& key) { _store->Set(key, std::nullopt); }
void Preferences::Flush() { _store->Write(); }

}  // namespace Engine
