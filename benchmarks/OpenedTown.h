#pragma once

#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"

/// The real town on a new device. The child has been in this room for so many seconds.
struct OpenedTown {
    explicit OpenedTown(const std::string& room, float seconds = 0) {
        OpenTown(world, room);
        world.Run(seconds);
    }

    const TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
};
