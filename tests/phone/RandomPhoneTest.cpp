#include <set>

#include "characters/CharacterController.h"
#include "content/RoomInspector.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/input/InputManager.h"
#include "phone/PhoneFixture.h"
#include "phone/VehicleNavigatorUIButton.h"
#include "phone/buttons/PhoneSystemUIButton.h"
#include "phone/games/PhoneMiniGameBase.h"
#include "phone/games/PhoneMiniGameUI.h"
#include "touch/Zone.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// Calls and plays whatever the phone has, by chance, while the tablet is put aside, switched off, or taken to another
/// room at any moment. Afterwards the street must be a place to play in. For a long night, or one play again:
///
///     PLAYS=500 ./test RandomPhone
///     PLAYS=123-123 ./test RandomPhone
class RandomPhoneTest : public PhoneFixture {
protected:
    void Play(int seed) {
        _chance = Random(static_cast<uint64_t>(seed));
        for (int round = 0; round < 3; ++round) {
            for (int acts = _chance.Integer(5, 25); acts > 0; --acts) Act();
            SendEverythingAway();
            const std::vector<std::string> faults = FindFaults();
            for (const std::string& fault : faults) ADD_FAILURE() << fault << " (play " << seed << ")" << _story;
            if (!faults.empty()) return;
        }
    }

private:
    // What children do -----------------------------------------------------------------------------------------------

    void Act() {
        const float share = _chance.Share();
        if (share < 0.45f) {
            if (share < 0.25f && !Phone().GetCurrentlyStartedTask()) Phone().ShowPhoneUI();
            Tap<PhoneSystemUIButton>([](auto& button) { button.OnPointerClick({}); });
        } else if (share < 0.6f) {
            Tap<Button>([](Button& button) {
                const bool isOurs = button.GetComponentInParent<PhoneMiniGameUI>() ||
                                    button.GetComponentInParent<VehicleNavigatorUIButton>();
                if (isOurs && button.interactable) button.Click();
            });
        } else if (share < 0.85f) {
            Drag();
        } else if (share < 0.9f) {
            PutAside();
        } else if (share < 0.92f) {
            Note("to the kitchen");
            FindManager<RoomManager>()->SaveUnloadAndGoToRoom("Kitchen", -1);
            WaitForRoom(*world);
        } else if (share < 0.93f) {
            SwitchOff();
        } else {
            world->Run(_chance.Between(0.3f, 6));
        }
        if (_chance.Share() < 0.7f) world->StepFrames(_chance.Integer(1, 40));
    }

    template <class T>
    void Tap(const std::function<void(T&)>& tap) {
        const std::vector<T*> buttons = world->scenes.FindAll<T>();
        if (buttons.empty()) return;
        T& button = *_chance.Pick(buttons);
        Note("tap " + button.GetName());
        tap(button);
    }

    void Drag() {
        const std::vector<Vector2> things = FindPlaces<Draggable>(), goals = FindPlaces<Zone>();
        if (things.empty() || goals.empty()) return;
        const Vector2 from = _chance.Pick(things), way = _chance.Pick(goals) - from;
        const int frames = _chance.Integer(2, 20);
        const int interruption = _chance.Share() < 0.1f ? _chance.Integer(0, frames) : -1;
        Note("drag from " + std::to_string(from.x) + " " + std::to_string(from.y));
        Input::Get().PutFingerDown(1, from);
        for (int i = 1; i <= frames; ++i) {
            Input::Get().MoveFinger(1, from + way * (static_cast<float>(i) / static_cast<float>(frames)));
            world->StepFrames();
            if (i == interruption) PutAside();
        }
        Input::Get().LiftFinger(1, from + way);
    }

