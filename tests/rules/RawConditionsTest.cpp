#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/Rigidbody2D.h"
#include "rules/RulesParts.h"
#include "rules/conditions/RawConditions.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderFloat.h"
#include "rules/holders/DataHolderInt.h"
#include "touch/sockets/SocketParts.h"

namespace Framework::Actions {

struct RawConditionsTest : testing::Test {
    static bool Holds(GameObject* source, GameObject* target, const std::string& line) {
        return RawConditions::Check(source, target, line);
    }

    TestWorld world;
    GameObject& box = world.Spawn("Box");
};

TEST_F(RawConditionsTest, ReadsLinesAsDesignersWriteThem) {
    auto& renderer = box.AddComponent<SpriteRenderer>();
    renderer.SetColor({0.999f, 0.501f, 0, 1});
    auto& numbers = box.AddComponent<DataHolderInt>();
    numbers.values = {5, 9, 3};
    box.AddComponent<DataHolderBool>().values = {false, true};
    box.AddComponent<DataHolderFloat>().values = {0.5f};
    box.AddComponent<Notes>().isHeavy = false;
    box.AddComponent<Rigidbody2D>();
    GameObject& other = world.Spawn("other");

    const std::pair<const char*, bool> lines[] = {
        {"", true},
        {"target gameobject_active is false", true},
        {"target gameobject_active is", true},
        {"target gameobject_active is_not true", false},
        {"target has_child is x", false},
        {"TARGET Name IS Box", true},
        {"target name is box", false},
        {"target name has BO", true},
        {"target name contains ox", true},
        {"target name has_not bo", false},
        {"src name is Box", true},
        {"source name is Box", false},
        {"source name is other", true},
        {"target  name is Box", false},
        {"target renderer_color == 1,0.5,0,1", true},
        {"target renderer_color != 1,0,0,1", false},
        {"target renderer_color != 0,0,1,0.5", true},
        {"target renderer_spritename is cup", false},
        {"target dataholder_int == 5", true},
        {"target dataholder_int == 5 x", true},
        {"target dataholder_int > 8 1", true},
        {"target dataholder_int < 3 2", false},
        {"target dataholder_int == five", false},
        {"target dataholder_int >= 5", false},
        {"target dataholder_bool is x 1", true},
        {"target dataholder_float < 0.6", true},
        {"target dataholder_string is x", false},
        {"target is_socket is x", false},
        {"target is_socket is_not x", true},
        {"target unknown_word is x", false},
        {"target physics_weight > 0", true},
        {"target physics_weight print 0", false},
        {"target _bool is_not x Notes+isHeavy", true},
        {"target _float == 2 framework.actions.notes+weight", true},
        {"target _string is 2 Notes+weight", true},
        {"target _array_length == 3 Notes+pages", true},
        {"target _int == 2 Notes+weight", false},
        {"target _bool is x Notes", false},
    };
    for (const auto& [line, expected] : lines) EXPECT_EQ(Holds(&other, &box, line), expected) << line;
    EXPECT_FALSE(Holds(&other, nullptr, "target name is Box"));
}

TEST_F(RawConditionsTest, ReadingAHolderMovesItsPlace) {
    auto& numbers = box.AddComponent<DataHolderInt>();
    numbers.values = {5, 9, 3};
    Holds(nullptr, &box, "target dataholder_int == 0 2");
    EXPECT_EQ(numbers.currentIndex, 2);
    EXPECT_TRUE(Holds(nullptr, &box, "target dataholder_int == 0 7"));
    EXPECT_EQ(numbers.currentIndex, 2);
}

TEST_F(RawConditionsTest, TellsWhoseFieldIsMissing) {
    EXPECT_FALSE(Holds(nullptr, &box, "target _bool is x Notes+isHeavy"));
    EXPECT_TRUE(world.TakeLog("Instance of Notes not found!"));
    box.AddComponent<Notes>();
    EXPECT_FALSE(Holds(nullptr, &box, "target _bool is x Notes+colour"));
    EXPECT_TRUE(world.TakeLog("colour is not a Field nor a Property on Notes"));
}

TEST_F(RawConditionsTest, AnswersWhereItFoundIt) {
    auto& socket = Sockets::Awake(Sockets::MakeSocket<>());
    GameObject& plate = world.Spawn("plate", {}, &socket.GetTransform());
    Transform* found = nullptr;
    EXPECT_TRUE(RawConditions::Check(nullptr, &plate, "target in_socket is x", found));
    EXPECT_EQ(found, &socket.GetTransform());
    EXPECT_TRUE(RawConditions::Check(nullptr, &socket.GetGameObject(), "target socket_tag is SHELF", found));
    EXPECT_TRUE(RawConditions::Check(nullptr, &socket.GetGameObject(), "target socket_count < 1", found));

    // Of alternatives the first that holds; in it the last line.
    const RawConditions::Block block(
        std::vector{RawConditions::Module(std::vector<std::string>{"target in_socket is x", "target name is cup"}),
                    RawConditions::Module(std::vector<std::string>{"target in_socket is x", "target name is plate"})});
    EXPECT_TRUE(block.Check(nullptr, &plate, found));
    EXPECT_EQ(found, &plate.GetTransform());
    EXPECT_FALSE(block.Check(nullptr, &box));
    EXPECT_TRUE(RawConditions::Block().Check(nullptr, nullptr, found));
    EXPECT_EQ(found, nullptr);
}

TEST_F(RawConditionsTest, SaysWhatWouldBeRight) {
    const std::pair<const char*, const char*> mistakes[] = {
        {"target name is cup", ""},
        {"target gameobject_active is", ""},
        {"target name", "a condition is written as"},
        {"target gameobject_activ is x", "did you mean \"gameobject_active\"?"},
        {"target name == cup", "compared with one of: is, is_not, has"},
        {"target socket_count == two", "a whole number"},
        {"target _bool is x Notes+colour", "needs a component and one of its fields"},
    };
    for (const auto& [line, mistake] : mistakes) {
        const std::string found = RawConditions::FindMistake(line);
        EXPECT_EQ(found.empty(), !*mistake) << line << ": " << found;
        EXPECT_NE(found.find(mistake), std::string::npos) << line << ": " << found;
    }
}

}  // namespace Framework::Actions
