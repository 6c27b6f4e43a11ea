#pragma once

#include "engine/reflection/Flag.h"
#include "framework/core/ComeToRest.h"
#include "gadgets/paint/SpriteCompare.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A plate that makes a dish of what lies on it. It knows its recipes by the pictures of their ingredients; of anything
/// else it makes something odd. The socket's `maxAcceptedItems` is how much a dish takes.
///
/// A `SpriteCompare` beside it compares the pictures.
class DishMaker : public Behaviour, public IComeToRest {
public:
    struct RECORD Recipe {
        std::string name;
        Ref<GameObject> dish;
        std::vector<Ref<Sprite>> ingredients;
        /// Which of them have been found.
        std::vector<Flag> ingredientsChecker;
        /// Also takes what has no `ActionSpriteAnimator`, by its first picture.
        bool tryToGetASprite = false;
        /// Otherwise ingredients only have to be equally large.
        bool compareColors = true;
        Vector2 samplingAmmount{3, 3};
        SpriteCompare::Corner samplingCorner = SpriteCompare::Corner::Centerish;
    };

    static constexpr float spawnDishDellay = 0.5f;

    /// The first one that fits counts.
    std::vector<Recipe> recipes;
    std::vector<Ref<GameObject>> badFoods;
    Ref<Socket> foodSocket;
    /// The plate is full.
    FrameworkEvent ingredientsReady;
    /// What lies on the plate to be cooked, in the order in which it came. A dish that is done is none of it.
    std::vector<Ref<GameObject>> foodIngredients;
    int32_t ingredientCounter = 0;
    int32_t approvedIngredients = 0;

    /// Cooks a full plate.
    WIRED void MakeDish();
    /// Counts all that lies on the plate as ingredients.
    WIRED void SocketCheck();
    bool IsReadyToMakeDish() const { return _readyToMakeDish; }

    void OnCreate() override;
    void OnStart() override;
    /// A dish that is on its way is done at once.
    void ComeToRest() override;

private:
    void HandleReceived(SocketBase*, SocketHandlerBase* food);
    void HandleRemoved(SocketBase*, SocketHandlerBase* food);
    void CheckPlate();
    void ForgetTicks();
    const Recipe* GetRecipe();
    bool Approve(Recipe& recipe);
    bool CompareSprites(const Sprite* sprite, const Sprite* foodSprite, bool comparesColors);
    Routine Cook();
    void TakeIngredientsAway();
    void SpawnDish();

    Ref<SpriteCompare> _spriteComparator;
    Ref<GameObject> _dish;    // what the full plate makes
    Ref<GameObject> _cooked;  // what it is about to serve
    bool _readyToMakeDish = false;
    bool _isServing = false;  // what the plate receives now is the dish
};

}  // namespace Framework::Custom
