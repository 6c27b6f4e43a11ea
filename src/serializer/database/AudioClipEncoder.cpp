#include "serializer/database/AudioClipEncoder.h"

#include "engine/core/Guard.h"
#include "serializer/database/EntryHeader.h"

namespace FastSerializer {
namespace {

constexpr int32_t kSmallestSoundHeader = 17;
constexpr float kLoudest = 32767;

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
    const std::vector<float> samples = clip.GetSamples();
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
    // Sounds often peak a little above 1; without the limit that would come back as a crack.
    std::vector<int16_t> stored(samples.size());
    std::transform(samples.begin(), samples.end(), stored.begin(),
                   [](float sample) { return static_cast<int16_t>(std::clamp(sample, -1.f, 1.f) * kLoudest); });
    stream.Write(stored.data(), 2 * stored.size());
}

AudioClip* AudioClipEncoder::Deserialize(Engine::Stream& stream, int64_t available, std::vector<uint8_t>& pool) {
    auto reader = ReadEntryHeader(stream, pool, kSmallestSoundHeader, available);
    std::optional<SoundHeader> header;
    if (reader) Engine::Guarded(nullptr, "A saved sound's header is damaged", [&] { header.emplace(*reader); });
    if (!header || !header->IsSound(available - reader->GetLength() - 4)) {
        Engine::Log::Error("A saved sound is damaged and can't be played");
        return nullptr;
    }
    std::vector<uint8_t> data(2 * static_cast<size_t>(header->sampleCount));
    if (ReadBytes(stream, data) < data.size())
        Engine::Log::Warning("The saved sound " + header->name + " is cut short; the rest is silent");
    std::vector<float> samples(static_cast<size_t>(header->sampleCount));
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = static_cast<float>(static_cast<int16_t>(data[2 * i] | data[2 * i + 1] << 8)) / kLoudest;
    return &AudioClip::Create(header->name, header->channels, header->frequency, samples);
}

}  // namespace FastSerializer
