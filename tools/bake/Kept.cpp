#include "Kept.h"

#include <algorithm>
#include <chrono>
#include <optional>

using nlohmann::json;

namespace Bake {
namespace {

/// A line of JSON, then the bytes.
std::optional<Kept> Find(const Path& file) {
    if (!std::filesystem::exists(file)) return {};
    const std::string text = ReadText(file);
    const auto end = std::ranges::find(text, '\n');
    std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now());
    return Kept{json::parse(text.begin(), end), Bytes(end + 1, text.end())};
}

}  // namespace

Kept MakeOnce(const Path& cache, const std::string& name, uint64_t key, const std::function<Kept()>& make) {
    const Path file = cache / (name + "-" + std::to_string(key));
    if (auto kept = Find(file)) return std::move(*kept);
    // Several builds may want it at the same time: the first makes it, the others wait and take it.
    const FileLock lock(cache / (name + ".lock"));
    if (auto kept = Find(file)) return std::move(*kept);
    Kept made = make();
    const std::string head = made.head.dump() + "\n";
    Bytes whole(head.begin(), head.end());
    whole.insert(whole.end(), made.data.begin(), made.data.end());
    WriteFile(file, whole.data(), whole.size());
    return made;
}

}  // namespace Bake
