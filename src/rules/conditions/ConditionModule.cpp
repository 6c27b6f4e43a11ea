/*
 * Checks a component against the switched-on conditions: its socket's tags first, then the person
 * it belongs to. All of them have to pass, and a null target fails.
 */
#include "rules/conditions/ConditionModule.h"

#include "touch/sockets/Socket.h"

namespace Framework::Actions {

template <class T>
static bool IsListed(const std::vector<T>& list, T value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

bool ConditionModule::CheckCharacterModule::Check(const ICharacter* character) const {
    // A check that is switched on with an empty list fails, since no value is listed in it.
    return character && (!checkAge || IsListed(age, character->GetAge())) &&
           (!checkGender || IsListed(gender, character->GetGender())) &&
           (!checkBodyState || IsListed(bodyState, character->GetState())) &&
           (!checkRightHand || rightHandFUll == character->IsRightHandFull()) &&
           (!checkLeftHand || leftHandFUll == character->IsLeftHandFull());
}

bool ConditionModule::Check(const Component* target) const {
    return target && (!checkTags || CheckSocketTags(*target)) && CheckCharacter(*target);
}

bool ConditionModule::CheckSocketTags(const Component& target) const {
    const auto* socket = target.GetComponent<Socket>();
    // One common tag is enough; empty references are skipped.
    return socket && std::any_of(socket->tags.begin(), socket->tags.end(),
                                 [&](const Ref<SocketTag>& tag) { return tag && IsListed(socketTags, tag); });
}

bool ConditionModule::CheckCharacter(const Component& target) const {
    // Without character settings nobody is looked for, and the target passes.
    return !character || character->Check(target.GetComponentInParent<ICharacter>(Include::Inactive));
}

}  // namespace Framework::Actions
