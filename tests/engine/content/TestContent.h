#pragma once

#include <filesystem>
#include <fstream>

#include "engine/content/ContentScenes.h"
#include "engine/content/Resources.h"

namespace Tests {

/// A content folder of a test's own, read by the running world and gone after the test.
class TestContent {
public:
    TestContent() {
        static int last = 0;
        _folder = std::filesystem::temp_directory_path() /
                  ("playroom-content-" + std::to_string(getpid()) + "-" + std::to_string(++last));
        std::filesystem::create_directories(_folder);
        World::Get().scenes.SetSource(std::make_unique<ContentScenes>());
        Resources::Get().SetFolder(_folder);
    }
    ~TestContent() { std::filesystem::remove_all(_folder); }

    void Write(const std::string& file, const std::string& text) {
        std::filesystem::create_directories((_folder / file).parent_path());
        std::ofstream(_folder / file, std::ios::binary) << text;
        Resources::Get().SetFolder(_folder);
    }

private:
    std::filesystem::path _folder;
};

}  // namespace Tests
