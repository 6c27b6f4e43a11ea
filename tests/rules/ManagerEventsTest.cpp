#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightStatic.h"
#include "lighting/LitTown.h"
#include "rules/RulesParts.h"
#include "rules/actions/ActionSpriteTint.h"
#include "rules/conditions/RawConditions.h"
#include "rules/events/ManagerEvents.h"
#include "touch/TouchFixture.h"

namespace Framework::Actions {

class FingerEventsTest : public TouchFixture {};

TEST_F(FingerEventsTest, TellWhereFingersComeDown) {
    Draggable& toy = SpawnThing("toy", {0, 1});
    auto& notes = world.Spawn<Notes>();
    GameObject& object = GameObject::Create("events");
    object.SetActive(false);
    auto& events = object.AddComponent<ManagerEvents>();
    using Type = ManagerEvents::InputType;
    const std::pair<Type, const char*> kinds[] = {
        {Type::Anywhere, "anywhere"}, {Type::OnMe, "me"}, {Type::NotOnMe, "others"}};
    for (const auto& [type, word] : kinds) {
        auto& module = events.inputModules.emplace_back();
        module.type = type;
        module.me = &toy.GetTransform();
        module.events1.Add(notes.Note(word));
        module.events2.Add(notes.Note("up"));
    }
    object.SetActive(true);
    Down({0, 1.5f});
    EXPECT_EQ(notes.Take(), "anywhere me ");
    Lift({0, 1.5f});
    EXPECT_EQ(notes.Take(), "up up ");
    Down({4, 5});
    EXPECT_EQ(notes.Take(), "anywhere others ");
    events.SetEnabled(false);
    Lift({4, 5});
    EXPECT_EQ(notes.Take(), "");
}

class TownEventsTest : public LitTown {};

TEST_F(TownEventsTest, TellOfRoomsAndTheSky) {
    auto& notes = town.world.Spawn<Notes>();
    GameObject& object = GameObject::Create("events");
    object.SetActive(false);
    auto& events = object.AddComponent<ManagerEvents>();
    auto& room = events.roomModules.emplace_back();
    room.room = town.kitchen;
    room.events1.listeners = {notes.Note("enter")};
    room.events2.listeners = {notes.Note("leave")};
    auto& sky = events.environmentModules.emplace_back();
    sky.events1.listeners = {notes.Note("day")};
    sky.events2.listeners = {notes.Note("night")};
    sky.events3.listeners = {notes.Note("sun")};
    sky.events4.listeners = {notes.Note("rain")};
    object.SetActive(true);

    town.Enter(*town.kitchen);
    const std::string entered = notes.Take();
    EXPECT_NE(entered.find("enter"), std::string::npos) << entered;
    EXPECT_NE(entered.find("day"), std::string::npos) << entered;
    EXPECT_TRUE(RawConditions::Check(nullptr, &object, "target is_daytime is x"));
    MakeNight();
    EXPECT_EQ(notes.Take(), "night ");
    EXPECT_TRUE(RawConditions::Check(nullptr, &object, "target ambient_value < 0.1"));

    using Weather = EnvironmentManager::WeatherState;
    events.SetEnabled(false);
    environment->OnWeatherChanged(Weather::sunny, true);
    environment->OnWeatherChanged(Weather::sunny, false);
    environment->OnWeatherChanged(Weather::rain, true);
    EXPECT_EQ(notes.Take(), "sun rain ");
    town.Enter(*town.street);
    EXPECT_EQ(notes.Take().find("leave"), std::string::npos);
}

TEST_F(TownEventsTest, TintsWhatIsLitByItsColourByDay) {
    town.Enter(*town.kitchen);
    GameObject& lamp = town.world.Spawn("lamp");
    lamp.SetActive(false);
    auto& renderer = lamp.AddComponent<SpriteRenderer>();
    lamp.AddComponent<FlatLightReceiver>();
    auto& tint = lamp.AddComponent<ActionSpriteTint>();
    tint.tint.executeValue = {1, 0, 0, 1};
    tint.property.duration = 0.3f;
    lamp.SetActive(true);
    MakeNight();
    tint.Execute();
    town.world.Run(0.6f);
    EXPECT_EQ(GetDayColor(renderer), Color(1, 0, 0, 1));
    EXPECT_LT(renderer.GetColor().r, 0.5f);
    EXPECT_TRUE(RawConditions::Check(nullptr, &lamp, "target renderer_color == 1,0,0,1")) << "red is red at night";

    // Turned back on its way.
    tint.Revert();
    town.world.Run(0.1f);
    tint.Execute();
    town.world.Run(0.1f);
    tint.Revert();
    town.world.Run(0.6f);
    EXPECT_EQ(GetDayColor(renderer), Color::white);
}

}  // namespace Framework::Actions
