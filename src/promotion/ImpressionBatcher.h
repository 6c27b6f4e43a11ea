#pragma once

#include <string>
#include <vector>

namespace Services {

/// Games that were seen in one place, in the order in which they were.
struct BundledImpressionData {
    /// Reports have room for no more.
    static constexpr size_t kMostCharacters = 99;

    std::string Sender;
    /// Short names of the games, and which of several pictures each was shown with, or -1.
    std::vector<std::string> Targets;
    std::vector<int> Indexes;

    /// "a1:0;b2:-1"
    std::string GetTargetString() const;
    /// False, and no change, where the text would grow too long.
    bool TryAdd(const std::string& target, int abIndex);
};

/// Collects what was seen, so that it is reported in few pieces.
class ImpressionBatcher {
public:
    void AddImpression(const std::string& sender, int abIndex, const std::string& targetGame);
    const std::vector<BundledImpressionData>& IterateImpressions() const { return _bundledImpressions; }
    void ClearImpressions() { _bundledImpressions.clear(); }

private:
    std::vector<BundledImpressionData> _bundledImpressions;
};

}  // namespace Services
