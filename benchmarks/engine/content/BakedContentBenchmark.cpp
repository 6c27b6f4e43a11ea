/*
 * Times the opening of the baked content, and the loading of all its pages and all its sounds from
 * content opened once beforehand.
 */
#include "engine/content/BakedContent.h"

#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

void OpenContent(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(BakedContent::Open());
}
BENCHMARK(OpenContent)->Unit(benchmark::kMillisecond);

/// What the first room waits for before it can be drawn.
void LoadEveryPage(benchmark::State& state) {
    const auto content = BakedContent::Open();
    size_t bytes = 0;
    for (auto _ : state) {
        for (const BakedPage& page : content->Pages()) {
            benchmark::DoNotOptimize(content->LoadPage(page));
            // Counts four bytes a pixel, so the rate is that of finished pixels and not of stored
            // bytes. A page of 1024 by 1024 adds 4,194,304.
            bytes += size_t(page.width) * page.height * 4;
        }
    }
    state.SetBytesProcessed(int64_t(bytes));
}
BENCHMARK(LoadEveryPage)->Unit(benchmark::kMillisecond);

void LoadEverySound(benchmark::State& state) {
    const auto content = BakedContent::Open();
    for (auto _ : state) {
        for (const BakedSound& sound : content->Sounds()) benchmark::DoNotOptimize(content->LoadSound(sound));
    }
}
BENCHMARK(LoadEverySound)->Unit(benchmark::kMillisecond);

}  // namespace
