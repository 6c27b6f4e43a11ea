/*
 * Times the writing and reading of one large save through the records, and beside it the JSON
 * library alone on the same text. The gap between the two is what the records cost. All four end
 * in Count, which turns the iterations into bytes per second.
 */
#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "engine/reflection/Json.h"
#include "engine/reflection/JsonRecords.h"

using namespace Tests;

namespace {

/// A save of some 110 KB.
JsonSave LargeSave() {
    JsonSave save;
    for (int i = 0; i < 1000; ++i) {
        JsonEntry& entry = save._entries.emplace_back();
        entry.Key = "Icons/game-" + std::to_string(i) + ".png";
        // The cast wraps, so entry 256 is filled with 0 again, as entry 0 is.
        entry.FileBytes.assign(16, static_cast<uint8_t>(i));
        entry.Weight = static_cast<float>(i) / 7;
    }
    return save;
}

void Count(benchmark::State& state, const std::string& text) {
    // Called after the timed loop, when the number of iterations is complete.
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}

void WriteJson(benchmark::State& state) {
    JsonSave save = LargeSave();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Write(save));
    Count(state, Json::Write(save));
}
void ReadJson(benchmark::State& state) {
    JsonSave save = LargeSave();
    const std::string text = Json::Write(save);
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read<JsonSave>(text));
    Count(state, text);
}

// The library alone, without any record.
void WriteJsonOfTheLibrary(benchmark::State& state) {
    JsonSave save = LargeSave();
    const std::string text = Json::Write(save);
    // Parsed ahead of the loop, so that only dump is timed.
    const auto tree = nlohmann::json::parse(text);
    for (auto _ : state) benchmark::DoNotOptimize(tree.dump());
    Count(state, text);
}
void ReadJsonOfTheLibrary(benchmark::State& state) {
    JsonSave save = LargeSave();
    const std::string text = Json::Write(save);
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(text));
    Count(state, text);
}

BENCHMARK(WriteJson);
BENCHMARK(WriteJsonOfTheLibrary);
BENCHMARK(ReadJson);
BENCHMARK(ReadJsonOfTheLibrary);

}  // namespace
