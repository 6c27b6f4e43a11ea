/*
 * Times the copying of a template tree whose components refer to other objects of the same tree.
 * The tree is built once, and each copy is thrown away before the next is made.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Copy.h"
#include "engine/core/TestParts.h"
#include "engine/core/World.h"

using namespace Tests;

/// A template of 20 objects, half of them with a component that refers to its neighbours.
static void CopyTemplateOf20Objects(benchmark::State& state) {
    World world;
    GameObject& root = GameObject::CreateTemplate("cupboard");
    GameObject* last = &root;
    for (int i = 1; i < 20; ++i) {
        GameObject& object = GameObject::CreateTemplate("drawer");
        // Drawers 4, 8, 12 and 16 hang on the root again and the others on the drawer before, as
        // in 4-5-6-7.
        object.GetTransform().SetParent(&(i % 4 ? *last : root).GetTransform(), Keep::LocalPlacement);
        if (i % 2) {
            ToyStove& stove = object.AddComponent<ToyStove>();
            stove.plate = last;
            stove.pots = {last, &root};
        }
        last = &object;
    }
    for (auto _ : state) {
        GameObject& copy = Copy(root);
        state.PauseTiming();
        // Outside the time, so copies neither pile up nor count.
        Object::DestroyNow(&copy);
        world.Step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK(CopyTemplateOf20Objects)->Unit(benchmark::kMicrosecond);
