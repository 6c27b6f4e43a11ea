/*
 * Presents a list of game objects as animation states. ShowState asks ChooseState for an index,
 * then either fades sprites through FadeTo or switches objects on and off, with IsInWindow
 * deciding when several are shown together.
 */
#include "rules/animators/ActionGameObjectAnimator.h"

#include "lighting/FlatLightStatic.h"

namespace Framework::Actions {

void ActionGameObjectAnimator::Init() {
    if (!gameObjects.empty()) Display(-1, 0);
}

/// Whether the object with this index is shown together with the present one.
bool ActionGameObjectAnimator::IsInWindow(int index) const {
    const int count = GetAnimationStatesCount(), current = GetCurrentIndex();
    const bool wraps = additionalLoop && std::abs(additionalObjects) < count - 1;
    if (additionalObjects > 0) {
        // With 5 objects, the last one (4) current and 2 additional ones, index 0 counts as 5 and
        // lies within 4 to 6, so it is shown.
        if (wraps && index < current) index += count;
        return index >= current && index <= current + additionalObjects;
    }
    if (wraps && index > current) index -= count;
    return index >= current + additionalObjects && index <= current;
}

bool ActionGameObjectAnimator::ShowState() {
    const int shown = ChooseState();
    if (!random && additionalObjects == 0 && crossFade) {
        FadeTo(shown);
        return true;
    }
    // The loop walks a copy, so a change to gameObjects during SetActive can't invalidate it.
    const std::vector<Ref<GameObject>> all = gameObjects;
    for (int i = 0; i < static_cast<int>(all.size()); ++i) {
        const bool isShown = !random && additionalObjects != 0 ? IsInWindow(i) : i == shown;
        if (all[i] && all[i]->IsActiveSelf() != isShown) all[i]->SetActive(isShown);
    }
    // A window counts as shown even if the chosen slot is empty; a single object has to be there.
    return additionalObjects != 0 || all[shown];
}

void ActionGameObjectAnimator::FadeTo(int shown) const {
    for (int i = 0; i < GetAnimationStatesCount(); ++i) {
        if (!gameObjects[i]) continue;
        for (SpriteRenderer* renderer : gameObjects[i]->GetComponentsInChildren<SpriteRenderer>())
            TweenDayAlpha(*renderer, i == shown ? 1.f : 0.f, crossFadeDuration);
    }
}

void ActionGameObjectAnimator::PushItem(Object* item) {
    if (auto* object = Cast<GameObject>(item)) gameObjects.push_back(object);
}

Object* ActionGameObjectAnimator::PopItem() {
    if (gameObjects.empty()) return nullptr;
    GameObject* last = gameObjects.back().Get();
    gameObjects.pop_back();
    return last;
}

}  // namespace Framework::Actions
