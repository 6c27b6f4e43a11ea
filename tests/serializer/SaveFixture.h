#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/device/MemoryStream.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/files/SimpleFileInterface.h"
#include "serializer/streams/RuntimePrefab.h"

/// A world whose objects can be saved into memory, with an asset database in a folder of its own.
class SaveFixture : public testing::Test {
protected:
    SaveFixture() : files(folder.string()) {
        FastSerializer::SerializationMappings::Initialize();
        Framework::Core::AppFileInterface::SetFileInterface(&files);
        database = OpenDatabase();
        EXPECT_TRUE(database->TryLockDatabaseFile());
        database->LoadChanges();
    }
    ~SaveFixture() override {
        database = nullptr;
        Framework::Core::AppFileInterface::SetFileInterface(nullptr);
    }

    std::unique_ptr<FastSerializer::RuntimeAssetDatabase> OpenDatabase() const {
        return std::make_unique<FastSerializer::RuntimeAssetDatabase>((folder / "DiskAssets.asset").string(),
                                                                      (folder / "DiskAssets.lock").string());
    }
    std::vector<uint8_t> Save(const std::vector<GameObject*>& roots) const {
        MemoryStream stream;
        FastSerializer::SerializationWriter writer;
        FastSerializer::RuntimePrefab::SerializeGameObjects(stream, writer, *database, roots);
        return stream.bytes;
    }
    std::vector<GameObject*> Load(const std::vector<uint8_t>& bytes,
                                  std::vector<GameObject*>* unlinked = nullptr) const {
        FastSerializer::SerializationReader reader(bytes.data(), static_cast<int32_t>(bytes.size()));
        FastSerializer::DeserializationTree tree(reader, *database);
        return FastSerializer::RuntimePrefab::DeserializeGameObjects(tree, unlinked);
    }
    /// What happens when a room is left: its objects are gone, and so are their names in the database.
    void Leave(const std::vector<GameObject*>& roots) const {
        for (GameObject* root : roots) Object::DestroyNow(root);
        database->CleanInstancesCache();
    }

    TestWorld world;
    TestFolder home;
    std::filesystem::path folder = home.path;
    Framework::Core::SimpleFileInterface files;
    std::unique_ptr<FastSerializer::RuntimeAssetDatabase> database;
};
