#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/actions/TweenAction.h"
#include "rules/modules/TweenActionParts.h"

namespace Framework::Actions {

/// Moves, turns and resizes its target. A door that is closing when its room is saved is closed at once, so that nobody
/// finds it half open.
class ActionTransform final : public TransformActionOf<TweenAction>, public IComeToRest {
public:
    void ComeToRest() override { m_transform.FinishRevert(); }
};

}  // namespace Framework::Actions
