/*
 * Puts the chosen sprite on the target's SpriteRenderer. Init and ShowState both go through
 * FindRenderer, which reports a missing target or renderer and returns null, so that nothing is
 * shown.
 */
#include "rules/animators/ActionSpriteAnimator.h"

#include "framework/core/Debug.h"

namespace Framework::Actions {

SpriteRenderer* ActionSpriteAnimator::FindRenderer() {
    // The renderer found last is kept while it sits on the target, or while no target is set; a
    // changed target leads to a new search.
    if (_targetSprite && (!target || &_targetSprite->GetTransform() == target.Get())) return _targetSprite.Get();
    if (!target) {
        Debug::LogError(
            GetType().fullName + " target is null, make sure animator has target on <b>" + GetName() + "</b>", this);
        return nullptr;
    }
    _targetSprite = target->GetComponent<SpriteRenderer>();
    if (!_targetSprite)
        Debug::LogError(GetType().fullName +
                            " SpriteRenderer is null, make sure Target has a SpriteRenderer component on <b>" +
                            GetName() + "</b>",
                        this);
    return _targetSprite.Get();
}

void ActionSpriteAnimator::Init() {
    if (FindRenderer()) Display(-1, 0);
}

bool ActionSpriteAnimator::ShowState() {
    SpriteRenderer* renderer = FindRenderer();
    // Without a renderer ChooseState isn't called.
    if (renderer) renderer->SetSprite(sprites[ChooseState()]);
    return renderer != nullptr;
}

void ActionSpriteAnimator::PushItem(Object* item) {
    if (auto* sprite = Cast<Sprite>(item)) sprites.push_back(sprite);
}

Object* ActionSpriteAnimator::PopItem() {
    if (sprites.empty()) return nullptr;
    Sprite* last = sprites.back().Get();
    sprites.pop_back();
    return last;
}

}  // namespace Framework::Actions
