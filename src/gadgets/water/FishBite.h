#pragma once

#include "engine/core/Routine.h"
#include "gadgets/water/Karrow15FishMovement.h"

namespace Framework::Custom {

/// Lets a fish of the sea come to the hook that hangs there, after some ten seconds at most: the first one that likes
/// what the hook's `DataHolderString` names, or just the first one if that is "specialbait". It ends once something
/// hangs on the hook.
///
/// A `TriggerEvents` beside the hook's socket, which looks for itself, lets that take whoever touches it. Fish that
/// only swim by stay in their group.
Routine LetFishBite(Ref<Karrow15FishMovement> sea, Ref<Socket> hook);

}  // namespace Framework::Custom
