#include "serializer/database/AudioClipEncoder.h"

#include "engine/core/Guard.h"
#include "serializer/database/EntryHeader.h"

namespace FastSerializer {
namespace {

constexpr int32_t kSmallestSoundHeader = 17;

struct SoundHeader {
    std::string name;
    int32_t sampleCount;  // of all channels together
    int channels;
    int32_t frequency;

    explicit SoundHeader(SerializationReader& reader)
        : name(reader.ReadString()),
          sampleCount(reader.ReadInt()),
          channels(reader.ReadByte()),
          frequency(reader.ReadInt()) {}
    bool IsSound(int64_t available) const {
        return (channels == 1 || channels == 2) && frequency > 0 && sampleCount >= 0 && sampleCount % channels == 0 &&
               2 * int64_t(sampleCount) <= available;
    }
};

}  // namespace

void AudioClipEncoder::Serialize(const AudioClip& clip, Engine::Stream& stream, std::vector<uint8_t>& pool) {
    const AudioClip::Samples samples = clip.GetSamples();
    if (samples.empty() && clip.GetSampleCount() > 0) {
        Engine::Log::Warning("Could not serialize " + clip.ToText());
        return;
    }
    WriteEntryHeader(stream, pool, [&](SerializationWriter& writer) {
        writer.WriteString(clip.GetName());
        writer.WriteInt(static_cast<int32_t>(samples.size()));
        writer.WriteByte(static_cast<uint8_t>(clip.GetChannels()));
        writer.WriteInt(clip.GetFrequency());
    });
    stream.Write(samples.data(), samples.size() * sizeof(samples[0]));
}

AudioClip* AudioClipEncoder::Deserialize(Engine::Stream& stream, int64_t available, std::vector<uint8_t>& pool) {
    auto reader = ReadEntryHeader(stream, pool, kSmallestSoundHeader, available);
    std::optional<SoundHeader> header;
    if (reader) Engine::Guarded(nullptr, "A saved sound's header is damaged", [&] { header.emplace(*reader); });
    if (!header || !header->IsSound(available - reader->GetLength() - 4)) {
        Engine::Log::Error("A saved sound is damaged and can't be played");
        return nullptr;
    }
    AudioClip::Samples samples(static_cast<size_t>(header->sampleCount));
    const std::span bytes(reinterpret_cast<uint8_t*>(samples.data()), samples.size() * sizeof(samples[0]));
    if (ReadBytes(stream, bytes) < bytes.size())
        Engine::Log::Warning("The saved sound " + header->name + " is cut short; the rest is silent");
    return &AudioClip::Create(header->name, header->channels, header->frequency, std::move(samples));
}

}  // namespace FastSerializer
