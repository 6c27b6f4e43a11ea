#pragma once

#include "engine/core/Routine.h"
#include "engine/graphics/Sprite.h"
#include "framework/sound/AudioController.h"
#include "gadgets/food/FoodItem.h"
#include "gadgets/food/Oven.h"
#include "rules/holders/DataHolderString.h"
#include "touch/sockets/SocketCustomDisplay.h"

namespace Framework::Custom {

/// Turns the dough in an oven into a pizza of what lies on it. Dough never browns there: after a while the pizza is
/// shown, and the toppings go back to where they came from.
///
/// Dough has a `DataHolderString` that says "dough", and as the first child of its pictures what it looks like raw. The
/// second one is the socket for toppings, each with its kind in a `DataHolderInt`. A third one holds the pizza, switched
/// off: a `SocketCustomDisplay` with a `SimpleSpawner` beside it that makes the slices.
class PizzaMaker : public Behaviour {
public:
    /// What a kind of pizza looks like.
    struct RECORD PizzaSets {
        /// Whole, and after each slice.
        std::vector<Ref<Sprite>> traySprites;
        /// A slice, and what is left of it after each bite.
        std::vector<Ref<Sprite>> sliceSprites;
    };

    /// From the start of the oven on.
    static constexpr float bakingTime = 4;

    Ref<Oven> oven;
    /// Salami, fish, fruit, vegetables, cheese, plain.
    std::vector<PizzaSets> pizzaSets;

    void HandleBeginCook();
    /// The pizza is done.
    void PlaySound();
    /// Which of the sets the toppings make.
    int CalculatePizzaSetInt() const;

    void OnStart() override;

private:
    Routine StopCookingAfterAFrame(Ref<FoodItem> foodItem);
    /// Raw dough has none: they would fall out of it when it vanishes. That of older towns brings them along.
    static void MakeSlices(const Component& dough, const SocketCustomDisplay& display);
    void ChangeSprites();
    void ManageOnCookedPizzaSprites();

    Ref<Socket> _ovenSocket;
    Ref<AudioController> _finnishedSoundAc;
    /// Marks the dough that is being baked.
    Ref<Actions::DataHolderString> _doughDataHolderString;
};

}  // namespace Framework::Custom
