#pragma once

#include "characters/PeopleFixture.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/food/FoodItem.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

/// The town's own food and machines, with their sounds.
class KitchenFixture : public PeopleFixture {
protected:
    KitchenFixture() {
        AddManager(*Resources::Get().Load<SoundManager>("SoundManager"));
        runner.GetGameObject().SetActive(true);  // machines look for their sounds when they start
    }

    template <class T>
    static T& PartOf(const Component& thing, std::string_view path) {
        return *thing.GetTransform().FindChild(path)->template GetComponent<T>();
    }
    static SpriteRenderer& LookOf(const Component& food) { return PartOf<SpriteRenderer>(food, "look"); }
    static Color ColorOf(const Component& food) { return GetDayColor(LookOf(food)); }
    static float Distance(Color a, Color b) {
        return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
    }
    static void Take(const Component& thing) {
        thing.GetComponent<SocketHandlerBase>()->DiscardFromCurrentSocket(true);
    }
};

}  // namespace Framework::Custom
