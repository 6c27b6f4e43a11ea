#pragma once

#include "engine/Marks.h"

namespace Framework::Core {

/// Names a component by its place in a file and by the scene that it belongs to.
struct RECORD ComponentIdentifier {
    int64_t IdentifierInFile = 0;
    int32_t SceneIdentifier = 0;

    static const ComponentIdentifier Invalid;
    static const ComponentIdentifier Uninitialized;

    bool operator==(const ComponentIdentifier&) const = default;
    int32_t GetHashCode() const {
        const int32_t folded = static_cast<int32_t>(IdentifierInFile) ^ static_cast<int32_t>(IdentifierInFile >> 32);
        return folded * 397 ^ SceneIdentifier;
    }
};
inline const ComponentIdentifier ComponentIdentifier::Invalid{0, 0};
inline const ComponentIdentifier ComponentIdentifier::Uninitialized{-1, -1};

}  // namespace Framework::Core
