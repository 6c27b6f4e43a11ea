#pragma once

#include <filesystem>
#include <fstream>

#include "TestFolder.h"
#include "engine/content/ContentScenes.h"
#include "engine/content/Resources.h"

namespace Tests {

/// A content folder of a test's own, read by the running world and gone after the test.
class TestContent {
public:
    TestContent() {
        World::Get().scenes.SetSource(std::make_unique<ContentScenes>());
        Resources::Get().SetFolder(_folder);
    }

    void Write(const std::string& file, const std::string& text) {
        std::filesystem::create_directories((_folder / file).parent_path());
        std::ofstream(_folder / file, std::ios::binary) << text;
        Resources::Get().SetFolder(_folder);
    }

private:
    TestFolder _home;
    std::filesystem::path _folder = _home.path;
};

}  // namespace Tests
