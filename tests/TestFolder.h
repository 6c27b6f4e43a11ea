#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

/// An empty folder that goes with the test.
class TestFolder {
public:
    TestFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "playroom-XXXXXX").string();
        path = std::filesystem::canonical(mkdtemp(name.data())).string();
    }
    ~TestFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    TestFolder(const TestFolder&) = delete;

    std::string operator/(std::string_view name) const { return path + "/" + std::string(name); }

    std::string path;
};
