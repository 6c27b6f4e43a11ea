/*
 * Renders notes with FluidSynth straight into two buffers, with no sound device involved.
 * PlayInstrument makes a synthesiser of its own for each call, loads fonts until Choose finds the
 * instrument, and turns the notes into a sorted list of key actions. Between two actions it
 * renders the samples that lie there, so the position in the buffers is the clock. Calls may run
 * on several threads: creating, loading and deleting take readingLock, while playing doesn't.
 */
#include "Instrument.h"

#include <fluidsynth.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <mutex>
#include <stdexcept>

namespace Bake {
namespace {

/// An instrument is taken from the first font that has it.
const char* const kFonts[] = {"/usr/share/sounds/sf3/MuseScore_General_Lite.sf3",
                              "/usr/share/sounds/sf2/FluidR3_GS.sf2"};

/// Synthesisers share the samples they have read, and don't do so safely while others read.
std::mutex readingLock;

using Settings = std::unique_ptr<fluid_settings_t, decltype(&delete_fluid_settings)>;
using Synth = std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)>;

Settings MakeSettings(float room, int sampleRate) {
    Settings settings(new_fluid_settings(), delete_fluid_settings);
    const auto set = [&](const char* name, double value) { fluid_settings_setnum(settings.get(), name, value); };
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);  // only the instrument that plays
    fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
    fluid_settings_setint(settings.get(), "synth.reverb.active", room > 0);
    // How many voices may sound at once; beyond that the synthesiser takes them from notes that
    // still ring.
    fluid_settings_setint(settings.get(), "synth.polyphony", 512);
    set("synth.sample-rate", sampleRate);
    set("synth.reverb.room-size", 0.55);
    set("synth.reverb.damp", 0.35);
    set("synth.reverb.width", 0.8);
    set("synth.reverb.level", 0.7);
    return settings;
}

// Puts the first preset with exactly this name on channel 0, the one that all notes are played on.
// Selecting it also loads its samples, so this has to happen under readingLock.
bool Choose(fluid_synth_t* synth, int font, const std::string& instrument) {
    fluid_sfont_t* opened = fluid_synth_get_sfont_by_id(synth, font);
    fluid_sfont_iteration_start(opened);
    while (fluid_preset_t* preset = fluid_sfont_iteration_next(opened)) {
        if (instrument != fluid_preset_get_name(preset)) continue;
        fluid_synth_program_select(synth, 0, font, fluid_preset_get_banknum(preset), fluid_preset_get_num(preset));
        return true;
    }
    return false;
}

// `at` counts samples from the beginning. Letting a key go needs no strength.
struct Action {
    size_t at;
    bool starts;
    int key, strength;
};

}  // namespace

// A font that is missing adds the largest number there is instead of an error, so installing it
// later changes the text too.
std::string FingerprintOfInstruments() {
    std::string sizes;
    for (const char* font : kFonts) {
        std::error_code missing;
        sizes += std::to_string(std::filesystem::file_size(font, missing)) + " ";
    }
    return sizes;
}

Recording PlayInstrument(const std::string& instrument, const std::vector<PlayedNote>& notes, double seconds,
                         float room, int sampleRate) {
    // The log functions belong to the whole library, so they are set once, by whichever thread
    // comes first. Errors are still printed, as their level isn't in the list.
    static const bool isQuiet = [] {
        for (const int level : {FLUID_WARN, FLUID_INFO, FLUID_DBG}) fluid_set_log_function(level, nullptr, nullptr);
        return true;
    }();
    (void)isQuiet;
    // Declared before the synthesiser, which uses the settings until it is deleted, and so
    // destroyed after it.
    const Settings settings = MakeSettings(room, sampleRate);
    std::unique_lock reading(readingLock);
    const Synth synth(new_fluid_synth(settings.get()), [](fluid_synth_t* used) {
        const std::lock_guard dropping(readingLock);
        delete_fluid_synth(used);
    });
    // Stops at the first font that has the instrument; the later ones are then not even opened.
    const bool found = std::ranges::any_of(kFonts, [&](const char* file) {
        const int font = fluid_synth_sfload(synth.get(), file, 0);
        if (font == FLUID_FAILED) throw std::runtime_error(std::string(file) + " is missing");
        return Choose(synth.get(), font, instrument);
    });
    // From here on instruments can play side by side. It has to come before the next throw: that
    // deletes the synthesiser, and its deleter takes the same lock.
    reading.unlock();
    if (!found) throw std::runtime_error("there is no instrument \"" + instrument + "\"");
    constexpr int kReverb = 91;
    // How much of the channel goes into the reverb, from 0 to 127: a room of 0.5 gives 63.
    fluid_synth_cc(synth.get(), 0, kReverb, int(127 * room));

    std::vector<Action> actions;
    for (const PlayedNote& note : notes) {
        // A start at 1.5 seconds is sample 66150 at a rate of 44100.
        actions.push_back({size_t(note.start * sampleRate), true, note.key, note.strength});
        actions.push_back({size_t(note.end * sampleRate), false, note.key, 0});
    }
    // A key is let go before it is struck again.
    std::ranges::stable_sort(actions, {}, [](const Action& a) { return std::pair(a.at, a.starts); });

    const size_t length = size_t(seconds * sampleRate);
    Recording played{Samples(length), Samples(length)};
    size_t at = 0;
    // Renders from where the last call stopped up to `end`. Actions at the same sample render
    // nothing between them, and those past the length change nothing that is heard.
    const auto playUntil = [&](size_t end) {
        end = std::min(end, length);
        if (end <= at) return;
        fluid_synth_write_float(synth.get(), int(end - at), played.left.data() + at, 0, 1, played.right.data() + at, 0,
                                1);
        at = end;
    };
    for (const Action& action : actions) {
        playUntil(action.at);
        if (action.starts)
            fluid_synth_noteon(synth.get(), 0, action.key, action.strength);
        else
            fluid_synth_noteoff(synth.get(), 0, action.key);
    }
    // What rings on after the last action, or plain silence if there are no notes.
    playUntil(length);
    return played;
}

}  // namespace Bake
