#pragma once

#include <filesystem>
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/Vector.h"

namespace Engine {

/// What the program was asked for when it was started.
struct StartOptions {
    Vector2Int size{1366, 768};
    /// So many pixels at both ends of the screen are covered, as by a notch.
    int notch = 0;
    float seconds = std::numeric_limits<float>::infinity();
    /// Opens in place of the first scene.
    std::string scene;
    /// Moments of which pictures are kept, in seconds, and where they go.
    std::vector<float> pictures;
    std::filesystem::path pictureFolder = "pictures";
    /// Steps to be played, a text as `Play` reads it. When it ends, so does the program.
    std::string script;
    /// Holds what the device would: saves, preferences. Empty: the user's own folder for such things.
    std::string deviceFolder;
    /// Which app of the series this is, by its bundle identifier; empty for the town alone on its device. The hub app,
    /// which keeps the saves of all, is known by content.
    std::string app;
    bool isHub = false;
    /// Place of the app's settings among those of the series. None: by its identifier.
    std::optional<int> listIndex;
    /// Shows advertisements, made at home; the text says how they behave.
    std::optional<std::string> ads;
    /// What the store says of the child's parents, in place of a yes.
    std::string age;
    /// Starts as on the first day, in a folder that is gone afterwards. What was saved stays as it is.
    bool isAfresh = false;
    /// Adds the developers' panel to the town.
    bool hasTestPanel = false;
    /// Prints every line of the log, not only problems.
    bool isTalkative = false;
    /// Prints how long it took to the first picture.
    bool tellsStartTime = false;

    /// A `ResourcesContainer` whose list the build bakes: the program makes it, and ends.
    std::string bakedList;

    /// None where an option can't be understood; then it prints those that can. `--help` prints them too, and ends the
    /// program.
    static std::optional<StartOptions> Read(int count, char** words);
};

}  // namespace Engine
