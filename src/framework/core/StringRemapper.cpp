/*
 * Keeps added texts in one map for the whole program, so that a hash alone leads back to its text.
 */
#include "framework/core/StringRemapper.h"

#include <unordered_map>

#include "engine/reflection/Type.h"

namespace Framework::Utility {
namespace {
std::unordered_map<int64_t, std::string> remapper;
}

int64_t StringRemapper::GetHash(std::string_view str) { return Engine::GetInt64Hash(str); }

int64_t StringRemapper::Add(const std::string& str) {
    const int64_t hash = GetHash(str);
    // Two texts with one hash share an entry, and the later replaces the earlier.
    remapper.insert_or_assign(hash, str);
    return hash;
}

const std::string* StringRemapper::GetFromId(int64_t fileId) {
    const auto found = remapper.find(fileId);
    return found != remapper.end() ? &found->second : nullptr;
}

}  // namespace Framework::Utility
