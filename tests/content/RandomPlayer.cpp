#include "content/RandomPlayer.h"

#include <iostream>

#include "content/OpenTown.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "framework/extensions/ComponentExtensions.h"
#include "gifts/DailyGiftManager.h"
#include "gifts/DailyGiftSkin.h"
#include "gifts/UnlockedRecords.h"
#include "gifts/skins/SkinRecords.h"
#include "gifts/trucks/DraggablesTruck.h"
#include "gifts/trucks/StreetTrucksManager.h"
#include "phone/PhoneSystemManager.h"
#include "rooms/navigation/RoomNavigator.h"
#include "rooms/saving/SaveManager.h"
#include "touch/Clickable.h"
#include "touch/PlacementCollider.h"
#include "touch/Zone.h"

using namespace Framework::Core;
using Framework::Custom::DailyGiftBase, Framework::Custom::DailyGiftManager;
using Framework::Custom::PhoneSystemManager, Framework::Custom::StreetTrucksManager;

namespace {

constexpr int kFramesBetweenLooks = 10;

Managers::RoomManager& GetRooms() { return *ManagerRunner::FindManagerRunner()->GetManager<Managers::RoomManager>(); }
PhoneSystemManager& GetPhone() { return *FindManager<PhoneSystemManager>(); }
DailyGiftManager& GetGifts() { return *FindManager<DailyGiftManager>(); }
Managers::SaveManager& GetSaves() { return *FindManager<Managers::SaveManager>(); }

/// Whether the child has what was in it.
bool IsThere(const DailyGiftBase& gift) {
    const auto* look = dynamic_cast<const Framework::Custom::DailyGiftSkin*>(&gift);
    return look ? Managers::SkinRecords(GetSaves()).IsSkinDelivered(*look->skinTag) : !gift.notReceivedYet;
}

}  // namespace

RandomPlayer::RandomPlayer(std::string room, uint64_t seed)
    : _room(std::move(room)),
      _seed(seed),
      _chance(seed),
      _folder(std::make_unique<TestFolder>()),
      _tablet(_folder->path) {
    Open();
}

RandomPlayer::RandomPlayer(std::string room, uint64_t seed, const std::string& tablet)
    : _room(std::move(room)), _seed(seed), _chance(seed), _tablet(tablet) {
    Open();
    const std::string file = tablet + "/notes";
    std::ifstream known(file);
    for (std::string kind, what; known >> kind && std::getline(known >> std::ws, what);)
        if (kind == "had")
            ++_things[what];
        else if (kind == "destroyed")
            ++_destroyed[what];
    _notes.open(file, std::ios::app);
}

void RandomPlayer::Open() {
    _device = std::make_unique<DesktopDevice>(_tablet);
    // With this app the street is as long as it gets.
    _device->platform = Platform::Android;
    _device->installedPackages = {"karrow.farm"};
    _world = std::make_unique<TestWorld>();
    OpenTown(*_world, _room);
}

bool RandomPlayer::Play() {
    // There the garage's cars are made.
    GetRooms().SaveUnloadAndGoToRoom("MainMenu", -1);
    WaitForRoom();
    if (!CountThings()) return false;
    const int rounds = _chance.Integer(2, 6);
    for (int round = 0; round < rounds; ++round) {
        if (round && _chance.Share() < 0.15f) KillTown();
        GoTo(_room);
        PlayFor(_chance.Between(2, 12));
        LiftAll();
        WaitForRoom();
        if (!Inspect()) return false;
        if (_chance.Share() < 0.3f) PutAside();
    }
    return CountThings();
}

bool RandomPlayer::FindEverything() {
    const bool isFirst = _things.empty();
    // Who was left behind when a kill came between the two saves of a door goes home as soon as somebody looks, perhaps
    // to a room that was seen already.
    const bool isComplete = FindLosses().empty() || CountThings();
    if (isFirst)
        for (const auto& [name, count] : _things)
            for (int i = 0; i < count; ++i) _notes << "had " << name << std::endl;
    // The world itself complains about these.
    return isComplete && std::ranges::none_of(_world->GetLog(), [](const LogEntry& entry) {
               return entry.type != LogType::Info && entry.type != LogType::Warning;
           });
}

