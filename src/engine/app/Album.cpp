#include "engine/app/Album.h"

#include <sstream>

#include "engine/core/Log.h"
#include "engine/graphics/Display.h"

namespace Engine {

void Album::Run(FramePhase) {
    Display* display = Display::Get();
    const World& world = World::Get();
    while (display && _next < moments.size() && world.clock.now >= moments[_next]) {
        std::ostringstream name;
        name << world.scenes.GetActive().GetName() << "-" << moments[_next++] << "s.png";
        std::error_code error;  // without the folder the picture can't be saved either
        std::filesystem::create_directories(folder, error);
        const std::filesystem::path file = std::filesystem::absolute(folder / name.str());
        if (!display->TakePicture().SavePng(file)) {
            Log::Error("The picture " + file.string() + " can't be saved");
            continue;
        }
        ++_count;
        Log::Info("A picture is in " + file.string());
    }
}

}  // namespace Engine
