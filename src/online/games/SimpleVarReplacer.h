#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Services {

/// Fills the gaps in a text: "{name}" becomes the value of that name.
class SimpleVarReplacer {
public:
    using Pairs = std::vector<std::pair<std::string, std::string>>;

    /// The name comes without braces. A later value for it takes the place of the first one.
    void AddEntry(const std::string& key, std::string value);
    /// One pair after another: gaps in a value are filled by the pairs behind it. Unknown gaps stay.
    std::string Replace(std::string input) const;
    /// The gaps with their braces, in the order in which their names came.
    const Pairs& GetReplacementList() const { return _replacementList; }

private:
    Pairs _replacementList;
};

}  // namespace Services
