#include "gadgets/food/PizzaMaker.h"

#include "engine/core/Transform.h"
#include "engine/graphics/SpriteRenderer.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/common/SimpleSpawner.h"
#include "lighting/FlatLightStatic.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "rules/holders/DataHolderInt.h"
#include "touch/Draggable.h"
#include "touch/sockets/SocketCustomDisplay.h"

namespace Framework::Custom {

void PizzaMaker::OnStart() {
    if (!oven) return;
    oven->OnBeginCook.Add(this, &PizzaMaker::HandleBeginCook);
    _ovenSocket = oven->ovenSocket;
    _finnishedSoundAc = ReserveSoundAt(*this, oven->finnishedSound);
}

void PizzaMaker::HandleBeginCook() {
    CancelCalls(&PizzaMaker::PlaySound);
    if (!_ovenSocket) return;
    _doughDataHolderString = _ovenSocket->GetComponentInChildren<Actions::DataHolderString>();
    if (!_doughDataHolderString || _doughDataHolderString->GetValue() != "dough") return;
    if (!_doughDataHolderString->GetComponentInChildren<Socket>()) return;
    if (auto* food = _ovenSocket->GetComponentInChildren<FoodItem>(Include::Inactive))
        StartRoutine(StopCookingAfterAFrame(food));
    CallLater(&PizzaMaker::PlaySound, bakingTime);
}

Routine PizzaMaker::StopCookingAfterAFrame(Ref<FoodItem> foodItem) {
    co_await EndOfFrame{};  // the oven starts it first
    if (foodItem) foodItem->StopCooking();
}

void PizzaMaker::PlaySound() {
    const Ref<Actions::DataHolderString> dough = std::exchange(_doughDataHolderString, {});
    // The child may have taken it out again.
    if (!dough || !_ovenSocket || !dough->GetTransform().IsBelow(_ovenSocket->GetTransform())) return;
    if (auto* slices = dough->GetComponentInChildren<SocketCustomDisplay>(Include::Inactive)) {
        if (slices->GetGameObject().IsActiveInHierarchy()) return;
        MakeSlices(*dough, *slices);
        if (Transform* pizza = slices->GetTransform().GetParent()) pizza->GetGameObject().SetActive(true);
    }
    ChangeSprites();
    ManageOnCookedPizzaSprites();
    if (_ovenSocket->GetCount() > 0)
        if (auto* pizza = _ovenSocket->ElementAt(0)->GetComponent<Draggable>()) pizza->CalculateColliders(true, true);
    if (_finnishedSoundAc) _finnishedSoundAc->Play();
}

void PizzaMaker::MakeSlices(const Component& dough, const SocketCustomDisplay& display) {
    auto* spawner = display.GetComponent<SimpleSpawner>();
    auto* food = dough.GetComponent<FoodItem>();
    const auto* whole = display.GetComponentInChildren<SpriteRenderer>(Include::Inactive);
    if (!spawner || !food || !whole || !display.socket) return;
    for (int i = 0; i < display.socket->maxAcceptedItems; ++i) {
        spawner->SpawnItem();
        auto* slice = spawner->GetLastSpawned()->GetComponentInChildren<SpriteRenderer>(Include::Inactive);
        // It may have been burnt before, and it may be baked again.
        FlatLight::SetDayColor(*slice, FlatLight::GetDayColor(*whole));
        food->colorWhenCookedTransforms.push_back(&slice->GetTransform());
    }
}

int PizzaMaker::CalculatePizzaSetInt() const {
    std::vector<int> kinds;
    if (_ovenSocket)
        for (auto* holder : _ovenSocket->GetGameObject().GetComponentsInChildren<Actions::DataHolderInt>())
            kinds.push_back(holder->GetValue());
    // The first set that any topping belongs to.
    static const std::vector<int> toppings[] = {{0}, {2}, {5}, {1, 3, 4, 7}, {6}};
    const auto set = std::ranges::find_if(toppings, [&](const std::vector<int>& ofSet) {
        return std::ranges::find_first_of(kinds, ofSet) != kinds.end();
    });
    return static_cast<int>(set - std::begin(toppings));
}

void PizzaMaker::ChangeSprites() {
    const size_t index = CalculatePizzaSetInt();
    if (index >= pizzaSets.size()) return;
    const PizzaSets& set = pizzaSets[index];
    GameObject& inside = _ovenSocket->GetGameObject();
    for (auto* slice : inside.GetComponentsInChildren<Actions::ActionSpriteAnimator>(Include::Inactive))
        if (!slice->GetComponent<Actions::DataHolderInt>())
            std::copy_n(set.sliceSprites.begin(), std::min(set.sliceSprites.size(), slice->sprites.size()),
                        slice->sprites.begin());

    auto* display = inside.GetComponentInChildren<SocketCustomDisplay>();
    auto* trays = display ? display->GetComponent<Actions::ActionGameObjectAnimator>() : nullptr;
    for (size_t i = 0; trays && i < std::min(trays->gameObjects.size(), set.traySprites.size()); ++i)
        if (auto* picture = trays->gameObjects[i] ? trays->gameObjects[i]->GetComponent<SpriteRenderer>() : nullptr)
            picture->SetSprite(set.traySprites[i]);
}

void PizzaMaker::ManageOnCookedPizzaSprites() {
    auto* dough = _ovenSocket->GetComponentInChildren<Draggable>();
    Transform* pictures = dough ? dough->GetTransform().GetChild(0) : nullptr;
    Transform* holder = pictures ? pictures->GetChild(1) : nullptr;
    if (!holder) return;
    for (Draggable* topping : holder->GetGameObject().GetComponentsInChildren<Draggable>()) {
        if (auto* food = topping->GetComponent<FoodItem>(); food && !topping->destroyForever)
            StartRoutine(StopCookingAfterAFrame(food));
        if (topping->draggableCollider) topping->draggableCollider->SetEnabled(true);
        topping->DestroyMe(false, false, true);
        topping->GetTransform().SetParent(&GetTransform());
    }
    holder->SetLocalScale({0.001f, 0.001f, 0.001f});
}

}  // namespace Framework::Custom
