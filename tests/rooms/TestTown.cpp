#include "rooms/TestTown.h"

#include <chrono>
#include <thread>

#include "app/LoadGame.h"
#include "app/LoadingScreenHandler.h"
#include "app/hub/AndroidSaveDataHandler.h"
#include "app/hub/CoreAppConnectionHandler.h"
#include "engine/content/Resources.h"
#include "engine/device/Files.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "rooms/navigation/RoomNavigationHandler.h"
#include "rooms/navigation/RoomNavigator.h"
#include "rooms/navigation/RoomRespawnHandler.h"
#include "rooms/navigation/RoomSpawnPoint.h"
#include "rooms/navigation/RoomTransferHandler.h"
#include "rooms/saving/SharedStore.h"
#include "rooms/sharing/Shareable.h"
#include "touch/Draggable.h"

using namespace Framework::Core;

/// The rooms' scenes, as content would have them.
class TestTown::Scenes : public SceneSource {
public:
    explicit Scenes(TestTown& town) : _town(town) {}
    const std::vector<std::string>& GetBuildScenes() const override { return _buildScenes; }
    bool Read(const std::string& name, std::vector<GameObject*>& roots) override {
        if (name == "boot") {
            roots.push_back(&GameObject::CreateTemplate("loader"));
            roots.back()->AddComponent<App::LoadGame>();
            return true;
        }
        if (name == "game") {
            roots.push_back(&_town.MakeGame());
            return true;
        }
        if (name.ends_with(" things"))
            _town.Furnish(roots, name.substr(0, name.find(' ')));
        else
            roots.push_back(&GameObject::CreateTemplate("scenery"));
        return true;
    }

private:
    TestTown& _town;
    std::vector<std::string> _buildScenes{"boot", "game"};
};

static DesktopDevice MakeDevice(const std::string& folder, const TestTown::Options& options) {
    if (options.boots) return DesktopDevice(folder, options.bundle);
    return DesktopDevice(folder + "/device " + options.bundle);
}

TestTown::TestTown(const std::string& folder, Options given)
    : device(MakeDevice(folder, given)),
      store(given.boots ? device.filesFolder : folder + "/files"),
      options(std::move(given)) {
    device.filesFolder = store.RootPath();
    device.package.identifier = options.bundle;
    AppFileInterface::SetFileInterface(&store);
    world.scenes.SetSource(std::make_unique<Scenes>(*this));
    street = &MakeRoom("Street");
    kitchen = &MakeRoom("Kitchen");
    pond = &MakeRoom("Pond");
    street->RoomType = Room::RoomTypes::Entrance;
    WriteContainers();
    auto& loading = world.Spawn<App::LoadingScreenHandler>("loading screen");
    loading.GetGameObject().SetActive(false);
    world.scenes.Keep(loading.GetGameObject());
    MakeManagers();
    if (options.boots) {
        auto& build = DataAsset::Make<App::GameInformations>("GameInformations");
        build.Data.CoreAppIdentifier = "town.hub";
        Resources::Get().Add(build);
        SharedStore::prepare = &App::AndroidSaveDataHandler::CopySaveFiles;
        world.scenes.Load(0);
    } else {
        world.scenes.MoveToScene(MakeGame(), world.scenes.GetActive());
    }
    FindManagers();
    world.StepFrames();
    WaitForLock();
    Wait();
}

void TestTown::MakeManagers() {
    auto& info = DataAsset::Make<Sharing::SharingInfo>("SharingInfo");
    info.GamesData.push_back({"", options.buildVersion, "GameData.json", options.bundle});
    auto& saving = DataAsset::Make<SaveManager>("SaveManager");
    saving.SharingInfo = &info;
    auto& showing = DataAsset::Make<RoomManager>("RoomManager");
    showing.StartRoom = street;
    showing.Rooms = {street, kitchen, pond};
    _managers = {&showing, &saving};
    if (options.makeManager) _managers.push_back(&options.makeManager());
}

