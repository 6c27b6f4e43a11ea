#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "TestWorld.h"
#include "engine/content/TestContent.h"
#include "engine/core/TestParts.h"

using namespace Tests;

namespace {

/// A room of 1,000 objects as content has them: a third of them templates with changes, the others with components,
/// fields and references.
std::string MakeRoom() {
    std::string room = "[\n";
    for (int i = 0; i < 250; ++i) {
        const std::string n = std::to_string(i);
        room += R"(    {"name": "shelf )" + n + R"(", "at": [)" + n + R"(, 0.25], "layer": "L_FLOOR",
     "ToyStove": {"heatSeconds": 2.5, "label": "old", "tint": "#FF7F6B", "plate": "cup", "pots": ["cup", "jar"]},
     "children": [
         {"template": "cup", "at": [0.25, 1.5], "angle": 15, "tint": "#8CCBF2"},
         {"name": "jar", "at": [-0.5, 1.5], "ToyStove": {"heat": "Hot", "neighbour": "shelf )" +
                n + R"("}},
         {"name": "spoon", "at": [0, 1.5, 0.1], "ToyStove": {"recipe": {"dish": "soup", "minutes": [1, 2, 3]}}}
     ]})" + (i < 249 ? ",\n" : "\n");
    }
    return room + "]\n";
}

}  // namespace

/// What the JSON library alone takes for the same file. Aim: a loaded scene takes at most twice as long.
static void ParseSceneOf1000Objects(benchmark::State& state) {
    const std::string room = MakeRoom();
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(room));
    state.counters["KB"] = static_cast<double>(room.size()) / 1024;
}
BENCHMARK(ParseSceneOf1000Objects)->Unit(benchmark::kMillisecond);

static void LoadSceneOf1000Objects(benchmark::State& state) {
    TestWorld world;
    TestContent content;
    content.Write("templates/cup.json", R"({"ToyStove": {"label": "cup"}})");
    content.Write("scenes/room.json", MakeRoom());
    ContentScenes scenes;
    for (auto _ : state) {
        std::vector<GameObject*> roots;
        scenes.Read("room", roots);
        state.PauseTiming();
        for (GameObject* root : roots) Object::DestroyNow(root);
        world.Step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK(LoadSceneOf1000Objects)->Unit(benchmark::kMillisecond);
