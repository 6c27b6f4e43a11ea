#include "TestDisplay.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "app/gate/ParentalGate.h"
#include "app/gate/ParentalGateBirthYear.h"
#include "app/gate/ParentalViewLoader.h"
#include "engine/content/Resources.h"
#include "engine/device/DesktopDevice.h"

using namespace Framework::Custom;

/// The town's own gate, without the town.
class ParentalGateTest : public testing::Test {
protected:
    ParentalGateTest() {
        TestDisplay();
        device = std::make_unique<DesktopDevice>(folder.path);
        loader = &world.Spawn<ParentalViewLoader>();
        loader->_prefabProvider = Resources::Get().Load<PrefabProvider>("ParentalGateProvider");
        system = loader->GetSystem();
    }
    static std::vector<ParentalGate*> FindGates() {
        std::vector<ParentalGate*> gates;
        for (auto* gate : Engine::Object::FindEverywhere<ParentalGate>())
            if (gate->IsActiveAndEnabled()) gates.push_back(gate);
        return gates;
    }
    ParentalGate& Appear() {
        for (int i = 0; i < 10 && FindGates().empty(); ++i) world.StepFrames();
        return *FindGates().at(0);
    }
    static int GetSum(const ParentalGate& gate) {
        return std::stoi(gate._numberTexts[0]->text) + std::stoi(gate._numberTexts[1]->text);
    }

    TestFolder folder;
    std::unique_ptr<DesktopDevice> device;
    TestWorld world;
    ParentalViewLoader* loader;
    std::shared_ptr<ParentalViewSystem> system;
};

TEST_F(ParentalGateTest, ThereIsOneAtATimeAndNoneAfterTheAnswer) {
    const Task<bool> first = system->Show();
    Appear();
    const Task<bool> second = system->Show();
    ASSERT_TRUE(second.IsDone());
    EXPECT_FALSE(second.GetResult());
    EXPECT_EQ(FindGates().size(), 1u);
    EXPECT_TRUE(system->IsVisible());

    system->Dispose(true);  // as a loading screen does
    world.StepFrames(3);
    ASSERT_TRUE(first.IsDone());
    EXPECT_FALSE(first.GetResult());
    EXPECT_FALSE(system->IsVisible());
    EXPECT_TRUE(FindGates().empty());

    const Task<bool> again = system->Show();
    Appear()._closeButton->Click();
    world.StepFrames(60);
    ASSERT_TRUE(again.IsDone());
    EXPECT_FALSE(again.GetResult());
    EXPECT_TRUE(FindGates().empty());
}

TEST_F(ParentalGateTest, OnlyTheSumOpensIt) {
    struct Case {
        int wrongNumbers;
        bool closes, opens;
    };
    for (const Case& c :
         {Case{0, false, true}, {2, false, true}, {3, false, false}, {0, true, false}, {1, true, false}})
        for (uint64_t seed = 1; seed <= 6; ++seed) {
            SCOPED_TRACE(testing::Message()
                         << c.wrongNumbers << " mistakes, closes: " << c.closes << ", seed " << seed);
            world.random = Random(seed);
            const Task<bool> answer = system->Show();
            ParentalGate& gate = Appear();
            const int sum = GetSum(gate);
            ASSERT_TRUE(sum >= 2 && sum <= 9) << sum;
            for (int i = 0; i < c.wrongNumbers; ++i) gate._buttons[static_cast<size_t>(sum % 9)]->Click();
            if (c.closes)
                gate._closeButton->Click();
            else
                gate._buttons[static_cast<size_t>(sum - 1)]->Click();
            world.StepFrames(60);
            ASSERT_TRUE(answer.IsDone());
            EXPECT_EQ(answer.GetResult(), c.opens);
        }
}

TEST_F(ParentalGateTest, AppsCanDoWithoutIt) {
    struct Group : IParentalGroup {
        std::optional<bool> value;
        std::optional<bool> FindBoolean(const std::string& key) const override {
            return key == "parental_gate" ? value : std::nullopt;
        }
    } group;
    group.value = false;
    const Task<bool> answer = system->ShowParentalByGroup(group);
    ASSERT_TRUE(answer.IsDone());
    EXPECT_TRUE(answer.GetResult());
    group.value = {};
    system->ShowParentalByGroup(group);
    EXPECT_TRUE(system->IsVisible());
}

TEST_F(ParentalGateTest, TemplatesWithoutAGateAnswerNo) {
    loader->_prefabProvider->_fallbackSetup.ResourcesKey = "popup";
    Task<bool> answer = system->Show();
    world.StepFrames(5);
    EXPECT_FALSE(answer.GetResult());
    EXPECT_TRUE(world.TakeLog("does not have a IParentalGate on it!"));
    loader->_prefabProvider->_fallbackSetup.ResourcesKey = "nothing";
    answer = system->Show();
    world.StepFrames(5);
    EXPECT_FALSE(answer.GetResult());
    EXPECT_TRUE(world.TakeLog("Could not load nothing from resources!"));
    EXPECT_TRUE(world.TakeLog("Could not load parental gate prefab!"));
}

TEST_F(ParentalGateTest, GrownUpsAreBetween18And100) {
    device->time = DateTime(2026, 6, 1);
    loader->_prefabProvider->_fallbackSetup.ResourcesKey = "parental-gate-year";
    struct Case {
        const char* year;
        bool passes;
    };
    for (const Case& c :
         {Case{"2008", true}, {"1926", true}, {"2009", false}, {"1925", false}, {"2030", false}, {"0000", false}}) {
        SCOPED_TRACE(c.year);
        const Task<bool> answer = system->Show();
        world.StepFrames(5);
        ParentalGateBirthYear* gate = nullptr;
        for (auto* found : Engine::Object::FindEverywhere<ParentalGateBirthYear>())
            if (found->IsActiveAndEnabled()) gate = found;
        ASSERT_TRUE(gate);
        const auto type = [&](char digit) { gate->_clickableButtons[static_cast<size_t>(digit - '0')]->Click(); };
        gate->_clearButton->Click();
        type('7');
        gate->_clearButton->Click();  // a slip
        for (const char* digit = c.year; *digit; ++digit) type(*digit);
        EXPECT_EQ(gate->_clearButton->interactable, c.passes) << "keys rest after a wrong year";
        world.StepFrames(20);
        EXPECT_FALSE(answer.IsDone());
        if (!c.passes) {
            EXPECT_EQ(gate->_answerObjects[3].answerText->text, "_");
            EXPECT_TRUE(gate->_clearButton->interactable);
            gate->_closeButton->Click();
        }
        world.StepFrames(30);
        ASSERT_TRUE(answer.IsDone());
        EXPECT_EQ(answer.GetResult(), c.passes);
    }
}
