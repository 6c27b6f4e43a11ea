#pragma once

#include <string>
#include <string_view>

#include "framework/Namespaces.h"

namespace Framework::Utility {

/// Finds the texts behind their 64-bit hashes, for those that have been added.
class StringRemapper {
public:
    /// Remembers the text and answers its hash.
    static int64_t Add(const std::string& str);
    static int64_t GetHash(std::string_view str);
    /// None for a hash that nothing was added under.
    static const std::string* GetFromId(int64_t fileId);
};

}  // namespace Framework::Utility
