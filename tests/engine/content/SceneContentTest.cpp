#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/content/Guid.h"
#include "engine/content/Resources.h"
#include "engine/content/TestContent.h"
#include "engine/core/Copy.h"
#include "engine/core/TestParts.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"

using namespace Tests;

class SceneContentTest : public testing::Test {
protected:
    /// Loads the text as a scene and lets it come to life.
    Scene Load(const std::string& text, const std::string& name = "kitchen") {
        content.Write("scenes/" + name + ".json", text);
        const SceneOperation operation = world.scenes.LoadAdditive(name);
        world.StepFrames();
        EXPECT_TRUE(operation.IsDone());
        return operation.GetScene();
    }
    GameObject& Find(const std::string& name) {
        GameObject* object = world.scenes.FindObject(name);
        if (!object) throw std::runtime_error("There is no " + name);
        return *object;
    }
    TestWorld world;
    TestContent content;
};

TEST_F(SceneContentTest, ARoomIsAListOfWhatStandsInIt) {
    const Scene scene = Load(R"([
        // The stove by the window
        {"name": "stove", "at": [2, 1], "angle": 90, "scale": 0.5, "tag": "Hot", "layer": "L_ZONE",
         "ToyStove": {"heatSeconds": 2.5, "heat": "Hot", "plate": "plate", "neighbour": "shelf/stove",
                   "recipe": {"dish": "soup", "minutes": [1, 2], "heat": 5}, "pots": ["pot", "plate", null],
                   "_degrees": 80},
         "tint": "#FF800080",
         "children": [{"name": "plate", "at": [0, 1, 3]}]},
        {"name": "shelf", "children": [{"name": "stove", "ToyStove": {"neighbour": ".", "enabled": false}},
                                       {"name": "plate"}]},
        {"name": "pot", "active": false}
    ])");
    ASSERT_EQ(scene.GetRoots().size(), 3u);
    EXPECT_GT(scene.GetRoots()[0]->GetInstanceId(), 0);
    GameObject& object = *scene.GetRoots()[0];
    EXPECT_EQ(object.GetTransform().GetPosition(), Vector3(2, 1));
    EXPECT_NEAR(object.GetTransform().GetEulerAngles().z, 90, 1e-3);
    EXPECT_EQ(object.GetTransform().GetLocalScale(), Vector3(0.5f, 0.5f, 1));
    EXPECT_EQ(object.GetTag(), "Hot");
    EXPECT_EQ(object.GetLayer(), 12);

    const ToyStove& stove = *object.GetComponent<ToyStove>();
    const Transform& plate = *object.GetTransform().FindChild("plate");
    EXPECT_EQ(stove.heatSeconds, 2.5f);
    EXPECT_EQ(stove.heat, Heat::Hot);
    EXPECT_EQ(stove.tint, Color(1, 128 / 255.f, 0, 128 / 255.f));
    EXPECT_EQ(stove.plate, &plate.GetGameObject());  // its own, not the one on the shelf
    EXPECT_EQ(stove.neighbour, world.scenes.FindRoot("shelf")->GetComponentInChildren<ToyStove>());
    EXPECT_EQ(stove.neighbour->neighbour, stove.neighbour);
    EXPECT_FALSE(stove.neighbour->IsEnabled());
    EXPECT_EQ(stove.recipe.minutes, (std::vector{1, 2}));
    EXPECT_EQ(stove.recipe.heat, Heat::Warm);
    EXPECT_EQ(stove.pots, (std::vector<Ref<GameObject>>{world.scenes.FindRoot("pot"), &plate.GetGameObject(), {}}));
    EXPECT_EQ(stove.GetDegrees(), 80);
    EXPECT_EQ(plate.GetLocalPosition().z, 3);
}

TEST_F(SceneContentTest, CurvesGradientsAndLayersHaveShortForms) {
    Load(R"([{"name": "shop", "Shop": {"rush": "0 0, 1 4, 2 0", "dusk": ["#FF0000", "#0000FF00"],
                                       "shelves": ["L_ZONE", "Water"]}}])");
    const Shop& shop = *Find("shop").GetComponent<Shop>();
    EXPECT_EQ(shop.rush.Evaluate(1), 4);
    EXPECT_EQ(shop.dusk.Evaluate(0.5f), Color(0.5f, 0, 0.5f, 0.5f));
    EXPECT_EQ(shop.shelves, LayerMask::OfNames({"Water", "L_ZONE"}));
}