    /// On the screen.
    template <class T>
    std::vector<Vector2> FindPlaces() {
        const Rect view = Framework::Extensions::CalculateMainCameraBounds();
        std::vector<Vector2> places;
        for (const T* target : world->scenes.FindAll<T>())
            if (const auto* collider = target->template GetComponent<Collider2D>();
                collider && view.Contains(collider->GetBounds().center))
                places.push_back(Camera::GetMain()->WorldToScreenPoint(collider->GetBounds().center));
        return places;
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

    void SwitchOff() {
        Note("switch off");
        SwitchOn("Entrance");
    }

    void Note(const std::string& what) { _story += "\n  " + std::to_string(world->clock.now) + ": " + what; }

    // What must hold afterwards --------------------------------------------------------------------------------------

    void SendEverythingAway() {
        Note("send everything away");
        constexpr int kPatience = 25, kQuietTimes = 5;  // what was called last may wait for the others
        for (int i = 0, quiet = 0; i < kPatience && quiet < kQuietTimes; ++i) {
            world->Run(3);
            WaitForRoom(*world);
            if (FindManager<RoomManager>()->GetCurrentRoomName() != "Entrance") GoTo("Entrance");
            if (auto* game = Find<PhoneMiniGameBase>()) game->HideMiniGame();
            auto* buttons = Find<VehicleNavigatorUIButton>();
            if (buttons) buttons->cancelVehicleTaskButton->Click();
            quiet = buttons || Phone().GetCurrentlyStartedTask() || Phone().HasScheduledTask() ? 0 : quiet + 1;
        }
        Phone().HidePhoneUI();
    }

    std::vector<std::string> FindFaults() {
        std::vector<std::string> faults;
        const Room& street = *FindManager<RoomManager>()->GetCurrentRoom();
        if (Phone().GetCurrentlyStartedTask()) faults.push_back("The phone is busy");
        if (!Find("main-menu-fan")->GetTransform().FindChild("buttons/phone")->GetComponent<Button>()->IsEnabled())
            faults.push_back("The phone button is grey");
        for (const auto* vehicle : world->scenes.FindAll<ShareableVehicleTask>())
            if (const float x = vehicle->GetTransform().GetPosition().x; x > street.LeftLimit && x < street.RightLimit)
                faults.push_back(vehicle->GetName() + " stands in the street");
        std::set<std::string> people;
        for (const auto* person : world->scenes.FindAll<CharacterController>(Include::Inactive))
            if (!people.insert(person->GetName()).second) faults.push_back(person->GetName() + " is there twice");
        const Vector2 view = Camera::GetMain()->GetTransform().GetPosition();
        if (std::abs(view.y - 3.84f) > 0.01f) faults.push_back("The view hangs in the air");
        auto* inputs = FindManager<InputManager>();
        inputs->HandlePointerDown(view + Vector2(0, 2), {683, 200}, 7, 0);
        if (!inputs->GetInputsCount()) faults.push_back("Nothing feels a finger");
        inputs->HandlePointerUp(view, 7, 0);
        for (const std::string& fault : FindFaultsOfThings(street)) faults.push_back(fault);
        return faults;
    }

    std::vector<std::string> FindFaultsOfThings(const Room& street) {
        constexpr int kPatience = 12;  // things fall, roll and come back
        constexpr float kParkedBehind = 5;
        std::vector<std::string> faults;
        for (int i = 0; i < kPatience; ++i) {
            world->Run(0.7f);
            faults = RoomInspector().FindFaults();
            // What is parked, and what belongs to the next town's stretch, is out of reach.
            std::erase_if(faults, [&](const std::string& fault) {
                const float x = std::strtof(fault.c_str() + fault.rfind(", at ") + 5, nullptr);
                return x < street.LeftLimit || x > street.RightLimit + kParkedBehind;
            });
            if (faults.empty()) break;
        }
        return faults;
    }

    Random _chance{1};
    std::string _story;
};

TEST_F(RandomPhoneTest, LeavesTheStreetInOrder) {
    int first = 1, last = 2;
    if (const char* wanted = std::getenv("PLAYS"))
        if (std::sscanf(wanted, "%d-%d", &first, &last) == 1) last = std::exchange(first, 1);
    for (int seed = first; seed <= last; ++seed) Play(seed);
}
