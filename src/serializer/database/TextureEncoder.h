#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/device/Stream.h"
#include "engine/graphics/Texture2D.h"

namespace FastSerializer {

/// A texture as sibling apps can read it: size, sampling and pixels in one entry.
class TextureEncoder {
public:
    /// Only textures whose pixels the program may read.
    static bool CanSerialize(const Texture2D& texture) { return texture.IsReadable(); }
    /// Writes an entry at the stream's position. The pool is lent for staging.
    static void Serialize(const Texture2D& texture, Engine::Stream& stream, std::vector<uint8_t>& pool);
    /// Reads an entry of at most `available` bytes. None, and an error line, where it is damaged; pixels that are
    /// missing at its end are transparent. The texture's pixels can't be read by the program.
    static Texture2D* Deserialize(Engine::Stream& stream, int64_t available, std::vector<uint8_t>& pool);
    /// The name of the texture in an entry, or none where it is damaged. The stream then stands before the pixels.
    static std::optional<std::string> ReadName(Engine::Stream& stream, int64_t available, std::vector<uint8_t>& pool);
};

}  // namespace FastSerializer
