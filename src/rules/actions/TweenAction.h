#pragma once

#include "rules/ActionBase.h"
#include "rules/modules/TweenActionParts.h"

namespace Framework::Actions {

/// Base of actions that take their time and do their work through one action module: a door that turns. Designers may
/// change their values while the town plays. Disabled, they do nothing. A movement forward that the room's save has cut
/// short goes on when the room is entered again.
class TweenAction : public TweenActionOf<ActionBase> {
public:
    void Execute() override;
    void Revert() override;
};

}  // namespace Framework::Actions
