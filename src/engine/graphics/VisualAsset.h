#pragma once

#include "engine/core/Object.h"

namespace Engine {

/// Base of the things that renderers share: textures, sprites, materials.
class VisualAsset : public Object {
public:
    /// Rises when any of them dies or changes the looks of those who share it. What was worked out from them is good
    /// while it is the same.
    static uint32_t GetChangeCount() { return _changeCount; }

protected:
    static void NoteChange() { ++_changeCount; }
    void Dispose() override { NoteChange(); }

private:
    static inline uint32_t _changeCount = 1;
};

}  // namespace Engine
