#pragma once

#include "TestDisplay.h"
#include "app/gate/ParentalGate.h"
#include "promotion/PromotionFixture.h"

/// The town's own views of neighbour towns, without the town.
class NewsViewFixture : public PromotionFixture {
protected:
    NewsViewFixture() {
        TestDisplay();
        for (const char* town : {"farm", "beach", "castle"}) AddTown(town);
    }

    static Framework::Custom::PrefabProvider* FindProvider(const std::string& name) {
        return Resources::Get().Load<Framework::Custom::PrefabProvider>(name);
    }
    /// Fetches a new list of the files from the server.
    void HostAnew() {
        HostTowns();
        const Task<> again = services.FileClientCore->GetFileClient().InitializeAsync(true);
        StepUntil(world, [&] { return again.IsDone(); });
    }
    /// A grown-up answers, or a child closes the gate.
    void AnswerGate(bool isGrownUp) {
        StepUntil(world, [&] { return services.ParentalViewSystem->IsVisible(); });
        world.StepFrames(10);
        for (auto* gate : Object::FindEverywhere<Framework::Custom::ParentalGate>()) {
            if (!gate->IsActiveAndEnabled()) continue;
            const int sum = std::stoi(gate->_numberTexts[0]->text) + std::stoi(gate->_numberTexts[1]->text);
            (isGrownUp ? gate->_buttons[static_cast<size_t>(sum - 1)] : gate->_closeButton)->Click();
        }
        StepUntil(world, [&] { return !services.ParentalViewSystem->IsVisible(); });
    }
    std::vector<std::string> FollowAsGrownUp() {
        AnswerGate(true);
        StepUntil(world, [&] { return !device.openedLinks.empty(); });
        world.TakeLog("Failed to connect to file service!");
        return std::exchange(device.openedLinks, {});
    }
};
