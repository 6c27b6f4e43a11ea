#pragma once

#include "framework/events/FrameworkEvent.h"
#include "rules/ActionBase.h"
#include "rules/conditions/RawConditions.h"

namespace Framework::Actions {

/// Sends words to other things, which may answer them: "tickle" makes a doll giggle, unless it sleeps. One component both
/// sends and answers.
class ActionReaction final : public ActionBase {
public:
    struct RECORD FrameworkEventReaction : FrameworkEventOf<Transform*> {};

    struct RECORD Module {
        bool enabled = true;
        std::string key;
        /// Seconds before it answers.
        float delay = 0;
        /// Whether it answers: the source is its own object, the target whoever sends.
        RawConditions::Block conditions;
        /// A sender's tell who has answered, a receiver's the action's target.
        FrameworkEventReaction events;
    };

    std::vector<Module> senders, receivers;

    /// To the object and all below it, or to so many parents above.
    WIRED void SendReaction(GameObject* receiver, const std::string& key, bool strictKeyCheck, int32_t nthParent);
    WIRED void SendReaction(Transform* receiver, const std::string& key, bool strictKeyCheck, int32_t nthParent);
    /// Whether anything answers. A strict key is equal to its own, any other may be a part of it.
    WIRED bool ReceiveReaction(Transform* sender, const std::string& key, bool strictKeyCheck);

private:
    Routine Answer(int32_t index, float delay);
};

}  // namespace Framework::Actions
