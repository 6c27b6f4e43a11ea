#include "travel/CarParts.h"

#include "engine/physics/PolygonCollider2D.h"
#include "framework/extensions/ComponentExtensions.h"
#include "lighting/FlatLightReceiver.h"
#include "rules/actions/ActionSpriteTint.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderKeyTag.h"

namespace Framework::Custom::CarParts {

std::vector<GameObject*> Find(const GameObject& car, const Ref<KeyTag>& tag) {
    std::vector<GameObject*> parts;
    for (const auto* holder : car.GetComponentsInChildren<Actions::DataHolderKeyTag>(Include::Inactive)) {
        const bool isMarked = std::ranges::any_of(holder->values, [&](const Ref<KeyTag>& value) {
            return value && tag && IsSameTag(value.Get(), tag.Get());
        });
        if (isMarked) parts.push_back(&holder->GetGameObject());
    }
    return parts;
}

GameObject* FindFault(const GameObject* faults, int fault) {
    if (!faults || fault < 0) return nullptr;
    const std::vector<Transform*> pictures = faults->GetTransform().GetHierarchy();  // itself first
    const size_t place = static_cast<size_t>(fault) + 1;
    return place < pictures.size() ? &pictures[place]->GetGameObject() : nullptr;
}

void HideFaults(const GameObject& car, bool isHidden) {
    auto* flag = car.GetComponentInChildren<Actions::DataHolderBool>(Include::Inactive);
    if (flag) flag->SetValue(isHidden, 0, false);
}

void SetPaintable(const GameObject& car, const Ref<KeyTag>& tag, bool isPaintable) {
    for (const GameObject* part : Find(car, tag)) {
        if (auto* tint = part->GetComponent<Actions::ActionSpriteTint>())
            tint->SetEnabled(isPaintable);
        else if (auto* area = part->GetComponent<PolygonCollider2D>())
            area->SetEnabled(isPaintable);
    }
}

void Paint(const GameObject& car, const Ref<KeyTag>& tag, Color color) {
    for (const GameObject* part : Find(car, tag)) {
        auto* light = part->GetComponent<FlatLight::FlatLightReceiver>();
        if (light && !light->renderers.empty()) light->SetOriginalColor(light->renderers.front().Get(), color);
        ComponentSetActive<Actions::ActionSpriteTint>(*part, false);
    }
}

void SetSprite(const GameObject& car, const Ref<KeyTag>& tag, Sprite* sprite) {
    for (const GameObject* part : Find(car, tag))
        if (auto* renderer = part->GetComponent<SpriteRenderer>()) renderer->SetSprite(sprite);
}

}  // namespace Framework::Custom::CarParts
