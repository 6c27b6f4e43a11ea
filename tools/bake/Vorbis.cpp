#include "Vorbis.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <stdexcept>

namespace Bake {
namespace {

/// 0 to 1. At this one nobody tells the music from its original on a tablet.
constexpr float kQuality = 0.4f;

class Packer {
public:
    Packer(int channels, int sampleRate) {
        vorbis_info_init(&_info);
        if (vorbis_encode_init_vbr(&_info, channels, sampleRate, kQuality))
            throw std::runtime_error("there is no Vorbis for " + std::to_string(sampleRate) + " samples a second");
        vorbis_comment_init(&_comment);
        vorbis_analysis_init(&_state, &_info);
        vorbis_block_init(&_state, &_block);
        ogg_stream_init(&_stream, 1);
        ogg_packet packets[3];
        vorbis_analysis_headerout(&_state, &_comment, &packets[0], &packets[1], &packets[2]);
        for (ogg_packet& packet : packets) ogg_stream_packetin(&_stream, &packet);
        TakePages(ogg_stream_flush);
    }
    ~Packer() {
        ogg_stream_clear(&_stream);
        vorbis_block_clear(&_block);
        vorbis_dsp_clear(&_state);
        vorbis_comment_clear(&_comment);
        vorbis_info_clear(&_info);
    }

    /// None at the end.
    void Add(const float* samples, size_t frames) {
        float** channels = vorbis_analysis_buffer(&_state, int(frames));
        for (size_t i = 0; i < frames; i++)
            for (int c = 0; c < _info.channels; c++) channels[c][i] = samples[i * size_t(_info.channels) + size_t(c)];
        vorbis_analysis_wrote(&_state, int(frames));
        while (vorbis_analysis_blockout(&_state, &_block) == 1) {
            vorbis_analysis(&_block, nullptr);
            vorbis_bitrate_addblock(&_block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&_state, &packet)) {
                ogg_stream_packetin(&_stream, &packet);
                TakePages(ogg_stream_pageout);
            }
        }
    }

    Bytes packed;

private:
    void TakePages(int (*take)(ogg_stream_state*, ogg_page*)) {
        ogg_page page;
        while (take(&_stream, &page)) {
            packed.insert(packed.end(), page.header, page.header + page.header_len);
            packed.insert(packed.end(), page.body, page.body + page.body_len);
        }
    }

    vorbis_info _info;
    vorbis_comment _comment;
    vorbis_dsp_state _state;
    vorbis_block _block;
    ogg_stream_state _stream;
};

}  // namespace

Bytes PackVorbis(const std::vector<float>& samples, int channels, int sampleRate) {
    Packer packer(channels, sampleRate);
    constexpr size_t kStep = 4096;
    const size_t frames = samples.size() / size_t(channels);
    for (size_t at = 0; at < frames; at += kStep)
        packer.Add(&samples[at * size_t(channels)], std::min(kStep, frames - at));
    packer.Add(nullptr, 0);
    return std::move(packer.packed);
}

}  // namespace Bake
