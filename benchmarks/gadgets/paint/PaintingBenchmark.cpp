// The art room: strokes on easel, wall and blackboard, a frame with the stage's screen on, and what a canvas adds to a
// save.
#include <benchmark/benchmark.h>

#include "SharedDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/MemoryStream.h"
#include "engine/graphics/Camera.h"
#include "gadgets/paint/Blackboard.h"
#include "gadgets/paint/GraffitiWall.h"
#include "gadgets/paint/PaintableArea.h"
#include "gadgets/paint/StageCamera.h"
#include "serializer/streams/RuntimePrefab.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

namespace {

using namespace Framework::Core;
using namespace Framework::Custom;

// A fresh art room for each benchmark. The members are built in the order of their declaration,
// before the constructor's body runs: the device needs the folder's path, and the town is opened
// into a world that already exists. Two seconds then pass so that the room has settled before
// anyone paints.
struct ArtRoom {
    ArtRoom() {
        UseSharedDisplay({1366, 768});
        OpenTown(world, "ArtRoom");
        world.Run(2);
    }
    // Dereferences the first match, so it may only be asked for things that the room is sure to
    // contain.
    template <class T>
    T& Find() {
        return *world.scenes.FindFirst<T>();
    }
    /// To and fro over a board, from its middle.
    float GetWay() { return static_cast<float>(++_steps % 50) / 50 - 0.5f; }
    void Draw() { Camera::GetMain()->Render(); }

    const TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;

private:
    // Counts the calls of GetWay. The first gives 1 / 50 - 0.5 = -0.48, the 49th gives 0.48, and
    // the 50th starts again at -0.5, so successive strokes hit different places.
    int _steps = 0;
};

void CanvasStroke(benchmark::State& state) {
    ArtRoom room;
    auto& canvas = room.Find<PaintableArea>();
    for (auto _ : state) canvas.UpdateTexture({room.GetWay(), 0}, 0);
}
BENCHMARK(CanvasStroke)->Unit(benchmark::kMicrosecond);

void GraffitiStroke(benchmark::State& state) {
    ArtRoom room;
    auto& wall = room.Find<GraffitiWall>();
    Draggable* can = nullptr;
    // The wall accepts a can by a part of its name, so the same text is searched for here. If
    // several things match, the last one is used.
    for (Draggable* thing : room.world.scenes.FindAll<Draggable>())
        if (thing->GetName().find(wall.draggableName) != std::string::npos) can = thing;
    if (!can) return state.SkipWithError("There is no spray can");
    ZoneEventData zone;
    DraggableEventData data{can};
    for (auto _ : state) {
        // The event data carry the can and no position, so the can itself is moved before the
        // handler is called. It sweeps from 1.1 to 2.08 units right of the wall's position and one
        // unit above it.
        can->GetTransform().SetPosition(wall.GetTransform().GetPosition() + Vector3(1.6f + room.GetWay(), 1, 0));
        wall.GetComponent<Zone>()->OnDraggableDrag(zone, data);
    }
}
BENCHMARK(GraffitiStroke)->Unit(benchmark::kMicrosecond);

void BlackboardStroke(benchmark::State& state) {
    ArtRoom room;
    auto& board = room.Find<Blackboard>();
    const Vector2 middle = board.GetTransform().GetPosition();
    // A single press begins the stroke. The loop then only holds, so neither pressing nor lifting
    // is part of the measured time.
    board.PointerDown(middle, 0, 0);
    for (auto _ : state) board.PointerHold(middle + Vector2(room.GetWay(), 0), 0, 0);
}
BENCHMARK(BlackboardStroke)->Unit(benchmark::kMicrosecond);

void FrameWithStageScreen(benchmark::State& state) {
    ArtRoom room;
    // One tap before the loop; the measured frames contain only the running screen.
    if (state.range(0)) room.Find<StageCamera>().clickable->SimulateTap();
    for (auto _ : state) {
        room.world.StepFrames();
        room.Draw();
    }
}
BENCHMARK(FrameWithStageScreen)->ArgName("on")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void SaveWithCanvas(benchmark::State& state) {
    ArtRoom room;
    auto& canvas = room.Find<PaintableArea>();
    // Fills the canvas's pixels from its texture, as they are what the painted case adds to the
    // saved object. In the other case the field stays as the room brought it.
    if (state.range(0)) canvas.pixels = canvas.GetTexture2D()->GetPixels();
    auto& database = *FindManager<RoomManager>()->GetAssetDatabase();
    FastSerializer::SerializationWriter writer;
    MemoryStream stream;
    for (auto _ : state) {
        // Each round writes over an empty stream, so the counter below shows the size of one save.
        stream.bytes.clear();
        stream.Seek(0);
        FastSerializer::RuntimePrefab::SerializeGameObjects(stream, writer, database, {&canvas.GetGameObject()});
    }
    state.counters["bytes"] = static_cast<double>(stream.bytes.size());
}
BENCHMARK(SaveWithCanvas)->ArgName("painted")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
