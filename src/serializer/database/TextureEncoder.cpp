#include "serializer/database/TextureEncoder.h"

#include "engine/core/Guard.h"
#include "serializer/database/EntryHeader.h"

namespace FastSerializer {
namespace {

constexpr int32_t kSmallestPictureHeader = 22;

/// The bytes of all levels, each half the size of the one before; without mipmaps, of the first alone.
int64_t CountBytes(Vector2Int size, TextureFormat format, bool hasMipmaps) {
    int64_t bytes = 0;
    for (;;) {
        bytes += int64_t(size.x) * size.y * BytesPerPixel(format);
        if (!hasMipmaps || (size.x == 1 && size.y == 1)) return bytes;
        size = {std::max(size.x / 2, 1), std::max(size.y / 2, 1)};
    }
}

struct PictureHeader {
    std::string name;
    Vector2Int size;
    TextureSampling sampling;
    bool hasMipmaps;
    TextureFormat format;
    int32_t length;

    explicit PictureHeader(SerializationReader& reader) {
        name = reader.ReadString();
        size.x = reader.ReadUShort();
        size.y = reader.ReadUShort();
        sampling.anisotropicLevel = reader.ReadByte();
        sampling.wrapU = static_cast<TextureWrap>(reader.ReadByte());
        sampling.wrapV = static_cast<TextureWrap>(reader.ReadByte());
        reader.ReadByte();  // the third axis, which flat textures do not have
        hasMipmaps = reader.ReadByte() == 1;
        format = static_cast<TextureFormat>(reader.ReadByte());
        length = reader.ReadInt();
    }
    bool IsSound(int64_t available) const {
        const bool isKnown = format == TextureFormat::Rgba8 || format == TextureFormat::Alpha8;
        return isKnown && size.x > 0 && size.y > 0 && length == CountBytes(size, format, hasMipmaps) &&
               length <= available;
    }
};

}  // namespace

void TextureEncoder::Serialize(const Texture2D& texture, Engine::Stream& stream, std::vector<uint8_t>& pool) {
    const auto data = texture.GetRawData();
    WriteEntryHeader(stream, pool, [&](SerializationWriter& writer) {
        writer.WriteString(texture.GetName());
        writer.WriteUShort(static_cast<uint16_t>(texture.GetWidth()));
        writer.WriteUShort(static_cast<uint16_t>(texture.GetHeight()));
        writer.WriteByte(texture.sampling.anisotropicLevel);
        writer.WriteByte(static_cast<uint8_t>(texture.sampling.wrapU));
        writer.WriteByte(static_cast<uint8_t>(texture.sampling.wrapV));
        writer.WriteByte(static_cast<uint8_t>(texture.sampling.wrapU));
        writer.WriteByte(texture.GetMipCount() > 1);
        writer.WriteByte(static_cast<uint8_t>(texture.GetFormat()));
        writer.WriteInt(static_cast<int32_t>(data.size()));
    });
    stream.Write(data.data(), data.size());
}

std::optional<std::string> TextureEncoder::ReadName(Engine::Stream& stream, int64_t available,
                                                    std::vector<uint8_t>& pool) {
    auto reader = ReadEntryHeader(stream, pool, kSmallestPictureHeader, available);
    std::optional<std::string> name;
    if (reader) Engine::Guarded(nullptr, "A saved texture's header is damaged", [&] { name = reader->ReadString(); });
    return name;
}

Texture2D* TextureEncoder::Deserialize(Engine::Stream& stream, int64_t available, std::vector<uint8_t>& pool) {
    auto reader = ReadEntryHeader(stream, pool, kSmallestPictureHeader, available);
    std::optional<PictureHeader> header;
    if (reader) Engine::Guarded(nullptr, "A saved texture's header is damaged", [&] { header.emplace(*reader); });
    if (!header || !header->IsSound(available - reader->GetLength() - 4)) {
        Engine::Log::Error("A saved texture is damaged and can't be shown");
        return nullptr;
    }
    std::vector<uint8_t> data(static_cast<size_t>(header->length));
    if (ReadBytes(stream, data) < data.size())
        Engine::Log::Warning("The saved texture " + header->name + " is cut short; the rest is transparent");
    Texture2D* texture =
        Texture2D::Create(header->size, header->format, header->hasMipmaps ? Texture2D::CountLevels(header->size) : 1);
    if (!texture) return nullptr;
    texture->SetName(header->name);
    texture->sampling = header->sampling;
    texture->SetRawData(data);
    texture->Apply();
    texture->ReleasePixels();
    return texture;
}

}  // namespace FastSerializer
