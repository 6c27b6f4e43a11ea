#pragma once

#include <filesystem>
#include <string>

#include "TestFolder.h"

/// What the last two deaths of an app have left on the disk.
class Deaths {
public:
    explicit Deaths(std::string files) : _files(std::move(files)) {}

    void Note() {
        namespace fs = std::filesystem;
        fs::remove_all(_folder / "last but one");
        if (fs::exists(_folder / "last")) fs::rename(_folder / "last", _folder / "last but one");
        fs::copy(_files, _folder / "last", fs::copy_options::recursive);
    }
    /// They stay after the test. Says where.
    std::string Keep() {
        const std::filesystem::path kept = _folder.path + " killed";
        std::filesystem::rename(_folder.path, kept);
        return "see " + kept.string();
    }

private:
    std::string _files;
    TestFolder _folder;
};
