#include <optional>
#include <set>

#include "TestDisplay.h"
#include "content/OpenTown.h"
#include "content/RandomPlayer.h"
#include "engine/audio/AudioSystem.h"
#include "engine/input/Input.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/tween/TweenRunner.h"
#include "framework/input/InputManager.h"
#include "lighting/EnvironmentManager.h"
#include "rooms/navigation/NavigatorBase.h"

// The child has gone for its supper, and the town goes on by itself. Whatever the hour and the weather, and whether all
// was switched on before or nothing, afterwards everything must be there and within reach, and nothing may have piled
// up. Each room has its turn, for four minutes, under one of the skies. Under all of them and for longer, or one again:
//
//     ALONE=30 ./test LeftAlone
//     ALONE=30-20446 ./test LeftAlone*Beach_rain_on

using namespace Framework::Core;

namespace {

struct Absence {
    float minutes = 4;
    int seed = 1;

    static Absence Get() {
        Absence absence;
        if (const char* wanted = std::getenv("ALONE")) std::sscanf(wanted, "%f-%d", &absence.minutes, &absence.seed);
        return absence;
    }
};

struct LeftRoom {
    std::string room, sky;
    bool isSwitchedOn;

    std::string GetName() const { return room + "_" + sky + (isSwitchedOn ? "_on" : "_untouched"); }
    friend void PrintTo(const LeftRoom& left, std::ostream* out) { *out << left.GetName(); }

    static std::vector<LeftRoom> ChooseSome() {
        std::vector<LeftRoom> all, chosen;
        for (const std::string& room : FindRoomNames())
            for (const char* sky : {"day", "rain", "night", "snow"})
                for (const bool isSwitchedOn : {true, false}) all.push_back({room, sky, isSwitchedOn});
        if (std::getenv("ALONE")) return all;
        constexpr size_t kWays = 8;  // to leave a room
        for (size_t i = 0; i < all.size(); i += kWays) chosen.push_back(all[i + i / kWays % kWays]);
        return chosen;
    }
};

/// Looks after the town while nobody plays.
class Onlooker : public RandomPlayer {
public:
    Onlooker(const LeftRoom& left, int seed) : RandomPlayer(left.room, seed), _left(left) {}

    void Stay(float minutes) {
        GoTo("MainMenu");
        if (!CountThings()) return;
        SetSky();
        GoTo(_left.room);
        if (_left.isSwitchedOn) SwitchEverythingOn();
        // Whatever is made for a while has been made by the half of the time.
        LookOn(minutes * 30);
        const std::vector<Amount> half = Measure();
        LookOn(minutes * 30);
        Compare(half, Measure());
        Note("the child comes back");
        if (!Inspect()) return;
        GoTo("MainMenu");
        GoTo(_left.room);
        if (!Inspect()) return;
        KillTown();
        GoTo(_left.room);
        if (Inspect()) CountThings();
    }

private:
    struct Amount {
        const char* what;
        double count, slack;  // by how much it may differ from one moment to the next
    };

    void SetSky() {
        auto* environment = FindManager<Managers::EnvironmentManager>();
        environment->SetDayTime(_left.sky != "night");
        if (_left.sky == "rain") environment->ChangeWeather(FlatLight::WeatherState::rain);
        if (_left.sky == "snow") environment->ChangeWeather(FlatLight::WeatherState::snow);
    }
    /// Taps everything but the doors, once.
    void SwitchEverythingOn();
    /// Where a finger would touch it, if anywhere.
    static std::optional<Vector2> FindPlaceOn(Component& target);

    void LookOn(float seconds) {
        for (float passed = 0; passed < seconds; ++passed) {
            WatchThings();
            _world->Run(1);
            for (const std::string& fault : _inspector.Watch(1)) Fail(fault);
        }
    }
    std::vector<Amount> Measure();
    void Compare(const std::vector<Amount>& before, const std::vector<Amount>& after) {
        for (size_t i = 0; i < after.size(); ++i)
            if (after[i].count > before[i].count + after[i].slack)
                Fail(std::string(after[i].what) + " have become more: " + std::to_string(before[i].count) + ", then " +
                     std::to_string(after[i].count));
    }

