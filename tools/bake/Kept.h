#pragma once

#include <nlohmann/json.hpp>

#include "Files.h"

namespace Bake {

/// Something that took long to make: what is to know about it, and its bytes.
struct Kept {
    nlohmann::json head;
    Bytes data;
};

/// Takes it from the folder where all copies of this project keep what they have made, or makes it. The key stands for
/// everything that it depends on besides its name.
Kept MakeOnce(const Path& cache, const std::string& name, uint64_t key, const std::function<Kept()>& make);

}  // namespace Bake