void RandomPlayer::PlayUntilKilled() {
    GetRooms().OnRoomBeforeSave.Add(&GetRooms(), [](Room*) { std::cout << "saving" << std::endl; });
    while (true) {
        PlayFor(_chance.Between(0.3f, 5));
        MoveOn();
        LiftAll();
        WaitForRoom();
    }
}

// Doors, and what happens to a tablet --------------------------------------------------------------------------------

void RandomPlayer::WaitForRoom() {
    _world->Run(0.3f);  // a door may just have been touched
    ::WaitForRoom(*_world);
}

void RandomPlayer::GoTo(const std::string& room) {
    constexpr int kPatience = 10;
    for (int i = 0; i < kPatience; ++i) {
        WaitForRoom();
        if (GetRooms().GetCurrentRoomName() == room) return;
        Note("go to " + room);
        GetRooms().SaveUnloadAndGoToRoom(room, -1);
    }
    Fail("The way to " + room + " is closed");
}

void RandomPlayer::MoveOn() {
    const float share = _chance.Share();
    if (share < 0.1f) return PutAside();
    if (share < 0.25f) return CallVehicle();
    if (share < 0.3f) return Buy();
    if (share < 0.35f && GetGifts().giftIndex < DailyGiftManager::MAX_GIFTS_INDEX) {
        Note("fetch the gift");
        return GetGifts().GoToGift();
    }
    const std::vector<Rooms::RoomNavigator*> doors = _world->scenes.FindAll<Rooms::RoomNavigator>();
    if (doors.empty() || share < 0.5f) return GoTo(_chance.Pick(GetRooms().Rooms)->GetName());
    Rooms::RoomNavigator& door = *_chance.Pick(doors);
    Note("go through " + door.GetName() + " of " + GetRooms().GetCurrentRoomName());
    door.Navigate();
}

void RandomPlayer::CallVehicle() {
    auto& phone = GetPhone();
    const std::vector<PhoneTaskInfo>& tasks = phone.GetDataTasks();
    if (phone.GetCurrentlyStartedTask() || tasks.empty()) return GoTo("Entrance");
    const std::string task = _chance.Pick(tasks).taskId;
    Note("call " + task);
    phone.PrepareTask(task, _device->package.identifier);
    GoTo("MainMenu");
    GoTo("Entrance");
}

void RandomPlayer::Buy() {
    constexpr float kUnpacked = 17;  // seconds in the street
    const std::string tag = _chance.Pick(std::vector{"TOY_TOP", "TOY_SNAIL", "TOY_RINGS", "TOY_WHALE"});
    Note("buy " + tag);
    Managers::UnlockedRecords(GetSaves()).UnlockDraggable(*Resources::Get().Load<KeyTag>(tag));
    GoTo("Kitchen");
    GoTo("Entrance");
    PlayFor(_chance.Between(0, 2 * kUnpacked));
}

void RandomPlayer::PutAside() {
    Note("lose focus");
    _device->SendFocus(false);
    _device->SendPause(true);
    _world->StepFrames(_chance.Integer(1, 4));
    Note("regain focus");
    _device->SendPause(false);
    _device->SendFocus(true);
    _world->StepFrames(2);
}

void RandomPlayer::KillTown() {
    Note("kill, and start again");
    _fingers = {};
    _world.reset();
    _device.reset();
    Open();
}

// Fingers ------------------------------------------------------------------------------------------------------------

void RandomPlayer::PlayFor(float seconds) {
    for (float time = 0; time < seconds; time += 1.f / 30) Step();
}

void RandomPlayer::Step() {
    for (int i = 0; i < static_cast<int>(_fingers.size()); ++i)
        if (_fingers[i].isDown)
            Move(i);
        else if (_chance.Share() < 0.05f)
            PutDown(i);
    if (_chance.Share() < 0.001f) {
        Note("take all fingers away");
        Input::Get().CancelTouches();
    }
    if (_chance.Share() < 0.001f) PutAside();
    _world->StepFrames();
    WatchThings();
    if (++_frames % kFramesBetweenLooks || GetRooms().IsInMainMenu() || GetRooms().IsLoadingRoom()) return;
    for (const std::string& fault : _inspector.Watch(kFramesBetweenLooks / 30.f)) Fail(fault);
}