    const LeftRoom _left;
};

std::optional<Vector2> Onlooker::FindPlaceOn(Component& target) {
    const Collider2D* collider = dynamic_cast<IBlocker&>(target).GetCollider();
    if (!collider) return {};
    constexpr int kPoints = 5;  // along each side
    const Vector3 low = collider->GetBounds().Min(), size = collider->GetBounds().Size();
    for (int i = 0; i < kPoints * kPoints; ++i) {
        const Vector2 place(low.x + size.x * (static_cast<float>(i % kPoints) + 0.5f) / kPoints,
                            low.y + size.y * (static_cast<float>(i / kPoints) + 0.5f) / kPoints);
        const IInput* touched = FindManager<Managers::InputManager>()->GetObjectAtPosition(place);
        if (dynamic_cast<const Component*>(touched) == &target) return place;
    }
    return {};
}

void Onlooker::SwitchEverythingOn() {
    auto& rooms = *FindManager<Managers::RoomManager>();
    std::set<std::string> known;
    for (bool wasAway = true; std::exchange(wasAway, false);) {
        WatchThings();
        std::vector<Ref<Component>> targets;
        for (IInput* target : _world->scenes.FindAll<IInput>()) targets.push_back(dynamic_cast<Component*>(target));
        for (const Ref<Component>& target : targets) {
            if (!target || target->GetComponentInParent<Rooms::NavigatorBase>()) continue;
            const std::optional<Vector2> place = FindPlaceOn(*target);
            if (!place) continue;
            const Transform* parent = target->GetTransform().GetParent();
            if (!known.insert((parent ? parent->GetName() + "/" : "") + target->GetName()).second) continue;
            rooms.GetGameCameraController().MoveCamera(place->x, place->y);
            const Vector2 pixel(Camera::GetMain()->WorldToScreenPoint(*place));
            Note("tap" + Describe(pixel));
            Input::Get().PutFingerDown(1, pixel);
            _world->StepFrames(2);
            Input::Get().LiftFinger(1, pixel);
            _world->StepFrames(10);
            // Some things are doors, too.
            wasAway = rooms.IsLoadingRoom() || rooms.GetCurrentRoomName() != _left.room;
            if (wasAway) break;
        }
        // What travels arrives.
        _world->Run(20);
        wasAway = wasAway || rooms.GetCurrentRoomName() != _left.room;
        GoTo(_left.room);
    }
}

std::vector<Onlooker::Amount> Onlooker::Measure() {
    double tweens = 0, sounds = 0, particles = 0;
    _world->GetSystem<TweenRunner>().KillAll(KillMode::Leave, [&](const RunningTween&) { return ++tweens == 0; });
    _world->GetSystem<AudioSystem>().IsAnyPlaying([&](const AudioSource&) { return ++sounds == 0; });
    for (const ParticleSystem* cloud : _world->scenes.FindAll<ParticleSystem>()) particles += cloud->GetParticleCount();
    // Other programs disturb some of the seconds, hardly all. Only who asks for it waits for a quiet machine.
    double milliseconds = std::getenv("ALONE") ? 1e9 : 0;
    for (int i = 0; i < 10 && milliseconds > 0; ++i) {
        const std::clock_t begin = std::clock();
        _world->Run(1);
        milliseconds = std::min(milliseconds, (std::clock() - begin) * 1000. / CLOCKS_PER_SEC);
    }
    auto count = [](const auto& found) { return static_cast<double>(found.size()); };
    const double things = count(_world->scenes.FindAll<Draggable>(Include::Inactive));
    const double bodies = count(_world->scenes.FindAll<Rigidbody2D>());
    const double objects = count(Object::FindEverywhere<Object>());
    return {{"Objects", objects, 100},
            {"Things", things, 3},
            {"Bodies", bodies, 3},
            {"Tweens", tweens, 10},
            {"Sounds", sounds, 5},
            {"Particles", particles, 100},
            {"Milliseconds that a second takes", milliseconds, milliseconds / 2 + 0.5}};
}

}  // namespace

class LeftAloneTest : public testing::TestWithParam<LeftRoom> {};

TEST_P(LeftAloneTest, IsFoundAsItWas) {
    const auto [minutes, seed] = Absence::Get();
    std::ostringstream again;
    again << "ALONE=" << minutes << "-" << seed << " ./test LeftAlone*" << GetParam().GetName();
    SCOPED_TRACE(again.str());
    TestDisplay().Resize({1366, 768});
    Onlooker(GetParam(), seed).Stay(minutes);
}

INSTANTIATE_TEST_SUITE_P(Town, LeftAloneTest, testing::ValuesIn(LeftRoom::ChooseSome()),
                         [](const auto& test) { return test.param.GetName(); });
