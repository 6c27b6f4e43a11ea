/*
 * Watches what a socket holds and cooks it once the socket is full. Every change of the
 * ingredients ends in `CheckPlate`, which decides whether the plate is ready and already chooses
 * the dish. `MakeDish` then clears the plate at the end of the frame and serves a copy of the dish
 * half a second later. `_isServing` keeps that copy from being counted as an ingredient.
 */
#include "gadgets/paint/DishMaker.h"

#include "engine/core/Copy.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

// The plate -----------------------------------------------------------------------------------------------------------

void DishMaker::OnCreate() {
    _spriteComparator = GetComponent<SpriteCompare>();
    if (!foodSocket) return;
    foodSocket->onReceivedHandlerBase.Add(this, &DishMaker::HandleReceived);
    foodSocket->onRemovedHandlerBase.Add(this, &DishMaker::HandleRemoved);
}

void DishMaker::OnStart() { CheckPlate(); }

void DishMaker::HandleReceived(SocketBase*, SocketHandlerBase* food) {
    if (_isServing || !food) return;
    foodIngredients.push_back(&food->GetGameObject());
    CheckPlate();
}

void DishMaker::HandleRemoved(SocketBase*, SocketHandlerBase* food) {
    // A served dish was never in the list, so nothing is erased and no check follows when it is
    // taken.
    if (!food || !std::erase(foodIngredients, &food->GetGameObject())) return;
    CheckPlate();
}

void DishMaker::SocketCheck() {
    if (!foodSocket) return;
    foodIngredients.clear();
    for (const Ref<SocketHandlerBase>& food : Live(foodSocket->GetElements()))
        foodIngredients.push_back(&food->GetGameObject());
    CheckPlate();
}

// Ready means exactly full: with `maxAcceptedItems` at 3, two things do not do. `ingredientsReady`
// is sent at each check that finds the plate full, not only at the first.
void DishMaker::CheckPlate() {
    ForgetTicks();
    std::erase_if(foodIngredients, [](const Ref<GameObject>& food) { return !food; });
    ingredientCounter = static_cast<int32_t>(foodIngredients.size());
    _readyToMakeDish = foodSocket && ingredientCounter > 0 && ingredientCounter == foodSocket->maxAcceptedItems;
    if (!_readyToMakeDish) return;
    const Recipe* recipe = GetRecipe();
    // Without a fitting recipe and without `badFoods` there is no dish: the ingredients are still
    // taken away, but nothing is served.
    _dish = recipe ? recipe->dish : badFoods.empty() ? nullptr : World::Get().random.Pick(badFoods);
    ingredientsReady.Invoke();
}

// Recipes -------------------------------------------------------------------------------------------------------------

void DishMaker::ForgetTicks() {
    approvedIngredients = 0;
    // Also gives each list of ticks the length of its ingredients, which `Approve` relies on when
    // it uses one index for both.
    for (Recipe& recipe : recipes) recipe.ingredientsChecker.assign(recipe.ingredients.size(), false);
}

const DishMaker::Recipe* DishMaker::GetRecipe() {
    // Without a comparator no recipe fits, so every full plate makes a bad food.
    if (!_spriteComparator) return nullptr;
    for (Recipe& recipe : recipes)
        if (!recipe.ingredients.empty() && Approve(recipe)) return &recipe;
    return nullptr;
}

static const Sprite* GetIngredientSprite(const GameObject& food, bool takesAny) {
    const auto* animator = food.GetComponent<ActionSpriteAnimator>();
    // Takes the animator's first sprite, not the one it shows now, so food is recognised in
    // whatever state it is.
    if (animator && !animator->sprites.empty() && animator->sprites[0]) return animator->sprites[0].Get();
    const auto* renderer = takesAny ? food.GetComponentInChildren<SpriteRenderer>() : nullptr;
    return renderer ? renderer->GetSprite().Get() : nullptr;
}

/// One thing may stand for several equal ingredients.
bool DishMaker::Approve(Recipe& recipe) {
    _spriteComparator->samplingAmmount = recipe.samplingAmmount;
    _spriteComparator->SetSamplingCorner(recipe.samplingCorner);
    for (const Ref<GameObject>& food : foodIngredients) {
        const Sprite* sprite = food ? GetIngredientSprite(*food, recipe.tryToGetASprite) : nullptr;
        // The loop goes on after a match. With the ingredients A, A and B, a single A ticks both
        // of its places and a B the third. Food that matches nothing does not spoil the recipe, so
        // A, B and C on the plate fit as well.
        for (size_t i = 0; sprite && i < recipe.ingredients.size(); ++i) {
            if (recipe.ingredientsChecker[i] ||
                !CompareSprites(recipe.ingredients[i].Get(), sprite, recipe.compareColors))
                continue;
            recipe.ingredientsChecker[i] = true;
            ++approvedIngredients;
        }
    }
    if (approvedIngredients == static_cast<int32_t>(recipe.ingredients.size())) return true;
    // The next recipe has to count from zero.
    approvedIngredients = 0;
    return false;
}

bool DishMaker::CompareSprites(const Sprite* sprite, const Sprite* foodSprite, bool comparesColors) {
    return sprite && foodSprite && _spriteComparator->CompareDimensions(sprite, foodSprite) &&
           (!comparesColors || _spriteComparator->CompareColors(sprite, foodSprite));
}

// Cooking -------------------------------------------------------------------------------------------------------------

void DishMaker::MakeDish() {
    if (!_readyToMakeDish) return;
    // A second call before the plate is full again does nothing.
    _readyToMakeDish = false;
    // Kept apart from `_dish`, which a newly filled plate may replace before this one is served.
    _cooked = _dish;
    StartRoutine(Cook());
    CallLater(&DishMaker::SpawnDish, spawnDishDellay);
}

Routine DishMaker::Cook() {
    co_await EndOfFrame{};
    TakeIngredientsAway();
}

/// They come back where they belong.
void DishMaker::TakeIngredientsAway() {
    // The list is emptied before the loop, so `HandleRemoved` finds nothing to erase if the socket
    // reports the removal, and the loop's own list stays unchanged.
    for (const Ref<GameObject>& food : std::exchange(foodIngredients, {})) {
        auto* handler = food ? food->GetComponent<DraggableSocketHandler>() : nullptr;
        if (!handler) continue;
        handler->DiscardFromCurrentSocket(false);
        if (auto* thing = food->GetComponent<Draggable>()) thing->DestroyMe(false, false, true);
    }
    CheckPlate();
}

void DishMaker::SpawnDish() {
    if (!_cooked || !foodSocket) return;
    GameObject& dish = Copy(*_cooked, foodSocket->GetTransform().GetPosition(), {}, &GetTransform());
    dish.SetActive(true);
    auto* thing = dish.GetComponent<Draggable>();
    if (thing) thing->destroyForever = true;
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    // Set only around `TryToReceive`, so `HandleReceived` passes over what the socket reports
    // during that call.
    _isServing = true;
    const bool isServed = foodSocket->TryToReceive(&dish, nullptr, nullptr, &atOnce);
    _isServing = false;
    // A dish that the socket refuses falls from where it was made.
    if (!isServed && thing) thing->BeginFall();
}

// Does the remaining steps now, in the same order. If `Cook` has already run, or still runs
// afterwards, it is harmless, as the list is then empty.
void DishMaker::ComeToRest() {
    if (!IsCallPending(&DishMaker::SpawnDish)) return;
    CancelCalls(&DishMaker::SpawnDish);
    TakeIngredientsAway();
    SpawnDish();
}

}  // namespace Framework::Custom