TEST_F(SceneContentTest, APictureBringsItsRenderer) {
    Load(R"([{"sprite": "apple", "color": "#FF0000"}, {"sprite": "no such picture"}])");
    const SpriteRenderer& renderer = *Find("apple").GetComponent<SpriteRenderer>();
    ASSERT_NE(renderer.GetSprite(), nullptr);
    EXPECT_EQ(renderer.GetSprite()->GetName(), "apple");
    EXPECT_EQ(renderer.GetColor(), Color(1, 0, 0));
    EXPECT_EQ(Resources::Get().Load<Texture2D>("apple")->GetWidth(), renderer.GetSprite()->GetRectangle().width);
    EXPECT_TRUE(world.TakeLog("[1].sprite: There is no Sprite \"no such picture\""));
}

TEST_F(SceneContentTest, TemplatesAreUsedWithChanges) {
    content.Write("templates/things/cupboard.json", R"({
        "at": [0, 0, 4],
        "ToyStove": {"label": "old", "plate": "door", "heatSeconds": 1},
        "children": [{"name": "door", "children": [{"name": "knob", "Diary": {}}]}, {"name": "lamp"}]
    })");
    content.Write("templates/kitchen wall.json", R"({"children": [{"template": "cupboard", "at": [1, 0]}]})");
    Load(R"([
        {"template": "cupboard"},
        {"template": "cupboard", "name": "red cupboard", "at": [5, 6], "label": "new",
         "parts": {"door/knob": {"at": [1, 1], "Diary": {"enabled": false}, "ToyStove": {}}, "lamp": null},
         "children": [{"name": "cup"}]},
        {"template": "kitchen wall", "parts": {"cupboard": {"ToyStove": null}}}
    ])");
    GameObject& red = Find("red cupboard");
    const ToyStove& stove = *red.GetComponent<ToyStove>();
    EXPECT_EQ(red.GetTransform().GetPosition(), Vector3(5, 6, 4));
    EXPECT_EQ(stove.label, "new");
    EXPECT_EQ(stove.heatSeconds, 1);
    EXPECT_EQ(stove.plate, &red.GetTransform().FindChild("door")->GetGameObject());
    const Transform& knob = *red.GetTransform().FindChild("door/knob");
    EXPECT_EQ(knob.GetLocalPosition(), Vector3(1, 1));
    EXPECT_FALSE(knob.GetComponent<Diary>()->IsEnabled());
    EXPECT_NE(knob.GetComponent<ToyStove>(), nullptr);
    EXPECT_EQ(red.GetTransform().FindChild("lamp"), nullptr);
    EXPECT_NE(red.GetTransform().FindChild("cup"), nullptr);

    EXPECT_EQ(Find("cupboard").GetComponent<ToyStove>()->label, "old");
    EXPECT_EQ(Find("kitchen wall").GetTransform().GetChild(0)->GetComponent<ToyStove>(), nullptr);
    const GameObject* original = Resources::Get().Load<GameObject>("cupboard");
    EXPECT_FALSE(original->GetScene().IsValid());
    EXPECT_EQ(original, Resources::Get().Load<GameObject>("Assets/Resources/cupboard"));
}

TEST_F(SceneContentTest, TemplatesThatNobodyRefersToAreLetGoSomeTimeAfterTheirLastCopy) {
    content.Write("templates/jar.json", R"({"ToyStove": {}})");
    content.Write("templates/box.json", R"({"ToyStove": {}, "children": [{"template": "jar"}]})");
    content.Write("templates/pot.json", R"({"ToyStove": {"plate": "templates/pot"}})");
    Load(R"([{"template": "box"}, {"template": "pot"}, {"template": "jar", "ToyStove": {"plate": "templates/jar"}}])");
    auto isLoaded = [](const char* name) { return Resources::Get().FindLoaded(TypeOf<GameObject>(), name) != nullptr; };
    world.Run(5);
    EXPECT_TRUE(isLoaded("box"));
    world.Run(10);
    EXPECT_FALSE(isLoaded("box"));
    EXPECT_TRUE(isLoaded("pot") && isLoaded("jar"));
}

