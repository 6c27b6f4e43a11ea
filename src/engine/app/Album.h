#pragma once

#include <filesystem>
#include <vector>

#include "engine/core/World.h"

namespace Engine {

/// Keeps pictures of the screen at chosen moments, for those who can't watch.
class Album : public FrameSystem {
public:
    Album() : FrameSystem({FramePhase::EndOfFrame}) {}

    /// In seconds since the world began, in rising order. The files are named after the scene and the moment.
    std::vector<float> moments;
    std::filesystem::path folder;

    /// How many pictures there are.
    size_t GetCount() const { return _count; }

    void Run(FramePhase phase) override;

private:
    size_t _next = 0, _count = 0;
};

}  // namespace Engine
