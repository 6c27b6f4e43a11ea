#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/content/ContentScenes.h"
#include "engine/content/Resources.h"

/// Whatever the town's own files get wrong is written to the log, and so fails here with its place.
TEST(Content, TheTownsFilesHoldNoMistakes) {
    TestWorld world;
    Resources& resources = Resources::Get();
    const ContentFiles& files = resources.GetFiles();
    for (const std::string& name : files.GetNames("templates"))
        EXPECT_NE(resources.Load<GameObject>(name), nullptr) << name;
    for (const Resources::ClassFile& file : resources.GetClassFiles())
        for (const JsonNode& asset : file.document->GetRoot())
            EXPECT_NE(resources.Load(*file.type, asset.key), nullptr) << file.file << ": " << asset.key;
    for (const std::string& name : files.GetNames("assets")) {
        const auto& shared = resources.GetClassFiles();
        const bool isShared =
            std::any_of(shared.begin(), shared.end(), [&](const auto& f) { return f.type->name == name; });
        EXPECT_TRUE(isShared || resources.Load<Object>(name)) << name;
    }
    for (const std::string& name : files.GetNames("scenes")) {
        std::vector<GameObject*> roots;
        EXPECT_TRUE(ContentScenes().Read(name, roots)) << name;
    }
}
