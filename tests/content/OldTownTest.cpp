#include <cstring>
#include <fstream>
#include <set>
#include <sstream>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/app/Play.h"
#include "engine/content/ResourcesContainer.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Files.h"
#include "engine/graphics/SpriteRenderer.h"

using namespace Engine;

// Two rooms as an earlier version has saved them, after a child had played there. They must open as they were left, so
// whatever saves know by its name keeps that name: classes, fields, pictures, sounds, templates. The archive also lists
// these. It was made with
//
//     RECORD=1 ./test OldTown
//
// and stays as it is until a higher `BuildVersion` empties the towns of that time.

namespace {

std::string GetArchive() {
    return (canonical(ContentFiles::DefaultFolder()).parent_path() / "tests/content/old town.tar.xz").string();
}

/// What is left out is copied from the town again.
void LeaveOutSounds(const std::string& database) {
    const std::vector<uint8_t> whole = Files::Read(database);
    std::vector<uint8_t> light(whole.begin(), whole.begin() + 8);
    for (size_t at = 8; at < whole.size();) {
        int32_t size = -4;
        if (whole[at]) std::memcpy(&size, &whole[at + 5], 4);
        light.push_back(0);
        light.insert(light.end(), &whole[at + 1], &whole[at + 5]);
        at += 9 + size;
    }
    Files::Replace(database, light);
}

void AddFields(const Type& type, std::set<std::string>& names) {
    if (!names.insert(type.fullName).second) return;
    type.ForEachField([&](const Field& field) {
        if (!(field.use & Field::Saved)) return;
        names.insert(type.fullName + " " + std::string(field.name) + " " + field.type->GetShortText());
        const Type* value = field.type;
        while (value->kind == TypeKind::List || value->kind == TypeKind::Optional) value = value->element;
        if (value->kind == TypeKind::Record) AddFields(*value, names);
    });
}

/// A class, a field with its class and kind, or an asset.
bool IsKnown(const std::string& name) {
    std::istringstream words(name);
    std::string owner, field, kind;
    words >> owner >> field >> kind;
    const Type* type = Type::Find(owner);
    if (!type || type->fullName != owner) return ResourcesContainer::FindAsset(name);
    const Field* found = type->FindField(field);
    return field.empty() || (found && found->type->GetShortText() == kind);
}

/// Starts the town on the tablet with this folder, plays, and puts it aside.
void Visit(const TestFolder& tablet, const std::string& room, const std::string& steps,
           const std::function<void(TestWorld& world)>& look = {}) {
    TestDisplay();
    DesktopDevice device{tablet.path};
    TestWorld world;
    OpenTown(world, room);
    Play play([&] { world.StepFrames(); });
    Files::ReplaceText(tablet / "steps", steps);
    for (const std::string& mistake : play.Run(tablet / "steps")) ADD_FAILURE() << room << ", " << mistake;
    if (look) look(world);
    device.SendPause(true);
}

void Record() {
    const TestFolder tablet;
    const std::string saves = tablet / "files/Karrow-0.0.1";
    Visit(tablet, "ShopUpstairs", R"(wait 1
tap plum suitcase
wait 0.5
drag new teddy to plum suitcase 0 0.5
wait 0.5
tap plum suitcase
drag dinosaur for sale to dario 0 0.8
wait 1)");
    Visit(tablet, "ArtRoom", R"(wait 1
press blue brush
move blue brush to painted-wall 0.6 2 in 0.5
move blue brush to painted-wall 2.4 3 in 1
move blue brush to painted-wall 0.6 3.2 in 1
move blue brush to painted-wall 2.4 2 in 1
lift blue brush
drag model to anton/Visual/Body/Arm Left/Hand Left Socket
wait 1)");
    std::set<std::string> names;
    for (const char* room : {"ShopUpstairs", "ArtRoom"})
        Visit(tablet, room, "", [&](TestWorld&) {
            const auto* rooms = Framework::Core::FindManager<Framework::Core::Managers::RoomManager>();
            const Scene scene = rooms->GetCurrentRoom()->GetSaveScene();
            for (const Component* part : SceneManager::FindAllIn<Component>(scene, Include::Inactive))
                AddFields(part->GetType(), names);
            for (int32_t number = -1; number > -10000; --number)
                if (const Object* asset = rooms->GetAssetDatabase()->GetCachedAsset(number))
                    names.insert(ResourcesContainer::GetIdentity(*asset));
        });
    std::ofstream list(saves + "/names");
    for (const std::string& name : names) list << name << '\n';
    list.close();
    LeaveOutSounds(saves + "/DiskAssets.asset");
    ASSERT_EQ(std::system(("cd '" + saves + "' && cmake -E tar cJf '" + GetArchive() +
                           "' DiskAssets.asset Rooms SharableObjects names")
                              .c_str()),
              0);
}

}  // namespace

TEST(OldTownTest, IsFoundAsItWasLeft) {
    if (std::getenv("RECORD")) Record();
    const TestFolder tablet;
    const std::string saves = tablet / "files/Karrow-0.0.1";
    Files::CreateFolder(saves);
    ASSERT_EQ(std::system(("cd '" + saves + "' && cmake -E tar xf '" + GetArchive() + "'").c_str()), 0);
    Visit(tablet, "ShopUpstairs", R"(expect dinosaur for sale on dario
tap plum suitcase
wait 0.5
expect new teddy on plum suitcase)",
          [&](TestWorld&) {
              std::ifstream names(saves + "/names");
              for (std::string name; std::getline(names, name);)
                  EXPECT_TRUE(IsKnown(name)) << name << " is gone, and with it what children have saved";
          });
    Visit(tablet, "ArtRoom", "expect model on anton/Visual/Body/Arm Left/Hand Left Socket", [](TestWorld& world) {
        const Color wall = world.scenes.FindObject("painted-wall")->GetComponent<SpriteRenderer>()->GetColor();
        EXPECT_GT(wall.b, wall.g) << "it was painted blue";
    });
}
