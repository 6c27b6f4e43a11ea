#include <algorithm>
#include <set>

#include "characters/CharacterController.h"
#include "content/RoomInspector.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/input/InputManager.h"
#include "framework/managers/MenuManagerBase.h"
#include "phone/PhoneFixture.h"
#include "phone/VehicleNavigatorUIButton.h"
#include "phone/buttons/PhoneSystemUIButton.h"
#include "phone/games/PhoneMiniGameBase.h"
#include "phone/games/PhoneMiniGameUI.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// Whatever children do with the phone, and whenever the tablet is put aside, the street stays a place to play in.
///
///     PLAYS=200 ./test RandomPhone
///     PLAYS=17-17 ./test RandomPhone
class RandomPhoneTest : public PhoneFixture {
protected:
    void Note(const std::string& what) {
        std::ostringstream line;
        line.precision(5);
        line << "  " << world->clock.now << ": " << what;
        _story.push_back(line.str());
    }
    void Fail(const std::string& what) {
        constexpr size_t kTold = 40;
        std::string story;
        for (size_t i = _story.size() - std::min(kTold, _story.size()); i < _story.size(); ++i)
            story += "\n" + _story[i];
        _story.clear();
        ADD_FAILURE() << what << " (play " << _seed << ")" << story;
    }

    void Open() {
        device = std::make_unique<DesktopDevice>(folder.path);
        world = std::make_unique<TestWorld>();
        OpenTown(*world, "Entrance");
    }
    void Kill() {
        Note("kill");
        world.reset();
        device.reset();
        Open();
    }

    void PutAside() {
        Note("put aside");
        device->SendFocus(false);
        device->SendPause(true);
        world->StepFrames(_chance.Integer(1, 4));
        device->SendPause(false);
        device->SendFocus(true);
        world->StepFrames(2);
    }

    template <class T>
    std::vector<Vector2> FindPlaces() {
        const Rect view = Framework::Extensions::CalculateMainCameraBounds();
        std::vector<Vector2> found;
        for (const T* target : world->scenes.FindAll<T>()) {
            const auto* collider = target->template GetComponent<Collider2D>();
            if (!collider || !collider->IsEnabled()) continue;
            const Vector2 point = collider->GetBounds().center;
            if (view.Contains(point)) found.push_back(point);
        }
        return found;
    }

