#pragma once

#include "characters/PeopleFixture.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/liquids/LiquidItem.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// The town's own cups and machines, with their sounds.
class LiquidFixture : public PeopleFixture {
protected:
    LiquidFixture() { AddManager(*Resources::Get().Load<SoundManager>("SoundManager")); }

    static void ExpectColor(Color actual, Color expected) {
        const Color d = actual - expected;
        EXPECT_LT(std::abs(d.r) + std::abs(d.g) + std::abs(d.b) + std::abs(d.a), 0.02f);
    }
    /// Puts a cup into a machine.
    LiquidItem& SpawnIn(Socket& place, const std::string& name = "cup-glass") {
        auto& cup = Spawn<LiquidItem>(name, {6, 1});
        EXPECT_TRUE(Put(cup, place));
        world.StepFrames();
        return cup;
    }
    void Press(Clickable& button) {
        const Vector2 place = button.GetCollider()->GetBounds().center;
        Down(place);
        Lift(place);
        world.Run(0.25f);  // until it takes notice again
    }
};

}  // namespace Framework::Custom