void RandomPlayer::PutDown(int number) {
    Finger finger{.isDown = true};
    const float share = _chance.Share();
    if (!(share < 0.7f && FindOn<Draggable>(finger.place)) && !(share < 0.8f && FindOn<Clickable>(finger.place)))
        finger.place = Anywhere();
    finger.from = finger.to = finger.place;
    finger.rest = _chance.Share() < 0.3f ? _chance.Between(0, 0.1f) : _chance.Between(0, 0.5f);
    finger.ways = _chance.Integer(0, 4);
    _fingers[number] = finger;
    Note("finger " + std::to_string(number) + " down" + Describe(finger.place));
    Input::Get().PutFingerDown(number, finger.place);
}

void RandomPlayer::BeginWay(Finger& finger) {
    --finger.ways;
    finger.from = finger.place;
    finger.to = FindGoal();
    finger.passed = 0;
    finger.seconds = _chance.Share() < 0.25f ? _chance.Between(0.05f, 0.2f) : _chance.Between(0.2f, 1.5f);
    finger.rest = _chance.Share() < 0.5f ? 0 : _chance.Between(0, 1.5f);
}

void RandomPlayer::Move(int number) {
    constexpr float kFrame = 1.f / 30;
    Finger& finger = _fingers[number];
    if (finger.passed < finger.seconds) {
        finger.passed += kFrame;
        finger.place = finger.from + (finger.to - finger.from) * std::min(finger.passed / finger.seconds, 1.f);
        Input::Get().MoveFinger(number, finger.place);
    } else if ((finger.rest -= kFrame) > 0) {
        return;
    } else if (finger.ways > 0) {
        BeginWay(finger);
        std::ostringstream seconds;
        seconds.precision(2);
        seconds << finger.seconds;
        Note("finger " + std::to_string(number) + " moves" + Describe(finger.to) + " in " + seconds.str() + " s");
    } else {
        finger.isDown = false;
        Input::Get().LiftFinger(number, finger.place);
        Note("finger " + std::to_string(number) + " up");
    }
}

void RandomPlayer::LiftAll() {
    Note("all fingers up");
    for (int i = 0; i < static_cast<int>(_fingers.size()); ++i)
        if (std::exchange(_fingers[i].isDown, false)) Input::Get().LiftFinger(i, _fingers[i].place);
    _world->StepFrames();
}

Vector2 RandomPlayer::Anywhere() {
    const Vector2Int size = Screen::Get().size;
    return {_chance.Between(0, static_cast<float>(size.x)), _chance.Between(0, static_cast<float>(size.y))};
}

Vector2 RandomPlayer::FindGoal() {
    Vector2 place = Anywhere();
    const float share = _chance.Share();
    if (share < 0.25f)
        FindOn<Zone>(place);
    else if (share < 0.4f)
        FindOn<PlacementCollider>(place);
    else if (share < 0.55f)
        FindOn<Draggable>(place);
    return place;
}

template <class T>
bool RandomPlayer::FindOn(Vector2& place) {
    const Camera* camera = Camera::GetMain();
    if (!camera) return false;
    const Rect view = Framework::Extensions::CalculateMainCameraBounds();
    std::vector<Vector2> found;
    for (const T* target : _world->scenes.FindAll<T>()) {
        const auto* collider = target->template GetComponent<Collider2D>();
        if (!collider) continue;
        const Vector3 low = collider->GetBounds().Min(), high = collider->GetBounds().Max();
        const Vector2 point(_chance.Between(low.x, high.x), _chance.Between(low.y, high.y));
        if (view.Contains(point)) found.push_back(point);
    }
    if (found.empty()) return false;
    place = Vector2(camera->WorldToScreenPoint(_chance.Pick(found)));
    return true;
}

// What must always hold ----------------------------------------------------------------------------------------------

bool RandomPlayer::Inspect() {
    if (GetRooms().IsInMainMenu()) return true;
    // Things fall, roll and settle.
    constexpr int kPatience = 12;
    std::vector<std::string> faults;
    for (int i = 0; i < kPatience; ++i) {
        _world->Run(0.7f);
        faults = _inspector.FindFaults();
        if (faults.empty()) return true;
    }
    for (const std::string& fault : faults) Fail(fault);
    return false;
}

bool RandomPlayer::CountThings() {
    const std::vector<std::string> losses = FindLosses();
    for (const std::string& loss : losses) Fail(loss);
    return losses.empty();
}

