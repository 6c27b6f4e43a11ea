// 2,000 sprites of one atlas in view: what the engine does before the graphics driver has its turn, beside a loop that
// does nothing but write the same vertices; and the whole frame, drawn by whatever chip there is.
#include <benchmark/benchmark.h>

#include <cstdio>

#include "Allocations.h"
#include "SharedDisplay.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"

namespace {

constexpr int kSprites = 2000;

// A world with a camera and 2,000 sprites, which most benchmarks here build afresh outside their
// time. They then change something and call Gather, which does the engine's share of a frame
// without a whole Step.
struct Room : World {
    std::vector<SpriteRenderer*> sprites;
    Camera* camera;
    Batcher batcher;

    Room() {
        UseSharedDisplay({1366, 768});
        camera = &GameObject::Create("camera").AddComponent<Camera>();
        camera->GetTransform().SetPosition({0, 0, -10});
        Texture2D* atlas = Texture2D::Create({512, 512});
        atlas->Fill({1, 0.8f, 0.4f});
        atlas->Apply();
        for (int i = 0; i < kSprites; ++i) {
            auto& sprite = GameObject::Create("sprite").AddComponent<SpriteRenderer>();
            // The atlas holds 16 by 16 cells of 32 pixels, so the cells repeat after 256 sprites.
            // Sprite 300 has column 12 and row 18 % 16 = 2, and so the cell at (384, 64).
            sprite.SetSprite(Sprite::Create(atlas, Rect(i % 16 * 32, i / 16 % 16 * 32, 32, 32)));
            // Fifty columns and forty rows, from (-6, -3) to (6.25, 2.85).
            sprite.GetTransform().SetPosition({i % 50 * 0.25f - 6, i / 50 * 0.15f - 3, 0});
            // No two sprites share an order, so the sequence never hangs on how ties are broken.
            sprite.SetSortingOrder(i);
            sprites.push_back(&sprite);
        }
        // One whole frame, so that first-time work is done before a benchmark starts its clock.
        Step(0.033f);
    }
    // Odd frames go right and even ones left by the same amount, so the sprites change in each
    // frame but never wander out of view.
    void Move(int frame) {
        for (SpriteRenderer* sprite : sprites) {
            Transform& transform = sprite->GetTransform();
            const Vector3 p = transform.GetLocalPosition();
            transform.SetLocalPosition({p.x + (frame % 2 ? 0.01f : -0.01f), p.y, p.z});
        }
    }
    void Gather() {
        batcher.Begin(camera->GetProjection());
        GetSystem<RenderSystem>().Gather(*camera, &batcher);
    }
};

void QuietSprites(benchmark::State& state) {
    Room room;
    room.Gather();
    const int64_t before = CountAllocations();
    for (auto _ : state) room.Gather();
    // The sum over all iterations and not a mean, so that even one allocation shows.
    state.counters["allocations"] = static_cast<double>(CountAllocations() - before);
}
BENCHMARK(QuietSprites)->Unit(benchmark::kMicrosecond);

void MovingSprites(benchmark::State& state) {
    Room room;
    int frame = 0;
    for (auto _ : state) {
        // Only the setting of the places is left out; whatever Gather has to do because of them is
        // timed.
        state.PauseTiming();
        room.Move(++frame);
        state.ResumeTiming();
        room.Gather();
    }
}
BENCHMARK(MovingSprites)->Unit(benchmark::kMicrosecond);

/// One thing is carried to the front in each frame.
void OneSpriteReordered(benchmark::State& state) {
    Room room;
    // The highest order in the room is 1,999. The first frame sets 2,001 and each later one goes
    // higher, so the sprite is in front every time and its order is always a new one.
    int order = kSprites;
    for (auto _ : state) {
        room.sprites[0]->SetSortingOrder(++order);
        room.Gather();
    }
}
BENCHMARK(OneSpriteReordered)->Unit(benchmark::kMicrosecond);

/// One thing is put elsewhere in the tree in each frame.
void OneSpriteReparented(benchmark::State& state) {
    Room room;
    int child = 0;
    for (auto _ : state) {
        // Switches between sprites 2 and 1, so the parent differs from the last one in each frame
        // and is never the sprite itself.
        room.sprites[0]->GetTransform().SetParent(&room.sprites[++child % 2 + 1]->GetTransform());
        room.Gather();
    }
}
BENCHMARK(OneSpriteReparented)->Unit(benchmark::kMicrosecond);

/// The same vertices, written by hand from a list that holds nothing else.
void HandWrittenLoop(benchmark::State& state) {
    // All that a quad needs lies together in one list, with no tree, order or component to look
    // up. This gives the floor against which Gather can be measured.
    struct Picture {
        AffineTransform matrix;
        Rect area, texture;
        Color32 color;
    };
    std::vector<Picture> pictures;
    for (int i = 0; i < kSprites; ++i) {
        Picture picture{
            {}, {-0.16f, -0.16f, 0.32f, 0.32f}, {i % 16 / 16.f, 0, 1 / 16.f, 1 / 16.f}, {255, 255, 255, 255}};
        picture.matrix.origin = {i % 50 * 0.25f - 6, i / 50 * 0.15f - 3, 0};
        pictures.push_back(picture);
    }
    std::vector<QuadVertex> vertices(kSprites * 4);
    for (auto _ : state) {
        QuadVertex* corner = vertices.data();
        for (const Picture& p : pictures) {
            // The corners go round from the lower left to the lower right, upper right and upper
            // left, each with the matching corner of the texture.
            const Vector2 low = p.area.Min(), high = p.area.Max(), from = p.texture.Min(), to = p.texture.Max();
            *corner++ = {p.matrix.Point({low.x, low.y}), {from.x, from.y}, p.color};
            *corner++ = {p.matrix.Point({high.x, low.y}), {to.x, from.y}, p.color};
            *corner++ = {p.matrix.Point({high.x, high.y}), {to.x, to.y}, p.color};
            *corner++ = {p.matrix.Point({low.x, high.y}), {from.x, to.y}, p.color};
        }
        // Together these make the compiler treat the vertices as read, so it cannot drop the loop
        // that writes them.
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(HandWrittenLoop)->Unit(benchmark::kMicrosecond);

void WholeFrame(benchmark::State& state) {
    Room room;
    for (auto _ : state) {
        room.Step(0.033f);
        // Within the loop, so the cost of taking the picture is part of the figure.
        benchmark::DoNotOptimize(Display::Get()->TakePicture());
    }
    state.counters["draw calls"] = room.GetSystem<RenderSystem>().GetStatistics().drawCalls;
}
BENCHMARK(WholeFrame)->Unit(benchmark::kMillisecond);

/// A kitchen as the town draws it: 500 pictures from several atlas pages in groups, one in ten of them moving.
void FullRoom(benchmark::State& state) {
    Room room;
    for (SpriteRenderer* sprite : room.sprites) Object::DestroyNow(&sprite->GetGameObject());
    // Move goes through this list, which would otherwise still point to the destroyed sprites.
    room.sprites.clear();
    GameObject& wall = GameObject::Create("wall");
    wall.AddComponent<SpriteRenderer>().SetSprite(Sprite::Find("kitchen-wall"));
    const char* names[] = {"apple", "cup-coral", "bread", "teddy", "stove", "book-star", "flower-red", "milk", "star"};
    for (int i = 0; i < 100; ++i) {
        GameObject& group = GameObject::Create("group");
        group.GetTransform().SetPosition({i % 20 * 0.65f - 6.2f, i / 20 * 1.3f - 3, 0});
        // The column decides and the row only breaks ties: group 45 is in column 5 and row 2 and
        // gets 498. Columns are 100 apart and rows take off at most 4, so no two groups are equal.
        group.AddComponent<SortingGroup>().SetSortingOrder(i % 20 * 100 - i / 20);
        for (int part = 0; part < 5; ++part) {
            auto& sprite = GameObject::Create("part", &group.GetTransform()).AddComponent<SpriteRenderer>();
            // Five different names in each group, wrapping at nine: group 7 takes names 7, 8, 0, 1
            // and 2.
            sprite.SetSprite(Sprite::Find(names[(i + part) % std::size(names)]));
            sprite.GetTransform().SetLocalPosition({part * 0.1f, part * 0.15f});
            sprite.SetSortingOrder(part);
            // The first part of every second group, 50 of 500, is all that Move will touch.
            if (part == 0 && i % 2 == 0) room.sprites.push_back(&sprite);
        }
    }
    room.Step(0.033f);
    if (const char* folder = std::getenv("SAVE_PICTURES"))
        Display::Get()->TakePicture().SavePng(std::string(folder) + "/FullRoom.png");
    int frame = 0;
    for (auto _ : state) {
        room.Move(++frame);
        room.Gather();
    }
    state.counters["draw calls"] = room.GetSystem<RenderSystem>().GetStatistics().drawCalls;
}
BENCHMARK(FullRoom)->Unit(benchmark::kMicrosecond);

}  // namespace
