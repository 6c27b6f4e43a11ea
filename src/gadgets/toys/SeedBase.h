#pragma once

#include "engine/graphics/Sprite.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

class SeedPlant;

/// What is sown decides what grows: the looks of the plant, and the fruit that it bears in the end.
class SeedBase : public Behaviour {
public:
    /// Where a fruit hangs on its plant.
    struct RECORD FruitSetup {
        Vector2 fruitPosition;
        Vector2 fruitMaxScale{1, 1};
        float fruitRotation = 0;  // degrees
    };

    std::vector<Ref<Sprite>> plantStates;
    std::vector<FruitSetup> fruitPositions;
    /// Otherwise somebody else tells the plant to grow.
    bool startPlantGrowth = true;
    /// A template.
    Ref<GameObject> fruit;
    /// What has grown from it.
    Ref<SeedPlant> seedPlant;

    /// Lets its plant become what it says.
    void SetupPlant();

    void OnStart() override;

protected:
    Ref<Draggable> draggable;
};

}  // namespace Framework::Custom