GameObject& TestTown::MakeGame() {
    GameObject& game = GameObject::CreateTemplate("game");
    auto& runner = game.AddComponent<ManagerRunner>();
    runner.instanceManagers = _managers;
    game.AddComponent<RoomNavigationHandler>().managerRunner = &runner;
    game.AddComponent<RoomTransferHandler>().managerRunner = &runner;
    game.AddComponent<RoomRespawnHandler>().managerRunner = &runner;
    return game;
}

void TestTown::FindManagers() {
    const ManagerRunner* runner = ManagerRunner::FindManagerRunner();
    rooms = runner ? runner->GetManager<RoomManager>() : nullptr;
    saves = runner ? runner->GetManager<SaveManager>() : nullptr;
}

void TestTown::WaitForLock() {
    for (int i = 0; i < 6000 && !(rooms && rooms->GetAssetDatabase() && rooms->GetAssetDatabase()->IsLocked()); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        world.StepFrames();
        FindManagers();
    }
}

TestTown::~TestTown() {
    App::CoreAppConnectionHandler::End();
    SharedStore::prepare = nullptr;
    AppFileInterface::SetFileInterface(nullptr);
}

TestTown::Room& TestTown::MakeRoom(const std::string& name) {
    auto& room = DataAsset::Make<Room>(name);
    room.RightLimit = 30;
    room.StaticHierarchy.Parse(name);
    room.SaveHierarchy.Parse(name + " things");
    return room;
}

/// Everything that things refer to, listed as content lists it.
void TestTown::WriteContainers() {
    std::string entries;
    auto add = [&](Object& asset) {
        entries +=
            (entries.empty() ? "" : ", ") + ("{\"Asset\": \"" + asset.GetName() + ":" + asset.GetType().name + "\"}");
    };
    for (Room* room : {street, kitchen, pond}) {
        Resources::Get().Add(*room);
        add(*room);
        for (int i = 1; i <= options.things; ++i)
            add(const_cast<ShareableTag&>(GetTag(room->GetName() + " " + std::to_string(i))));
    }
    for (const std::string& asset : options.assets) entries += ", {\"Asset\": \"" + asset + "\"}";
    const std::string content = device.GetPrivateFolder() + "/content";
    Files::CreateFolder(content + "/assets");
    for (Room* room : {street, kitchen, pond}) {
        Files::ReplaceText(content + "/assets/" + room->GetName() + "Container.json",
                           "{\"class\": \"ResourcesContainer\", \"Entries\": [" + entries + "]}");
        room->ContainerNoRef.Parse("Assets/Resources/" + room->GetName() + "Container.asset");
    }
    Resources::Get().SetFolder(content);
}

const ShareableTag& TestTown::GetTag(const std::string& name) {
    Ref<ShareableTag>& tag = _tags[name];
    if (!tag) {
        tag = &DataAsset::Make<ShareableTag>(name);
        Resources::Get().Add(*tag);
    }
    return *tag;
}

GameObject& TestTown::MakeThing(const std::string& name) {
    GameObject& thing = GameObject::CreateTemplate(name);
    thing.AddComponent<BoxCollider2D>().SetTrigger(true);
    thing.AddComponent<Rigidbody2D>().SetBodyType(BodyType::Kinematic);
    auto& draggable = thing.AddComponent<Draggable>();
    draggable.OnReset();
    draggable.ignoreGravity = true;
    if (options.shares && (name.back() - '0') % 2 == 0)
        thing.AddComponent<Shareable>().shareableTag = const_cast<ShareableTag*>(&GetTag(name));
    return thing;
}

