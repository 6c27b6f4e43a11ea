#include "promotion/ImpressionBatcher.h"

namespace Services {

std::string BundledImpressionData::GetTargetString() const {
    std::string text;
    for (size_t i = 0; i < Targets.size(); ++i) text += (i ? ";" : "") + Targets[i] + ":" + std::to_string(Indexes[i]);
    return text;
}

bool BundledImpressionData::TryAdd(const std::string& target, int abIndex) {
    Targets.push_back(target);
    Indexes.push_back(abIndex);
    if (GetTargetString().size() <= kMostCharacters) return true;
    Targets.pop_back();
    Indexes.pop_back();
    return false;
}

void ImpressionBatcher::AddImpression(const std::string& sender, int abIndex, const std::string& targetGame) {
    for (BundledImpressionData& bundle : _bundledImpressions)
        if (bundle.Sender == sender && bundle.TryAdd(targetGame, abIndex)) return;
    _bundledImpressions.push_back({sender, {targetGame}, {abIndex}});
}

}  // namespace Services
