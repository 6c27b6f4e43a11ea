#include "rules/actions/ActionReaction.h"

#include "engine/core/Text.h"

namespace Framework::Actions {

void ActionReaction::SendReaction(GameObject* receiver, const std::string& key, bool strictKeyCheck,
                                  int32_t nthParent) {
    if (receiver) SendReaction(&receiver->GetTransform(), key, strictKeyCheck, nthParent);
}

void ActionReaction::SendReaction(Transform* receiver, const std::string& key, bool strictKeyCheck, int32_t nthParent) {
    if (!IsActiveAndEnabled() || !receiver) return;
    if (nthParent > 0) receiver = receiver->GetAncestor(nthParent);
    if (!receiver) return;
    std::vector<Ref<ActionReaction>> answering;
    for (ActionReaction* reaction : receiver->GetGameObject().GetComponentsInChildren<ActionReaction>())
        if (reaction->ReceiveReaction(&GetTransform(), key, strictKeyCheck)) answering.push_back(reaction);
    for (size_t i = 0; i < senders.size(); ++i) {
        if (senders[i].key != key || !senders[i].enabled) continue;
        const auto events = senders[i].events;
        for (const Ref<ActionReaction>& reaction : Live(answering)) events.Invoke(&reaction->GetTransform());
    }
}

bool ActionReaction::ReceiveReaction(Transform* sender, const std::string& key, bool strictKeyCheck) {
    if (!IsActiveAndEnabled() || !sender) return false;
    bool answers = false;
    for (size_t i = 0; i < receivers.size(); ++i) {
        const Module& module = receivers[i];
        const bool fits = strictKeyCheck ? module.key == key : ContainsIgnoringCase(module.key, key);
        if (!fits || !module.enabled || !module.conditions.Check(&GetGameObject(), &sender->GetGameObject())) continue;
        StartRoutine(Answer(static_cast<int32_t>(i), module.delay));
        answers = true;
    }
    return answers;
}

Routine ActionReaction::Answer(int32_t index, float delay) {
    co_await Seconds{delay};
    if (index >= static_cast<int32_t>(receivers.size())) co_return;
    const auto events = receivers[index].events;
    events.Invoke(target.Get());
}

}  // namespace Framework::Actions
