#include "engine/content/ContentFiles.h"
#include "engine/content/TestContent.h"
#include "engine/device/Files.h"
#include "rules/RulesParts.h"
#include "rules/actions/ActionConditions.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "touch/Clickable.h"
#include "touch/sockets/SocketParts.h"

namespace Framework::Actions {

/// The examples of the guide for designers, as they stand in it.
class GuideTest : public testing::Test {
protected:
    /// Loads the scene that has an object of that name.
    GameObject& Load(const std::string& object) {
        std::ifstream file(ContentFiles::DefaultFolder() / "scenes/README.md");
        const std::string guide((std::istreambuf_iterator<char>(file)), {});
        const size_t name = guide.find("\"name\": \"" + object + "\"");
        const size_t start = guide.rfind("```json\n", name) + 8;
        content.Write("scenes/example.json", guide.substr(start, guide.find("```", start) - start));
        world.scenes.LoadAdditive("example");
        world.StepFrames(2);
        return *world.scenes.FindObject(object);
    }
    void Tap(GameObject& object) {
        object.GetComponent<Clickable>()->SimulateTap();
        world.Run(0.5f);
    }

    TestWorld world;
    Tests::TestContent content;
};

TEST_F(GuideTest, ADoorOpensAndCloses) {
    GameObject& cupboard = Load("cupboard");
    const Transform& door = *cupboard.GetTransform().FindChild("door");
    Tap(cupboard);
    EXPECT_FLOAT_EQ(door.GetLocalScale().x, 0.2f);
    Tap(cupboard);
    EXPECT_FLOAT_EQ(door.GetLocalScale().x, 1);
}

TEST_F(GuideTest, ALightGoesFromStateToState) {
    GameObject& light = Load("traffic light");
    for (const char* shown : {"amber", "green", "red", "amber"}) {
        Tap(light);
        for (const char* name : {"red", "amber", "green"})
            EXPECT_EQ(light.GetTransform().FindChild(name)->GetGameObject().IsActiveSelf(), std::string(name) == shown)
                << shown;
    }
}

TEST_F(GuideTest, APlateKnowsWhatLiesOnIt) {
    GameObject& plate = Load("plate");
    auto& socket = *plate.GetComponent<Socket>();
    const auto isOn = [&](const char* name) {
        return world.scenes.FindObject(name)->GetComponent<ActionBase>()->IsOn();
    };
    socket.onReceivedHandlerBase(&socket, &Sockets::MakeThing("red apple"));
    EXPECT_TRUE(isOn("yummy"));
    EXPECT_FALSE(isOn("yuck"));
    socket.onReceivedHandlerBase(&socket, &Sockets::MakeThing("stone"));
    EXPECT_TRUE(isOn("yuck"));
}

TEST_F(GuideTest, MistakesAreToldWithTheirPlace) {
    content.Write("scenes/wrong.json", R"([{"name": "plate", "ActionConditions": {"modules": [
        {"block": ["target name is cup", "target gameobject_activ is x"]}]}}])");
    world.scenes.LoadAdditive("wrong");
    world.StepFrames(2);
    EXPECT_TRUE(
        world.TakeLog("(plate).ActionConditions.modules[0].block[1]: \"target gameobject_activ is x\": nothing "
                      "can be asked with \"gameobject_activ\"; did you mean \"gameobject_active\"?"));
}

}  // namespace Framework::Actions