void TestTown::Furnish(std::vector<GameObject*>& roots, const std::string& room) {
    for (Room* neighbour : {street, kitchen, pond}) {
        if (neighbour->GetName() == room) continue;
        GameObject& place = GameObject::CreateTemplate("from " + neighbour->GetName());
        place.GetTransform().SetLocalPosition({5, 1});
        auto& point = place.AddComponent<RoomSpawnPoint>();
        point.originalRoom = neighbour;
        point.beginFall = false;
        roots.push_back(&place);
    }
    for (int i = 1; i <= options.things; ++i) {
        roots.push_back(&MakeThing(room + " " + std::to_string(i)));
        roots.back()->GetTransform().SetLocalPosition({static_cast<float>(i), 2});
    }
    GameObject& shelf = GameObject::CreateTemplate("shelf");
    if (options.furnish) options.furnish(shelf, room);
    roots.push_back(&shelf);
}

// Play --------------------------------------------------------------------------------------------------------------

void TestTown::Wait() {
    // A switch shows the loading screen for two frames before anything else happens.
    for (int quiet = 0, frames = 0; quiet < 4 && frames < 300; ++frames) {
        world.StepFrames();
        FindManagers();
        quiet = !rooms || rooms->IsLoadingRoom() ? 0 : quiet + 1;
    }
}

void TestTown::Enter(Room& room) {
    rooms->SaveUnloadAndGoToRoom(&room, -1);
    Wait();
}

void TestTown::Carry(GameObject& thing, Room& target) {
    // When another app has had the rooms, they are read anew in this frame, or the whole game starts anew.
    const Ref<Draggable> carried = thing.GetComponent<Draggable>();
    const Ref<RoomNavigator> door = &world.Spawn<RoomNavigator>("door");
    door->goToRoom = &target;
    door->SetEnabled(true);
    world.StepFrames();
    if (door) {
        door->AddToTransferList(carried.Get());
        door->GoToRoom();
    }
    Wait();
    if (door) Object::DestroyNow(&door->GetGameObject());
}

void TestTown::ComeBack() {
    device.SendPause(false);
    if (options.boots) WaitForLock();
    Wait();
}

GameObject* TestTown::Find(const std::string& name) const {
    for (const GameObject* root : rooms->GetCurrentRoom()->GetSaveScene().GetRoots())
        for (Transform* transform : const_cast<GameObject*>(root)->GetTransform().GetHierarchy())
            if (transform->GetName() == name) return &transform->GetGameObject();
    return nullptr;
}

std::string TestTown::Inspect() {
    const auto look = [this]() -> std::string {
        std::map<std::string, std::string> places;
        std::string wrong;
        for (Room* room : {kitchen, pond, street}) {
            Enter(*room);
            if (rooms->GetCurrentRoom() != room || !room->IsLoaded()) return room->GetName() + " does not open";
            for (const std::string& thing : GetThings())
                if (std::string& place = places[thing]; place.empty())
                    place = room->GetName();
                else
                    wrong += thing + " is in " + place + " and in " + room->GetName() + ". ";
        }
        for (const Room* room : {street, kitchen, pond})
            for (int i = 1; i <= options.things; ++i)
                if (const std::string name = room->GetName() + " " + std::to_string(i); !places.contains(name))
                    wrong += name + " is gone. ";
        return wrong;
    };
    // Who was left behind when a kill came between the two saves of a door goes home as soon as somebody looks, perhaps
    // to a room that was seen already.
    const std::string wrong = look();
    return wrong.empty() ? wrong : look();
}

std::vector<std::string> TestTown::GetThings() const {
    std::vector<std::string> names;
    for (const Draggable* thing :
         SceneManager::FindAllIn<Draggable>(rooms->GetCurrentRoom()->GetSaveScene(), Include::Inactive))
        names.push_back(thing->GetName());
    std::sort(names.begin(), names.end());
    return names;
}

std::string TestTown::RoomFile(const Room& room, const char* extension) const {
    return store.RootPath() + "/Karrow-0.0.1/Rooms/" + std::to_string(room.GetRoomIdentifier()) + extension;
}
