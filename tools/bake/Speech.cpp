#include "Speech.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <stdexcept>

extern "C" {
#include <flite/flite.h>
cst_voice* register_cmu_us_slt(const char* folder);
cst_voice* register_cmu_us_rms(const char* folder);
}

namespace Bake {

Samples Speak(const std::string& sounds, const std::string& speaker, float pitch, float slowness, int& sampleRate) {
    // The speakers are the library's own and shared by all who ask.
    static std::mutex lock;
    const std::lock_guard guard(lock);
    static const bool isReady = flite_init() >= 0;
    if (!isReady || (speaker != "woman" && speaker != "man"))
        throw std::runtime_error("there is no speaker \"" + speaker + "\"");
    static cst_voice* const woman = register_cmu_us_slt(nullptr);
    static cst_voice* const man = register_cmu_us_rms(nullptr);
    cst_voice* voice = speaker == "woman" ? woman : man;
    flite_feat_set_float(voice->features, "int_f0_target_mean", pitch);
    flite_feat_set_float(voice->features, "duration_stretch", slowness);

    srand(1);  // the speakers breathe by chance: let it be the same each time
    const std::unique_ptr<cst_utterance, decltype(&delete_utterance)> spoken(
        flite_synth_phones(("pau " + sounds + " pau").c_str(), voice), delete_utterance);
    const cst_wave* wave = spoken ? utt_wave(spoken.get()) : nullptr;
    if (!wave) throw std::runtime_error("\"" + sounds + "\" can't be spoken");
    sampleRate = wave->sample_rate;
    Samples samples(size_t(wave->num_samples));
    for (size_t i = 0; i < samples.size(); i++) samples[i] = float(wave->samples[i]) / 32768;
    // It starts at once: a child hears who was touched.
    const auto audible = [](float sample) { return std::abs(sample) > 0.01f; };
    samples.erase(std::find_if(samples.rbegin(), samples.rend(), audible).base(), samples.end());
    samples.erase(samples.begin(), std::ranges::find_if(samples, audible));
    const size_t fade = std::min(samples.size(), size_t(wave->sample_rate) / 200);
    for (size_t i = 0; i < fade; i++) samples[i] *= Rise(float(i) / float(fade));
    return samples;
}

}  // namespace Bake
