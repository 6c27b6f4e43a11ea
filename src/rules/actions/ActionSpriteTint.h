/*
 * Joins the sprite tint template to TweenAction, adding nothing of its own.
 */
#pragma once

#include "rules/actions/TweenAction.h"
#include "rules/modules/TweenActionParts.h"

namespace Framework::Actions {

class ActionSpriteTint final : public SpriteTintActionOf<TweenAction> {};

}  // namespace Framework::Actions
