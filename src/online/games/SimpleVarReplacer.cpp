#include "online/games/SimpleVarReplacer.h"

#include "framework/core/Debug.h"

namespace Services {
namespace {

constexpr size_t kMostCharacters = 1 << 16;  // values that hold each other would fill the memory

}  // namespace

void SimpleVarReplacer::AddEntry(const std::string& key, std::string value) {
    const std::string gap = "{" + key + "}";
    for (auto& [known, replacement] : _replacementList)
        if (known == gap) {
            replacement = std::move(value);
            return;
        }
    _replacementList.emplace_back(gap, std::move(value));
}

std::string SimpleVarReplacer::Replace(std::string input) const {
    for (const auto& [gap, value] : _replacementList)
        for (size_t at = input.find(gap); at != std::string::npos; at = input.find(gap, at + value.size())) {
            input.replace(at, gap.size(), value);
            if (input.size() <= kMostCharacters) continue;
            Framework::Debug::LogError("A link grows without end at " + gap);
            return {};
        }
    return input;
}

}  // namespace Services
