#include <fstream>
#include <sstream>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/content/ContentFiles.h"
#include "engine/content/ContentReader.h"
#include "engine/content/ContentScenes.h"
#include "engine/content/Resources.h"
#include "engine/device/DesktopDevice.h"

/// The examples that people copy from the guides.
TEST(Guide, ItsExamplesWorkAsTheyStand) {
    TestDisplay();
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    world.scenes.SetSource(std::make_unique<ContentScenes>());
    const auto content = std::filesystem::canonical(ContentFiles::DefaultFolder());
    std::vector guides = {content.parent_path() / "README.md"};
    for (const auto& entry : std::filesystem::recursive_directory_iterator(content))
        if (entry.path().filename() == "README.md") guides.push_back(entry.path());
    int examples = 0;
    for (const auto& guide : guides) {
        std::stringstream text;
        text << std::ifstream(guide).rdbuf();
        std::string rest = text.str();
        for (size_t start; (start = rest.find("```json\n")) != rest.npos;) {
            rest.erase(0, start + 8);
            const size_t end = rest.find("```");
            const JsonDocument document(std::string_view(rest).substr(0, end));
            rest.erase(0, end + 3);
            ASSERT_TRUE(document.IsValid()) << guide << document.error;
            const JsonNode& root = document.GetRoot();
            // Sounds, music and assets are no objects of a scene.
            if (root.Find("class") || root.Find("layers") || root.Find("voices")) continue;
            ContentReader reader(guide.string());
            if (root.kind == JsonNode::List)
                for (const JsonNode& object : root) EXPECT_TRUE(reader.Grow(object));
            else
                EXPECT_TRUE(reader.Grow(root));
            reader.Fill();
            ++examples;
        }
    }
    EXPECT_GE(examples, 4);
}