    void TapPhoneButton() {
        std::vector<PhoneSystemUIButton*> buttons;
        for (auto* button : world->scenes.FindAll<PhoneSystemUIButton>())
            if (button->GetGameObject().IsActiveInHierarchy()) buttons.push_back(button);
        if (buttons.empty()) return;
        auto* button = _chance.Pick(buttons);
        Note("tap " + button->GetName());
        button->OnPointerClick({});
    }
    void TapAnyButton() {
        std::vector<Button*> buttons;
        for (auto* button : world->scenes.FindAll<Button>())
            if (button->GetGameObject().IsActiveInHierarchy() && button->interactable &&
                (button->GetComponentInParent<PhoneMiniGameUI>() || button->GetComponentInParent<VehicleNavigatorUIButton>()))
                buttons.push_back(button);
        if (buttons.empty()) return;
        auto* button = _chance.Pick(buttons);
        Note("tap " + button->GetName());
        button->Click();
    }
    void Drag() {
        std::vector<Vector2> things = FindPlaces<Draggable>(), zones = FindPlaces<Zone>();
        if (things.empty() || zones.empty() || !Camera::GetMain()) return;
        const Vector2 from = Camera::GetMain()->WorldToScreenPoint(_chance.Pick(things));
        const Vector2 to = Camera::GetMain()->WorldToScreenPoint(_chance.Pick(zones));
        const int frames = _chance.Integer(2, 20);
        Input::Get().PutFingerDown(1, from);
        const auto* inputs = FindManager<InputManager>();
        const Vector2 place = Camera::GetMain()->ScreenToWorldPoint(from);
        const auto* touched = dynamic_cast<Component*>(inputs->GetObjectAtPosition(place));
        const Vector2 goal = Camera::GetMain()->ScreenToWorldPoint(to);
        Note("drag " + (touched ? touched->GetName() : std::string("nothing")) + " to " + std::to_string(goal.x) + " " +
             std::to_string(goal.y));
        const int happens = _chance.Share() < 0.1f ? _chance.Integer(0, frames) : -1;
        for (int i = 0; i <= frames; ++i) {
            Input::Get().MoveFinger(1, from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
            world->StepFrames();
            if (i == happens) PutAside();
        }
        Input::Get().LiftFinger(1, to);
        world->StepFrames();
    }

    void Act() {
        const float share = _chance.Share();
        if (share < 0.25f) {
            auto* menus = FindManager<MenuManagerBase>();
            if (menus && !Phone().IsPhoneVisible() && !Phone().GetCurrentlyStartedTask()) {
                Note("open the phone");
                Phone().ShowPhoneUI();
            }
            TapPhoneButton();
        } else if (share < 0.45f) {
            TapPhoneButton();
        } else if (share < 0.6f) {
            TapAnyButton();
        } else if (share < 0.85f) {
            Drag();
        } else if (share < 0.9f) {
            PutAside();
        } else if (share < 0.92f) {
            Note("to the kitchen");
            FindManager<RoomManager>()->SaveUnloadAndGoToRoom("Kitchen", -1);
            WaitForRoom(*world);
        } else if (share < 0.93f) {
            Kill();
        } else {
            const float seconds = _chance.Between(0.3f, 6);
            Note("wait " + std::to_string(seconds));
            world->Run(seconds);
        }
        world->StepFrames(_chance.Share() < 0.3f ? 0 : _chance.Integer(1, 40));
    }

    /// Everything that was called is sent away, and the street is looked at.
    bool IsInOrder() {
        Note("inspect");
        WaitForRoom(*world);
        auto* rooms = FindManager<RoomManager>();
        if (rooms->GetCurrentRoomName() != "Entrance") {
            world->Run(1);
            WaitForRoom(*world);
            if (rooms->GetCurrentRoomName() != "Entrance") GoTo("Entrance");
        }
        int quiet = 0;
        for (int i = 0; i < 25; ++i) {
            world->Run(3);
            WaitForRoom(*world);
            if (std::getenv("TELL")) {
                std::string t;
                for (auto* v : world->scenes.FindAll<ShareableVehicleTask>())
                    t += v->GetName() + " " + std::to_string(static_cast<int>(v->GetVehicleState())) + ", ";
                const auto* r = Phone().GetCurrentlyStartedTask();
                Note(t + " active " + (r ? r->GetTaskName() : "") + " nav " +
                     std::to_string(Find<VehicleNavigatorUIButton>() != nullptr) + " queued " +
                     std::to_string(Phone().HasScheduledTask()) + rooms->GetCurrentRoomName());
            }
            if (rooms->GetCurrentRoomName() != "Entrance") GoTo("Entrance");
            for (auto* game : world->scenes.FindAll<PhoneMiniGameBase>()) {
                game->HideMiniGame();
                world->Run(3);
            }
            if (auto* buttons = Find<VehicleNavigatorUIButton>()) buttons->cancelVehicleTaskButton->Click();
            if (!Phone().GetCurrentlyStartedTask() && !Find<VehicleNavigatorUIButton>() &&
                !Phone().HasScheduledTask() && ++quiet > 5)
                break;
        }
        bool isFine = true;
        const auto check = [&](bool holds, const std::string& what) {
            if (holds) return;
            isFine = false;
            Fail(what);
        };
        const auto* running = Phone().GetCurrentlyStartedTask();
        check(!running, "The phone is busy with " + (running ? running->GetTaskName() : ""));
        Phone().HidePhoneUI();
        world->Run(0.5f);
        GameObject* button = nullptr;
        for (auto* b : world->scenes.FindAll<Button>(Include::Inactive))
            if (b->GetName() == "phone") button = &b->GetGameObject();
        if (button) check(button->GetComponent<Button>()->IsEnabled(), "The phone button is grey");
        for (auto* vehicle : world->scenes.FindAll<ShareableVehicleTask>()) {
            const Room& street = *rooms->GetCurrentRoom();
            const float x = vehicle->GetTransform().GetPosition().x;
            check(x < street.LeftLimit || x > street.RightLimit, vehicle->GetName() + " stands in the street, state " + std::to_string(static_cast<int>(vehicle->GetVehicleState())));
        }
        std::set<std::string> people;
        for (const auto* person : world->scenes.FindAll<CharacterController>(Include::Inactive))
            check(people.insert(person->GetName()).second, person->GetName() + " is there twice");
        auto* inputs = FindManager<InputManager>();
        const Vector2 view = Camera::GetMain()->GetTransform().GetPosition();
        check(std::abs(view.y - 3.84f) < 0.01f, "The view hangs at " + std::to_string(view.y));
        const int before = inputs->GetInputsCount();
        inputs->HandlePointerDown(view + Vector2(0, 2), {683, 200}, 7, 0);
        check(inputs->GetInputsCount() > before, "Nothing feels fingers");
        inputs->HandlePointerUp(view, 7, 0);
        std::vector<std::string> faults;
        for (int i = 0; i < 10; ++i) {
            world->Run(0.7f);
            faults = _inspector.FindFaults();
            if (faults.empty()) break;
        }
        for (const auto& fault : faults) {
            float x = 0;
            const size_t at = fault.find(" at ");
            if (at != std::string::npos) x = std::strtof(fault.c_str() + at + 4, nullptr);
            // Of the neighbours' street, and of what is parked.
            if (x < rooms->GetCurrentRoom()->LeftLimit - 1 || (x > 41 && x < 60)) continue;
            check(false, fault);
        }
        return isFine;
    }

    void Play(int seed) {
        _seed = seed;
        _chance = Random(static_cast<uint64_t>(seed));
        _story.clear();
        for (int round = 0; round < 3; ++round) {
            const int acts = _chance.Integer(5, 25);
            for (int i = 0; i < acts; ++i) Act();
            if (!IsInOrder()) return;
        }
    }

    int _seed = 0;
    Random _chance{1};
    RoomInspector _inspector;
    std::vector<std::string> _story;
};

TEST_F(RandomPhoneTest, LeavesTheStreetInOrder) {
    int first = 1, last = 2;
    if (const char* wanted = std::getenv("PLAYS"))
        if (std::sscanf(wanted, "%d-%d", &first, &last) == 1) last = std::exchange(first, 1);
    for (int seed = first; seed <= last; ++seed) Play(seed);
}