TEST_F(SceneContentTest, AMistakeCostsOneFieldOrObjectAndSaysWhere) {
    content.Write("templates/snake.json", R"({"children": [{"template": "snake"}]})");
    Load(R"([
        {"name": "a", "ToyStove": {"heatSeconds": "long", "label": "kept", "colour": 1, "heat": "Boiling"}},
        {"name": "b", "Toaster": {}, "ToyStove": {"plate": "nothing", "neighbour": "a:Diary", "pots": [7, "a"]}},
        {"template": "cellar"},
        {"name": "c", "at": [1], "size": 3, "layer": "L_MOON", "children": [5, {"name": "d"}]},
        {"name": "e", "parts": {"leg": {}}, "children": [{"name": "twin"}, {"name": "twin"}], "ToyStove": {"plate": "twin"}},
        {"template": "snake"}
    ])");
    EXPECT_EQ(Find("a").GetComponent<ToyStove>()->label, "kept");
    EXPECT_EQ(Find("a").GetComponent<ToyStove>()->heatSeconds, 4);
    EXPECT_EQ(Find("b").GetComponent<ToyStove>()->pots, (std::vector<Ref<GameObject>>{{}, &Find("a")}));
    EXPECT_EQ(Find("d").GetTransform().GetParent(), &Find("c").GetTransform());
    for (const char* line :
         {"scenes/kitchen.json: [0] (a).ToyStove.heatSeconds: This has to be a number",
          "[0] (a).ToyStove.colour: A ToyStove has no field of that name",
          "[0] (a).ToyStove.heat: This has to be one of Cold, Warm, Hot",
          "[1] (b).Toaster: There is no component class", "[1] (b).ToyStove.plate: There is nothing called \"nothing\"",
          "[1] (b).ToyStove.neighbour: There is no Diary \"a\"", "[1] (b).ToyStove.pots[0]: This has to be the name",
          "[2] (cellar).template: There is no template \"cellar\"", "[3] (c).at: This has to be [x, y]",
          "[3] (c).at: This was left out", "[3] (c).size: No component of c", "[3] (c).layer",
          "[3] (c).children[0]: An object is written as", "[4] (e).parts.leg: e has no part",
          "[4] (e).ToyStove.plate: Several things", "templates/snake.json: The template would be part of itself",
          "templates/snake.json, which content/scenes/kitchen.json needs: children[0] (snake).template: There is no"})
        EXPECT_TRUE(world.TakeLog(line)) << line;
}

TEST_F(SceneContentTest, ADamagedFileIsOneClearError) {
    EXPECT_FALSE(Load(R"([{"name": "a", "at": [1, )").IsValid());
    EXPECT_TRUE(world.TakeLog("scenes/kitchen.json is damaged: "));
    EXPECT_FALSE(Load("{}", "hall").IsValid());
    EXPECT_TRUE(world.TakeLog("scenes/hall.json: A scene is a list of objects"));
    world.scenes.LoadAdditive("moon");
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("There is no scene \"moon\""));
}

TEST_F(SceneContentTest, ScenesFindEachOthersObjectsByIdentity) {
    content.Write("scenes.json", R"(["boot", "game"])");
    content.Write("scenes/boot.json", R"([{"name": "splash"}])");
    content.Write("scenes/game.json", R"([{"name": "lamp", "id": "kitchen lamp"}])");
    const GuidReference lamp{Guid::Of("kitchen lamp")};
    world.scenes.Load(0);
    world.StepFrames();
    EXPECT_EQ(lamp.GetGameObject(), nullptr);
    for (int visit = 0; visit < 2; ++visit) {
        world.scenes.Load(1);
        world.StepFrames();
        EXPECT_EQ(world.scenes.FindRoot("splash"), nullptr);
        EXPECT_EQ(lamp.GetGameObject(), &Find("lamp"));
    }
    GameObject& copy = Copy(Find("lamp"));
    EXPECT_NE(lamp.GetGameObject(), &copy);
    Object::DestroyNow(&Find("lamp"));
    EXPECT_EQ(lamp.GetGameObject(), &copy);
    world.scenes.Unload(world.scenes.GetActive());
    world.StepFrames();
    EXPECT_EQ(lamp.GetGameObject(), nullptr);
    EXPECT_EQ(Guid::Of("00000000-0000-0001-0000-00000000000A"), (Guid{1, 10}));
}