std::vector<std::string> RandomPlayer::FindLosses() {
    std::map<std::string, int> things, copies, sold;
    std::vector<std::string> losses;
    for (const Ref<Room>& room : GetRooms().Rooms) {
        if (room->RoomType == Room::RoomTypes::MainMenu) continue;
        GoTo(room->GetName());
        _inspector.Count(things);
        // What a machine has sold doesn't come back by itself, and isn't counted.
        for (const Draggable* thing : SceneManager::FindAllIn<Draggable>(room->GetSaveScene(), Include::Inactive)) {
            sold[thing->GetName()] += thing->destroyForever;
            ++copies[thing->GetName()];
        }
        for (const auto* gift : SceneManager::FindAllIn<DailyGiftBase>(room->GetSaveScene(), Include::Inactive))
            if (gift->IsGiftFromCurrentGame() && GetGifts().GiftWasReceived(*gift) && !IsThere(*gift))
                losses.push_back("The child has never seen its gift " + gift->GetName());
    }
    if (_things.empty()) _things = things;
    // Vehicles bring people, who stay.
    std::map<std::string, int> guests;
    for (const PhoneTaskInfo& task : GetPhone().GetDataTasks())
        for (const Draggable* thing : task.Prefab->GetComponentsInChildren<Draggable>(Include::Inactive)) {
            ++guests[thing->GetName()];
            _things.try_emplace(thing->GetName(), 0);
        }
    for (const auto& [name, count] : _things)
        if (things[name] > count + guests[name] || things[name] < count - _destroyed[name] - sold[name])
            losses.push_back("There were " + std::to_string(count) + " of " + name + ", now there are " +
                             std::to_string(things[name]));
    // Trucks bring copies of what was bought.
    std::map<std::string, int> delivered;
    const auto& truck = FindManager<StreetTrucksManager>()->draggablesTruckPrefab;
    for (const auto& bought : Managers::UnlockedRecords(GetSaves()).GetDraggableGifts())
        if (const GameObject* thing = truck->GetGiftWithTag(bought.keyTag))
            delivered[thing->GetName() + "(Clone)"] += bought.delivered;
    for (const auto& [name, count] : delivered)
        if (copies[name] > count || copies[name] < count - _destroyed[name])
            losses.push_back("A truck has brought " + std::to_string(count) + " of " + name + ", now there are " +
                             std::to_string(copies[name]));
    return losses;
}

void RandomPlayer::NoteDestroyed(const std::string& name) {
    ++_destroyed[name];
    _notes << "destroyed " << name << std::endl;
}

void RandomPlayer::WatchThings() {
    const Room* room = GetRooms().GetCurrentRoom();
    if (!room || !room->IsLoaded() || room->GetSaveScene() == _watched) return;
    _watched = room->GetSaveScene();
    for (Draggable* thing : SceneManager::FindAllIn<Draggable>(_watched, Include::Inactive))
        thing->onDestroyed.Add(thing, [this](Draggable* destroyed) {
            // Everything else comes back.
            if (!destroyed->GetGameObject().IsSaved()) NoteDestroyed(destroyed->GetName());
        });
}

std::string RandomPlayer::Describe(Vector2 onScreen) {
    const Camera* camera = Camera::GetMain();
    const Vector2 place = camera ? Vector2(camera->ScreenToWorldPoint(onScreen)) : onScreen;
    std::ostringstream text;
    text.precision(3);
    text << " at " << place.x << " " << place.y;
    const auto* input = ManagerRunner::FindManagerRunner()->GetManager<InputManager>();
    if (const auto* touched = dynamic_cast<Component*>(input->GetObjectAtPosition(place)))
        text << " (" << touched->GetName() << ")";
    return text.str();
}

void RandomPlayer::Note(const std::string& what) {
    std::ostringstream line;
    line.precision(4);
    line << "  " << _world->clock.now << ": " << what;
    _story.push_back(line.str());
    _notes << "did" << line.str() << std::endl;
}

void RandomPlayer::Fail(const std::string& what) {
    // What came right before it is told once, with the first fault.
    constexpr size_t kTold = 25;
    std::string story;
    for (size_t i = _story.size() - std::min(kTold, _story.size()); i < _story.size(); ++i) story += "\n" + _story[i];
    _story.clear();
    ADD_FAILURE() << what << " (" << _room << ", play " << _seed << ")" << story;
}
