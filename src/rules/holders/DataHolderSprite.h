/*
 * A list of Sprite references, handed out as pointers that may be null.
 */
#pragma once

#include "engine/graphics/Sprite.h"
#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderSprite final : public DataHolderBase<Ref<Sprite>> {};

}  // namespace Framework::Actions
